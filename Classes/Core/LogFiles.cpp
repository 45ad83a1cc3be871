#include "Core/LogFiles.h"

#include "Core/SceneFunctions.h"
#include "UI/TextParser.h"
#include "VLDragNode.h"
#include "VLTextBox.h"
#include "VLWindow.h"
#include "engine/Clock.h"
#include "engine/Director.h"
#include "engine/FileUtility.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

#include <ctime>
#include <filesystem>
#include <fstream>

using VLEngine::VLDragNode;
using VLEngine::VLNode;
using VLEngine::VLTextBox;
using VLEngine::VLWindow;

namespace {

constexpr std::size_t kLongestLine = 8847;  // bytes

constexpr int kWindowTag = 20160516;
constexpr int kInnerTag = 1;

std::string timeStamp() {
    const auto now = static_cast<std::time_t>(engine::currentSeconds());
    std::tm local{};
    localtime_r(&now, &local);
    return fmt::format("{}-{}-{} {}:{}:{}", local.tm_year + 1900, local.tm_mon + 1, local.tm_mday,
                       local.tm_hour, local.tm_min, local.tm_sec);
}

VLTextBox* openLogWindow(VLNode& screen) {
    const engine::Size size = screen.getContentSize();
    const auto addCentered = [](VLNode& parent, VLNode* child, int zOrder, int tag) {
        child->setAnchorPoint({0.5F, 0.5F});
        child->setPosition(parent.getContentSize().middle());
        parent.addChild(child, zOrder, tag);
    };

    VLWindow* window = VLWindow::window();
    if (!window) return nullptr;
    window->setFrameVisibled(false);
    window->setCloseButtonVisibled(false);
    window->setContentSize(size);
    addCentered(screen, window, engine::Node::kTopZOrder, kWindowTag);

    VLDragNode* panel = VLDragNode::node();
    panel->setFrameType(VLEngine::EnumFrameTypeLine);
    panel->setFrameVisibled(true);
    panel->setContentSize(size * 0.7F);
    addCentered(*window, panel, 0, kInnerTag);

    const engine::Size inner = size * 0.6F;
    VLTextBox* box = VLTextBox::boxWithWidthHeight(static_cast<unsigned>(inner.width),
                                                   static_cast<unsigned>(inner.height));
    box->setParserDelegate(TextParser::getSingleton());
    addCentered(*panel, box, 0, kInnerTag);
    return box;
}

}  // namespace

void LogSave(const char* name, const char* text) {
    if (!name || !text) return;
    const std::string folder = VLEngine::VLPath::getWritableDirectory().str() + "log";
    const auto path = engine::pathInside(folder, std::string(name) + ".log");
    if (!path) return;
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(*path).parent_path(), error);
    std::ofstream(*path, std::ios::app) << VLEngine::cutText(timeStamp() + " " + text, kLongestLine) << '\n';
}

void CreateMyLogWindow(const char* text) {
    VLNode* screen = runningUINode();
    if (!text || !screen) return;
    if (VLNode* window = screen->getChildByTag(kWindowTag)) {
        VLNode* panel = window->getChildByTag(kInnerTag);
        auto* box = panel ? dynamic_cast<VLTextBox*>(panel->getChildByTag(kInnerTag)) : nullptr;
        if (box) box->addText(text);
    } else if (VLTextBox* box = openLogWindow(*screen)) {
        box->setText(text);
    }
}
