#pragma once

#include "Data/TableParser.h"
#include "Protocol/Interact.h"
#include "support/BattleBench.h"

#include <gmock/gmock.h>

// What a test may choose about a fighter.
struct Details {
    int row = 16;
    std::uint8_t direction = kFacingLeft;
    std::optional<std::uint8_t> camp{};
    std::vector<std::uint32_t> skills{};
    int identity = 0;
    std::uint8_t bossType = kNoBoss;
    std::uint32_t ai = 0;
};

// Columns of a skill that a test adds to the tables.
struct SkillColumns {
    const char* fight = "";  // the row of magic_fight, from its attackStyle on
    int power = 1000;
    int coolDown = 0;
    int extraValue = 0;
    unsigned toolDeathSkill = 0;
};

// A running battle on the sample's drill ground, where the hero stands alone and faces right.
class FighterTest : public test::BattleBench {
public:
    using BattleBench::kSwing;
    static constexpr unsigned kWave = 101'006'001;  // throws a tool
    static constexpr unsigned kWhirl = 101'007'001;

    static stuMagictype skill(unsigned id);

protected:
    static constexpr float kFrame = test::Stage::kFrameSeconds;
    static constexpr int kHeroColumn = 5;
    static constexpr int kFirstFreeRow = 13;
    static constexpr int kRow = 16;
    static constexpr float kGround = kRow * 40;
    static constexpr int kSpeed = 8;

    // What a fighter did until its queue ran empty.
    struct Way {
        engine::Point moved;
        float top = 0;  // above the ground, before it came to lie
        float seconds = 0;
        bool wentLeft = false;
    };

    FighterTest();
    // Begins a new battle on a map of this kind.
    void enter(std::uint32_t kind);

    // Each has a new id. Monsters are of camp 2, the others of the hero's.
    Record player(int column, const Details& details = {});
    Record pet(int column, const Details& details = {});
    Record monster(int column, const Details& details = {});
    static NBRole& add(const Record& record) { return *BattleBench::add(record); }
    static NBRole& hero() { return *heroFighter(); }
    // The tools and shields on the map.
    static std::vector<NBRole*> clones();

    static engine::Point placeOf(int column, int row = kRow);
    static float blockRight() { return battle().getCurBlockInfo()->usRight; }

    static void addSkill(unsigned id, const SkillColumns& columns);
    void addRows(TABLE table, std::string rows);

    void wait(float seconds) { stage.wait(seconds); }
    Way watch(NBRole& role);

    template <class Report>
    std::vector<Report> sent(Interact command) {
        std::ranges::copy(takeSent(messageOf(command)), std::back_inserter(interactions_));
        std::vector<Report> reports;
        for (Message message : interactions_)
            if (message.readUShort() == static_cast<std::uint16_t>(command))
                reports.push_back(readRecord<Report>(message).value());
        return reports;
    }

private:
    unsigned lastId_ = 0;
    std::vector<Message> interactions_;
};
