/*
 * Checks how the keyboard's input passes between two text fields. A field has to agree before it
 * gets the input and before it gives it up, and writes each question and each edit into one list
 * shared by all fields. takeEvents empties that list, so an expectation covers just what has
 * happened since the last one.
 */
#include "engine/TextInput.h"

#include "engine/Director.h"

#include <gmock/gmock.h>

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> events;

class Field : public engine::Object, public engine::TextInputDelegate {
public:
    explicit Field(const char* name = "") : name_(name) {}

    bool canAttachWithIME() override { return note("begins", agrees); }
    bool canDetachWithIME() override {
        // Runs before the note, so a detach from inside the hook that asked the field again would
        // show up in the events.
        if (whenDetaching) whenDetaching();
        return note("ends", agrees);
    }
    void insertText(const char* text, int length) override {
        // Takes the length as bytes instead of looking for a closing zero.
        events.push_back(name_ + " gets " + std::string(text, static_cast<std::size_t>(length)));
        if (whenTyping) whenTyping();
    }
    void deleteBackward() override { events.push_back(name_ + " deletes"); }

    bool agrees = true;
    std::function<void()> whenTyping;
    std::function<void()> whenDetaching;

private:
    bool note(const char* what, bool answer) {
        events.push_back(name_ + " " + what);
        return answer;
    }
    std::string name_;
};

class TextInputTest : public testing::Test {
protected:
    // The list is global and would otherwise still hold the events of the test before.
    TextInputTest() { events.clear(); }
    static std::vector<std::string> takeEvents() { return std::exchange(events, {}); }

    engine::TextInput& input = engine::director()->textInput();
    // Optional, so that a test can end a field early with reset().
    std::optional<Field> name{"name"};
    std::optional<Field> chat{"chat"};
};

TEST_F(TextInputTest, PassesFromFieldToField) {
    EXPECT_TRUE(name->attachWithIME());
    // Attaching the field that already has the input succeeds without asking it again.
    EXPECT_TRUE(name->attachWithIME());
    EXPECT_THAT(takeEvents(), ElementsAre("name begins"));
    input.insertText("文字\n");
    input.deleteBackward();
    EXPECT_THAT(takeEvents(), ElementsAre("name gets 文字\n", "name deletes"));

    EXPECT_TRUE(chat->attachWithIME());
    EXPECT_THAT(takeEvents(), ElementsAre("name ends", "chat begins"));
    // The input has moved on to chat, so this fails, and name is not asked.
    EXPECT_FALSE(name->detachWithIME());
    EXPECT_TRUE(chat->detachWithIME());
    EXPECT_THAT(takeEvents(), ElementsAre("chat ends"));
    input.insertText("lost");
    EXPECT_THAT(takeEvents(), IsEmpty());
}

TEST_F(TextInputTest, FieldsMayRefuse) {
    name->attachWithIME();
    name->agrees = false;
    takeEvents();
    // name won't let go, so chat isn't even asked.
    EXPECT_FALSE(chat->attachWithIME());
    EXPECT_THAT(takeEvents(), ElementsAre("name ends"));
    EXPECT_TRUE(name->isAttachedWithIME());

    name->agrees = true;
    chat->agrees = false;
    // name has let go by the time chat refuses, so the input is left with no field.
    EXPECT_FALSE(chat->attachWithIME());
    EXPECT_THAT(takeEvents(), ElementsAre("name ends", "chat begins"));
    EXPECT_EQ(input.delegate(), nullptr);
}

TEST_F(TextInputTest, FieldMayCloseInItsOwnEvents) {
    name->whenDetaching = [this] { name->detachWithIME(); };
    name->whenTyping = [this] { name->detachWithIME(); };
    name->attachWithIME();
    input.insertText("\n");
    EXPECT_THAT(takeEvents(), ElementsAre("name begins", "name gets \n", "name ends"));

    name->attachWithIME();
    // The field ends while it is attached. The input has to forget it, or the next text would go
    // to a destroyed object.
    name.reset();
    input.insertText("into nothing");
}

}  // namespace
