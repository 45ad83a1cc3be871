#include "UI/EditWindow.h"

#include "Core/SceneFunctions.h"
#include "Data/LanguageTextParser.h"
#include "DesignUnits.h"
#include "UI/Palette.h"
#include "VLButton.h"
#include "VLEdit.h"
#include "VLLabel.h"
#include "engine/Director.h"

#include <algorithm>

using engine::Size;
using VLEngine::VLButton;
using VLEngine::VLDragNode;
using VLEngine::VLEdit;
using VLEngine::VLLabel;

namespace {

// Design units.
constexpr engine::Point kFieldFramePlace{10, 80};
constexpr engine::Point kFieldPlace{14, 82};
constexpr float kFieldMargins = 30;  // on both sides together
constexpr float kFieldFrameHeight = 30;
constexpr float kFieldHeight = 28;
constexpr Size kOkButtonSize{60, 26};
constexpr float kOkButtonMiddle = 25;  // above the lower edge
constexpr float kTitleDrop = 20;
constexpr float kMinHeight = 155;  // the title stands above the field
constexpr float kFontSize = 15;

constexpr unsigned kLongestText = 1024;

}  // namespace

VLEngine::VLString EditWindow::m_strContent;

EditWindow::EditWindow() = default;
EditWindow::~EditWindow() = default;

bool EditWindow::init() {
    if (!FrameWindow::init()) return false;
    const Size half = engine::director()->windowSize() * 0.5F;
    setContentSize({half.width, std::max(half.height, setPoint({0, kMinHeight}).y)});
    setOutSpaceClickClose(false);
    const Size size = getNodeContentSize(this);

    VLDragNode* frame = VLDragNode::node();
    frame->setFrameType(VLEngine::EnumFrameTypeRound);
    frame->setFrameVisibled(true);
    setNodePostion(frame, kFieldFramePlace);
    setNodeContentSize(frame, {size.width - 2 * kFieldFramePlace.x, kFieldFrameHeight});
    addChild(frame);

    edit_ = VLEdit::edit();
    setNodePostion(edit_, kFieldPlace);
    setNodeContentSize(edit_, {size.width - kFieldMargins, kFieldHeight});
    edit_->setPlaceHolder(languageText("str0289"));
    edit_->setMaxCharCount(kLongestText);
    edit_->setBottomColor(Palette::transparent());
    edit_->setFontColor(engine::kWhite);
    addChild(edit_);

    VLButton* button = VLButton::button(VLEngine::EnumBtnType9Atlas);
    button->setTitle(languageText("str0287"), getDefaultFontName(), getFontSize(kFontSize));
    setNodeContentSize(button, kOkButtonSize);
    button->setAnchorPoint({0.5F, 0.5F});
    setNodePostion(button, {size.width / 2, kOkButtonMiddle});
    button->setSelectorOnButtonClicked({this, &EditWindow::onClickOk});
    addChild(button);

    VLLabel* title =
        VLLabel::labelWithStringFont(languageText("str0251"), getDefaultFontName(), getFontSize(kFontSize));
    title->setAnchorPoint({0.5F, 1});
    setNodePostion(title, {size.width / 2, size.height - kTitleDrop});
    addChild(title);
    return true;
}

void EditWindow::addToCurWnd() {
    if (VLEngine::VLNode* screen = runningUINode()) screen->addChild(this);
}

void EditWindow::onExit() {
    m_strContent = edit_->getContentText();
    ended_(this);
    FrameWindow::onExit();
}
