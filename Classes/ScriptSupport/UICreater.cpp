#include "ScriptSupport/UICreater.h"

#include "Core/Upcalls.h"
#include "DesignUnits.h"
#include "ScriptSupport/LayoutWidgets.h"
#include "ScriptSupport/UIWidgets.h"
#include "UI/Anchors.h"
#include "VLListBox.h"
#include "VLMultiPage.h"
#include "VLPageHint.h"
#include "VLTableBox.h"
#include "engine/Missing.h"
#include "vlengine/VLPath.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

using namespace VLEngine;

namespace {

// A deeper tree could not be drawn.
constexpr int kMaxLevels = 30;

// Returns the lower left corner of a record's box, in design units. Only boxes that are anchored at that
// corner or at their centre are supported.
engine::Point getOffset(const UIBaseType& record) {
    const engine::Point place{static_cast<float>(record.x), static_cast<float>(record.y)};
    const engine::Point anchor{record.anchorX.toFloat(), record.anchorY.toFloat()};
    if (anchor == kLowerLeft) return place;
    if (anchor != kCenterAnchor) return {};
    return place - engine::Point{std::trunc(static_cast<float>(record.width) / 2),
                                 std::trunc(static_cast<float>(record.height) / 2)};
}

void addNodeToVLMultiPage(VLNode* child, VLMultiPage* pages) {
    child->setAnchorPoint(kLowerLeft);
    child->setPosition(0, 0);
    pages->addPage(child);
}

std::vector<UIRecord> readLayout(int folder, int file) {
    const std::string name = layoutName(folder, file);
    const VLString* path = VLPath::getResourceFile(nullptr, name.c_str());
    if (!path) {
        engine::logMissing("layout", name);
        reportMissingFile(name.c_str());
        return {};
    }
    VLInputStream stream(path->c_str());
    std::vector<UIRecord> records = readUIRecords(stream);
    // A broken layout that a server sent must not hide the game's own for good. Junk can read like records,
    // but no widget comes of it when all of them name a parent.
    const bool hasTop =
        std::ranges::any_of(records, [](const auto& each) { return baseOf(each).parent == 0; });
    if (hasTop && !stream.hasFailed()) return records;
    // A panel may be without widgets, though. Its package also holds the window and the other panels.
    const bool isEmptyPanel = file != folder && !stream.hasFailed() && stream.bytesLeft() == 0;
    const bool isRemoved =
        isEmptyPanel ? removeSentLayout(folder, file) : VLPath::removePackageOf(name.c_str());
    return isRemoved ? readLayout(folder, file) : records;
}

}  // namespace

std::string layoutName(int folder, int file) {
    return fmt::format("common/ui/{}/{}.ui", folder, file);
}

VLNode* UILoad::build(int folder, int file) {
    const Name name(folder, file);
    if (file <= 0 || open_.size() == kMaxNested || std::ranges::find(open_, name) != open_.end())
        return nullptr;
    open_.push_back(name);
    VLNode* tree = UICreater(*this, folder).parseUIDataAndCreate(recordsOf(name));
    open_.pop_back();
    return tree;
}

const std::vector<UIRecord>& UILoad::recordsOf(const Name& name) {
    const auto [entry, isNew] = files_.try_emplace(name);
    if (isNew) entry->second = readLayout(name.first, name.second);
    return entry->second;
}

bool UILoad::mayMake(std::int64_t widgets) {
    widgets_ += widgets;
    return widgets_ <= kMaxWidgets;
}

// Builds the tree level by level, so that a record may stand before its parent in the file. What hangs on no
// built record is left out.
VLNode* UICreater::parseUIDataAndCreate(std::span<const UIRecord> records) {
    std::multimap<int, const UIRecord*> waiting;  // by parent; equal ones stay in order
    for (const UIRecord& record : records) waiting.emplace(baseOf(record).parent, &record);
    std::vector<int> parents{0};
    for (int level = 0; level < kMaxLevels && !parents.empty(); ++level) {
        std::vector<int> children;
        for (const int parent : parents) {
            const auto [first, last] = waiting.equal_range(parent);
            for (auto next = first; next != last; ++next) {
                bulid(*next->second);
                children.push_back(baseOf(*next->second).id);
            }
            waiting.erase(first, last);
        }
        parents = std::move(children);
    }
    return result_;
}

void UICreater::bulid(const UIRecord& record) {
    VLNode* widget = mayMake(1) ? createWidget(record, *this) : nullptr;
    if (!widget) return;
    // Looked up first: a record that names itself must not become its own parent.
    const Built parent = builtFor(baseOf(record).parent);
    built_[baseOf(record).id] = {&record, widget};
    if (parent.widget)
        addNodeToParent(widget, parent);
    else
        result_ = widget;
}

UICreater::Built UICreater::builtFor(int id) const {
    const auto found = built_.find(id);
    return found == built_.end() ? Built() : found->second;
}

void UICreater::addNodeToParent(VLNode* child, const Built& parent) {
    const VLRuntimeClass* kind = parent.widget->getRuntimeClass();
    if (kind == &VLListBox::classVLListBox) {
        static_cast<VLListBox*>(parent.widget)->addItem(child);
    } else if (kind == &VLPageScrollBox::classVLPageScrollBox) {
        addNodeToScrollPageBox(child, parent);
    } else if (kind == &VLTableBox::classVLTableBox) {
        addNodeToVLTableBox(child, parent);
    } else if (kind == &VLMultiPage::classVLMultiPage) {
        addNodeToVLMultiPage(child, static_cast<VLMultiPage*>(parent.widget));
    } else {
        parent.widget->addChild(child);
    }
}

void UICreater::addNodeToScrollPageBox(VLNode* child, const Built& box) {
    if (auto* hint = dynamic_cast<VLPageHint*>(child)) {
        addPageHint(hint, box);
        return;
    }
    child->setAnchorPoint(kLowerLeft);
    const auto& pages = std::get<UIPageScrollBoxType>(*box.record).pages;
    const float width = static_cast<VLPageScrollBox*>(box.widget)->getPageSize().width;
    for (std::size_t i = 0; i < pages.size(); ++i)
        if (pages[i] == child->getTag())
            setNodePostion(child, {std::trunc(static_cast<float>(i) * width), 0});
    box.widget->addChild(child);
}

void UICreater::addNodeToVLTableBox(VLNode* child, const Built& box) {
    auto* hint = dynamic_cast<VLPageHint*>(child);
    if (!hint) {
        box.widget->addChild(child);
        return;
    }
    setNodePostion(hint, getNodePostion(hint) + getOffset(baseOf(*box.record)));
    addPageHint(hint, box);
}

// The hint becomes a sibling of the box, since it must not scroll away with the pages.
void UICreater::addPageHint(VLPageHint* hint, const Built& box) {
    hint->setBoundPageScrollBox(static_cast<VLPageScrollBox*>(box.widget));
    if (const Built around = builtFor(baseOf(*box.record).parent); around.widget)
        around.widget->addChild(hint);
}
