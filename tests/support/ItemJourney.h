#pragma once

#include "Items/ItemProcessor.h"
#include "Protocol/WindowTags.h"
#include "server/Inventory.h"
#include "support/Bytes.h"
#include "support/Journey.h"

namespace test {

// A journey that starts in town, with the hero's items at hand, and knows its way round the bags.
class ItemJourney : public Journey {
protected:
    static constexpr unsigned kHero = 1'000'001;
    static constexpr unsigned kPartner = 2'000'001;
    // The places of the items that a hero starts with.
    enum {
        kSwordPlace,
        kDragonSwordPlace,
        kArmourPlace,
        kPursePlace,
        kRubyPlace,
        kIronPlace,
        kGoldPlace,
        kWingsPlace,
        kFreePlace
    };

    void SetUp() override {
        player.logIn();
        player.waitUntil("the items", [] { return items().ItemSize() > 0; });
    }

    static ItemProcessor& items() { return *ItemProcessor::getSingleton(); }
    static unsigned typeAt(int place) {
        return items().getItemByPlace(place) ? items().getItemByPlace(place)->getIdType() : 0;
    }
    // The screen's point for a place in design units.
    static engine::Point at(float x, float y) { return {2 * x, 2 * y}; }

    void open(const std::string& button, int window) {
        player.tap(button);
        player.waitForWindow(window);
        wait(0.2F);
    }
    void openRoleWindow() { open("角色", kRoleWindow); }
    // A cell of the first page of the role window's bag.
    engine::Point bagCell(int place) {
        return player.placeOfWidget("2011-9999-2008-2008-1-0-" + std::to_string(place));
    }
    // A slot of the role page, by its position.
    static engine::Point wornSlot(int position) {
        return at(position <= 3 ? 90 : 248, 240 - 46 * static_cast<float>((position - 1) % 3));
    }

    void pickUp(engine::Point from) {
        player.press(from);
        wait(0.7F);
    }
    void dropAt(engine::Point to) {
        player.moveTo(to);
        player.release();
        wait(0.2F);
    }
    void carry(engine::Point from, engine::Point to) {
        pickUp(from);
        dropAt(to);
    }
    void tapAndWait(const auto& what) {
        player.tap(what);
        wait(0.2F);
    }
    void closeTip() { tapAndWait(at(2, 160)); }

    // Sends the client an item that the server doesn't keep.
    void receiveItem(const ItemInfo& item) {
        player.receive(makeMessage(ItemList::Own, std::uint8_t{1}, item));
    }
    // The fields of the only message with this id that was sent since the last call, as for hex().
    std::string takeSent(MessageId id) {
        auto messages = sent(id);
        forgetSent();
        return messages.size() == 1 ? hexOf(messages.front()) : std::to_string(messages.size()) + " messages";
    }
    testing::AssertionResult seesAll(std::initializer_list<const char*> texts) {
        for (const char* text : texts)
            if (!player.sees(text))
                return testing::AssertionFailure() << text << " is not among " << player.shownTexts();
        return testing::AssertionSuccess();
    }
};

}  // namespace test
