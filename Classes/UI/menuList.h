#pragma once

#include "VLWindow.h"

#include <vector>

struct Placement;
class menuList;

class StringListDelegate {
public:
    virtual void onStringListSelected(menuList* menu, int index, const char* text) {}

protected:
    ~StringListDelegate() = default;
};

// A pop-up menu of texts. It closes with the choice, or with a tap beside it, which reports nothing.
class menuList : public VLEngine::VLWindow {
public:
    using Callback = VLEngine::VLEvent<menuList>::Native;

    static menuList* newStringList() { return engine::make<menuList>(); }
    bool init() override;

    // Fills the menu and shows it. Without columns, nothing is shown. The title may be null.
    void createMenu(const std::vector<VLEngine::VLString>& entries, int columns, const char* title,
                    int buttonType);
    // The entries are separated by "_".
    void createMenu(const char* title, int columns, const char* entries, int buttonType);

    // The delegate, the native callback and the script are told of the choice, in this order. The native
    // function finds the entry's number as the menu's tag; the script function gets it.
    virtual void setDelegate(const engine::Weak<StringListDelegate>& delegate) { delegate_ = delegate; }
    virtual StringListDelegate* getDelegate() const { return delegate_.get(); }
    void setReturnSelector(const Callback& callback) { chosen_.setNative(callback); }
    void luasetSelector(int handler) { chosen_.setScript(handler); }

private:
    void addTitle(const char* text);
    void addEntry(const VLEngine::VLString& text, const Placement& placement, int buttonType);
    void onMenuClikced(VLNode* button);

    engine::Weak<StringListDelegate> delegate_;
    VLEngine::VLEvent<menuList> chosen_;
    engine::Ref<VLNode> panel_;
};
