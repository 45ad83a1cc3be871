/*
 * Builds the town's NPCs from their server records and lets scripts add more. The record is stored
 * first, which also places and names the NPC, and init() then reads the look from it. The name and
 * the mark have title slots of their own, so changing one leaves the other alone.
 */
#include "MapObjects/Npc.h"

#include "MapObjects/LookList.h"
#include "MapObjects/Titles.h"
#include "Scenes/MapFunctions.h"
#include "Scenes/MapLayer.h"
#include "VLAnimationNode.h"
#include "VLLabel.h"

using namespace VLEngine;

namespace {

constexpr float kFramesPerSecond = 5;
constexpr engine::Color kNameColor{255, 200, 0};
constexpr unsigned kMarksFile = 1038;
const std::map<unsigned char, unsigned> kMarkAnimations = {{1, 1040}, {3, 1038}, {4, 1039}};  // by kind

VLAnimation* markAnimation(unsigned char kind) {
    const auto mark = kMarkAnimations.find(kind);
    return mark == kMarkAnimations.end() ? nullptr
                                         : makeAnimation(kMarksFile, mark->second, EnumFrameAnchorFoot);
}

}  // namespace

bool Npc::initWithInfo(const __SRV_NPC_INFO__& info) {
    updateWithServerInfo(info);
    if (!init()) return false;
    // A successful init() has set an animation, so it can be used unchecked.
    getAnimation()->setFPS(kFramesPerSecond);
    return true;
}

void Npc::updateWithServerInfo(const __SRV_NPC_INFO__& info) {
    info_ = info;
    setPosition(pointOfCell(info.usPosX, info.usPosY));
    setTitle(titleLabel(info.szName, kNameColor), kNameTitle);
}

bool Npc::init() {
    if (!info_ || !initWithLookfaceObject(static_cast<int>(info_->dwLookFace))) return false;
    // Each change of look makes a new look object, so the role type has to be set after it. Looks
    // from 500000 to 599999 get RoleTypeNpcLook.
    look()->setRoleType(look()->isNpcLook() ? RoleTypeNpcLook : RoleTypeNpc);
    return true;
}

void Npc::showMark(unsigned char kind) {
    removeTitle(kMarkTitle);
    if (VLAnimation* mark = markAnimation(kind))
        setTitle(VLAnimationNode::nodeWithAnimation(mark), kMarkTitle);
}

void createNpc(unsigned id, int column, int row, int lookface, int type, const char* name,
               float framesPerSecond) {
    MapLayer* map = getMapLayer();
    if (!map || map->getElementByTag(static_cast<int>(id))) return;
    // Column, row and type are cut to 16 bits: a column of 65537 would become 1. The id serves as
    // the script flag too.
    const Npc* npc = map->addNpc({.nID = id,
                                  .usPosX = static_cast<std::uint16_t>(column),
                                  .usPosY = static_cast<std::uint16_t>(row),
                                  .dwLookFace = static_cast<std::uint32_t>(lookface),
                                  .usType = static_cast<std::uint16_t>(type),
                                  .szName = name,
                                  .dwScriptFlag = id});
    if (npc) npc->getAnimation()->setFPS(framesPerSecond);
}
