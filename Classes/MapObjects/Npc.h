#pragma once

#include "MapObjects/MapObject.h"
#include "Protocol/MapRecords.h"

// A character of the town that the hero can talk to. Without a record it is invisible, and its getters give 0
// and the empty text.
class Npc : public MapObject {
public:
    // Returns null when the look has no animation.
    static Npc* newNpc(const __SRV_NPC_INFO__& info) { return engine::make<Npc>(&Npc::initWithInfo, info); }
    static Npc* newBlankNpc() { return engine::make<Npc>(&Npc::initEmpty); }
    engine::Ref<engine::Object> copyWithZone(engine::CopyZone* zone) override { return copyAs<Npc>(zone); }

    // Puts the NPC at its cell and shows its name.
    void updateWithServerInfo(const __SRV_NPC_INFO__& info);
    bool init() override;

    const __SRV_NPC_INFO__* getNpcInfo() const { return info_ ? &*info_ : nullptr; }
    unsigned getNpcID() const { return info_ ? info_->nID : 0; }
    int getNpcType() const { return info_ ? info_->usType : 0; }
    VLEngine::VLString getNpcName() const { return info_ ? info_->szName : ""; }
    int getLevel() const { return info_ ? 1 : 0; }
    int getHpPixel() const { return info_ ? kHpPixels : 0; }

    // Shows the mark of this kind over the NPC's name; an unknown kind removes the mark.
    void showMark(unsigned char kind);

private:
    static constexpr int kHpPixels = 5;

    bool initWithInfo(const __SRV_NPC_INFO__& info);

    std::optional<__SRV_NPC_INFO__> info_;
};

// For scripts: puts an NPC at a cell of the current map, unless an element there has this id already.
void createNpc(unsigned id, int column, int row, int lookface, int type, const char* name,
               float framesPerSecond);
