#pragma once

#include "Protocol/WindowTags.h"
#include "ScriptSupport/LayoutController.h"
#include "UI/Panels.h"
#include "VLEdit.h"

// What the login's windows share. Their layouts are centred on a screen that may be larger, so they place
// some widgets by the screen's edges. All measures are design units of the layout.
class LoginPage : public LayoutController, public VLEngine::VLEditDelegate {
public:
    void onPushEnded() override;

    // The window rises until the field clears the keyboard, and sinks back afterwards.
    void onEditBeginInput(VLEngine::VLEdit* field) override;
    void onEditEndInput(VLEngine::VLEdit* field) override;

protected:
    static constexpr unsigned kMaxAccountLength = 129;

    // Loads the layout as a window without a frame, in which a touch puts the keyboard away.
    bool initPage(int tag);

    engine::Size layoutSize() const;
    engine::Rect screen() const;
    // Each returns false when the widget is missing.
    bool place(const char* path, engine::Point position, engine::Point anchor) const;
    bool stretchOverScreen(const char* path) const;
    // The heading stands at the upper left of the screen, the title at the top, the button at the lower
    // right.
    bool placeHeading(const char* path) const;
    bool placeTitle(const char* path) const;
    bool placeCornerButton(const char* path) const;

    // Adds a button that shows only an image, or only a text of the language table.
    VLEngine::VLButton* addImageButton(const char* image,
                                       const engine::Callback<VLEngine::VLButton*>& clicked,
                                       const Placement& placement) const;
    static VLEngine::VLButton* addTextButton(VLEngine::VLNode* parent, const char* textKey,
                                             engine::Color color,
                                             const engine::Callback<VLEngine::VLButton*>& clicked,
                                             const Placement& placement);

    // Gives an edit box the look of the login, and makes this page its delegate.
    void adoptField(VLEngine::VLEdit* field);
    void onWindowTouched();
    void onCloseClicked();

    // Adds the check box for the user agreement and, right of it, the link to its text.
    static constexpr int kAgreementBoxTag = 51;
    void addAgreement(VLEngine::VLNode* parent, engine::Point position);
    void onClickedPRIVACY();

    // Returns a server's name with the line of the login record, unless the server has only one.
    static VLEngine::VLString nameWithLine(const VLEngine::VLString& serverName);

private:
    void onAgreementToggled();

    engine::Point home_;  // in points
    std::vector<engine::Weak<VLEngine::VLEdit>> fields_;
};
