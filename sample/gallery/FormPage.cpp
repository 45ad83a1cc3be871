/*
 * Builds a page with two framed fields, a check box and three radio choices at the left, and a
 * small chat at the right. Every field goes through addField, which also puts the frame around it.
 * The page makes itself the delegate of the chat field alone, so only text typed there reaches
 * onEditInsertText. From there a finished line goes to say, which appends it to chat_; addChat
 * must therefore create chat_ before the first say.
 */
#include "VLCheckBox.h"
#include "VLRadioGroup.h"
#include "VLTextBox.h"
#include "gallery/Pages.h"

using namespace VLEngine;

namespace gallery {

namespace {

constexpr float kFontSize = 22;
constexpr engine::Color kSpeaker{130, 200, 240, 255};

// A form at the left, and a chat at the right.
class FormPage : public Page, public VLEditDelegate {
public:
    bool init() override {
        if (!Page::init()) return false;
        addHeading("输入", "点一下输入框再打字；回车结束输入，聊天框里回车就是发送。");
        addField({40, 370, 290, 44}, "你的名字");
        addField({40, 310, 290, 44}, "密码")->setIsPasswordText(true);
        addChild(placed(VLCheckBox::boxWithDescribe("记住密码", "", kFontSize, kCream), {40, 245}));
        addChoice();
        addChat();
        return true;
    }

    // The return key sends the line.
    bool onEditInsertText(VLEdit* edit, const char* text, int length) override {
        // Text without a newline is reported as not handled, and the page does nothing with it.
        if (std::string_view(text).find('\n') == std::string_view::npos) return false;
        // The insert can carry text beside the newline: with "ab" in the field, inserting "c\n"
        // sends "abc". An empty line clears the field but adds nothing to the chat.
        const VLString line = edit->getContentText() + VLString(text).removeCRLF();
        if (!line.isEmpty()) say("我", line);
        edit->setContentText("");
        return true;
    }

private:
    VLEdit* addField(const engine::Rect& place, const char* hint) {
        VLEdit* field = placed(VLEdit::editWithFont("", kFontSize), place.origin);
        field->setContentSize(place.size);
        field->setPlaceHolder(hint);
        addChild(field);
        frameField(*field);
        return field;
    }

    void addChoice() {
        constexpr const char* kWays[] = {"水路", "山路", "官道"};
        VLRadioGroup* ways = placed(VLRadioGroup::newVLRadioGroup(), {40, -10});
        ways->setRowAndColumnCount(3, 1);
        for (int i = 0; i < 3; ++i) ways->setDescribe(i, kWays[i], "", kFontSize, kCream);
        ways->setSelectIndex(0);
        addChild(ways);
    }

    void addChat() {
        addChild(placed(framed(EnumFrameTypeListInput, {320, 310}), {370, 104}));
        chat_ = placed(VLTextBox::boxWithWidthHeightFont(284, 286, "", kFontSize), {382, 116});
        chat_->setVisibleVerticalSlider(true);
        addChild(chat_);
        say("船家", "渡口今天风大，要过江的请明早再来。");
        addField({370, 40, 320, 44}, "说点什么")->setDelegate(this);
    }

    void say(const char* speaker, const VLString& line) {
        // The break goes before a line, not after it, so the chat neither starts nor ends with an
        // empty row.
        if (*chat_->getText()) chat_->addText("\n");
        chat_->getTextControl()->addTextButton(speaker, kSpeaker, {});
        chat_->addText(("：" + line).c_str(), kCream);
        // Set last, so that the height includes the line just added.
        chat_->setOffset({0, chat_->getContentSize().height});
    }

    engine::Ref<VLTextBox> chat_;
};

}  // namespace

Page* formPage() {
    return engine::make<FormPage>();
}

}  // namespace gallery
