#pragma once

#include "ScriptSupport/UIRecords.h"

#include <map>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace VLEngine {
class VLNode;
class VLPageHint;
}  // namespace VLEngine

// Returns the path of a layout below the resource folder.
std::string layoutName(int folder, int file);

// One request for a layout, with all the layouts in it. Layouts come from servers too, and each can name
// hundreds of others, also itself; so there is an end to what one request may build.
class UILoad {
public:
    static constexpr std::size_t kMaxNested = 8;  // files, each inside the one before
    static constexpr int kMaxWidgets = 5'000;

    // Builds "common/ui/<folder>/<file>.ui". Returns null when the file is missing or includes itself.
    VLEngine::VLNode* build(int folder, int file);
    // Counts widgets that are about to be made; false when they are too many.
    bool mayMake(std::int64_t widgets);

private:
    using Name = std::pair<int, int>;

    const std::vector<UIRecord>& recordsOf(const Name& name);

    std::map<Name, std::vector<UIRecord>> files_;  // a table asks for the same one for each of its cells
    std::vector<Name> open_;                       // being built, outermost first
    std::int64_t widgets_ = 0;
};

// Turns the records of one layout into a tree of widgets, for the length of one call.
class UICreater {
public:
    // The folder is that of the layouts in this one.
    UICreater(UILoad& load, int folder) : load_(load), folder_(folder) {}

    // Returns the top widget, which has no parent yet: null when there is none, and the last one of several.
    VLEngine::VLNode* parseUIDataAndCreate(std::span<const UIRecord> records);

    // For the builders of the widgets (UIWidgets.h).
    VLEngine::VLNode* layoutInside(int file) { return load_.build(folder_, file); }
    bool mayMake(std::int64_t widgets) { return load_.mayMake(widgets); }
    int folder() const { return folder_; }

private:
    struct Built {
        const UIRecord* record = nullptr;
        VLEngine::VLNode* widget = nullptr;
    };

    void bulid(const UIRecord& record);
    Built builtFor(int id) const;

    void addNodeToParent(VLEngine::VLNode* child, const Built& parent);
    void addNodeToScrollPageBox(VLEngine::VLNode* child, const Built& box);
    void addNodeToVLTableBox(VLEngine::VLNode* child, const Built& box);
    void addPageHint(VLEngine::VLPageHint* hint, const Built& box);

    UILoad& load_;
    int folder_;
    std::map<int, Built> built_;  // by id
    VLEngine::VLNode* result_ = nullptr;
};
