// The money tree. A seed bears fruit at once, and a harvested field cools down for ten seconds. Each hour,
// the hero gets another seed.
#include "Protocol/MoneyTreeRecords.h"
#include "server/Chat.h"
#include "server/Inventory.h"

#include <algorithm>
#include <cmath>

namespace sample {

namespace {

using Command = MoneyTreeCommand;

constexpr int kCoolSeconds = 10;
constexpr int kBestQuality = 5;
constexpr int kBestLevel = 2;
// Must stay above kBestLevel: upgradeField() looks for the lowest level, and this value keeps
// closed fields from being picked before open ones.
constexpr std::uint8_t kClosedLevel = 3;
constexpr double kSecondsBetweenSeeds = 3600;
constexpr std::uint32_t kSeedPrice = 10;

enum SeedKind : std::int32_t { kMoneySeed = 1, kExperienceSeed = 2 };

// The client is sent info alone, by sendFields(). The kind of seed and the end of the cool-down
// stay on the server.
struct Plot {
    __FieldInfo__ info;
    std::int32_t kind = kMoneySeed;
    double coolUntil = 0;
};

// The first field is ripe, the next three are empty, and the others closed.
struct Farm {
    Farm() {
        for (std::uint8_t index = 0; Plot & plot : plots) {
            plot.info = {.index = ++index};
            if (index > 4) plot.info = {.index = index, .level = kClosedLevel, .state = FieldState::Closed};
        }
        plots.front().info = {.index = 1, .state = FieldState::Ripe, .quality = 3};
    }

    std::array<Plot, 8> plots;
    std::uint16_t seeds = 8;
    std::uint8_t seedQuality = 1;
    double nextSeedAt = 0;  // 0 until the tree was opened
};

// When the client gets the next seed without asking.
struct SeedDelivery {
    double dueAt = 0;
};

// Quality 1 gives 100 and quality 5 gives 500, in money or experience alike.
std::uint32_t yieldOf(int quality) {
    return 100 * static_cast<std::uint32_t>(quality);
}

// Also ends the cool-downs that are over, and adds the seeds that are due.
Farm& farmOf(Session& session) {
    // The farm belongs to the hero and not to the session. Nothing runs while nobody looks, so
    // each access catches up with the clock here before the fields or seeds are used.
    Farm& farm = session.hero().state<Farm>();
    const double now = session.server().now();
    if (farm.nextSeedAt == 0) farm.nextSeedAt = now + kSecondsBetweenSeeds;
    // Steps by whole hours from the old due time, so no part of an hour is lost. With a seed due
    // at 3600 and now at 9000, two seeds are added and the next is due at 10800.
    for (; farm.nextSeedAt <= now; farm.nextSeedAt += kSecondsBetweenSeeds) ++farm.seeds;
    for (auto& [info, kind, coolUntil] : farm.plots) {
        if (info.state != FieldState::Cooling) continue;
        // A cool-down that ended long ago gives a negative difference, which must become 0 before
        // the cast to unsigned. Rounding frees the field once less than half a second is left.
        info.seconds = static_cast<std::uint32_t>(std::max(0.0, std::round(coolUntil - now)));
        if (info.seconds == 0) info.state = FieldState::Empty;
    }
    return farm;
}

// Gives the first field in this state, or null. Index 0 matches any field, otherwise the number
// must fit too. Going through farmOf() means that a field whose cool-down has just ended already
// counts as empty.
Plot* plotIn(Session& session, FieldState state, int index) {
    auto& plots = farmOf(session).plots;
    const auto found = std::ranges::find_if(plots, [&](const Plot& plot) {
        return plot.info.state == state && (index == 0 || plot.info.index == index);
    });
    return found == plots.end() ? nullptr : &*found;
}

// A coin is announced once; it would fall again with every later list.
void sendFields(Session& session, Command command = Command::Harvest) {
    Farm& farm = farmOf(session);
    const double secondsToSeed = farm.nextSeedAt - session.server().now();
    // Rounded up, so that the client's countdown does not reach zero before the seed is due.
    FieldList list{.seedCount = farm.seeds, .seconds = static_cast<std::uint32_t>(std::ceil(secondsToSeed))};
    for (Plot& plot : farm.plots) {
        list.plots.push_back(plot.info);
        plot.info.goldFlag = 0;
    }
    session.send(makeMessage(command, list));
    // Sets one timer for each due time, however often the list is sent. When the timer calls back,
    // farmOf() has moved nextSeedAt on, the values differ, and the next timer is set. A new
    // session starts with dueAt 0 and so sets its own.
    if (std::exchange(session.state<SeedDelivery>().dueAt, farm.nextSeedAt) != farm.nextSeedAt)
        session.after(secondsToSeed, [](Session& later) { sendFields(later); });
}

void sendSeed(Session& session, std::uint8_t kind) {
    const std::uint8_t quality = farmOf(session).seedQuality;
    session.send(makeMessage(Command::Seed, __SeedInfo__{kind, quality, yieldOf(quality)}));
}

// Field 0 stands for any. Returns false without a seed or an empty field.
bool sow(Session& session, int field, std::int32_t kind, bool fallsAsCoin) {
    Farm& farm = farmOf(session);
    Plot* plot = plotIn(session, FieldState::Empty, field);
    // Both conditions are checked before anything changes, so a failed call costs no seed.
    if (!plot || farm.seeds == 0) return false;
    --farm.seeds;
    plot->info.state = FieldState::Ripe;
    // The quality is copied into the field, so refreshing the seed later does not change what is
    // already growing.
    plot->info.quality = farm.seedQuality;
    plot->kind = kind;
    plot->info.goldFlag = fallsAsCoin;
    return true;
}

void harvest(Session& session, Message& message) {
    // Only a ripe field is found, and it starts to cool below, so a repeated request for the same
    // field earns nothing. A field of quality 3 gives 300. The list is sent in either case.
    if (Plot* plot = plotIn(session, FieldState::Ripe, message.readByte())) {
        const std::uint32_t yield = yieldOf(plot->info.quality);
        if (plot->kind == kExperienceSeed)
            gainExperience(session, yield);
        else
            earn(session, Currency::Money, yield);
        plot->info.state = FieldState::Cooling;
        plot->coolUntil = session.server().now() + kCoolSeconds;
    }
    sendFields(session);
}

void refreshSeed(Session& session, Message& message) {
    std::uint8_t zero = 0;
    std::int32_t field = 0;
    std::int32_t kind = 0;
    std::int32_t wantsBest = 0;
    if (!readFields(message, zero, field, kind, wantsBest)) return;
    std::uint8_t& quality = farmOf(session).seedQuality;
    // Without the wish for the best, the quality goes up by one and starts over after the best: 1
    // becomes 2, and 5 becomes 1. The reference writes it into the farm, where sow() takes it
    // from.
    quality = static_cast<std::uint8_t>(wantsBest != 0 ? kBestQuality : quality % kBestQuality + 1);
    sendSeed(session, static_cast<std::uint8_t>(kind));
}

void sowOne(Session& session, Message& message) {
    std::uint8_t zero = 0;
    std::uint32_t partner = 0;
    std::int32_t field = 0;
    std::int32_t kind = 0;
    // The first two values are read only to reach the field and the kind. sow() is not tried when
    // reading fails, and both failures give the same refusal.
    if (!readFields(message, zero, partner, field, kind) || !sow(session, field, kind, false))
        tell(session, TALK_REFUSAL, "没有种子了");
    sendFields(session);
}

// Sows until sow() finds no empty field or no seed. Each success uses up one of both, so the loop
// ends: a new farm with 8 seeds and 3 empty fields keeps 5 seeds.
void sowAll(Session& session, Message& message) {
    std::uint8_t zero = 0;
    std::uint32_t partner = 0;
    std::int32_t kind = 0;
    if (!readFields(message, zero, partner, kind)) return;
    while (sow(session, 0, kind, true)) continue;
    sendFields(session);
}

void offerBatch(Session& session, Message& message) {
    const Farm& farm = farmOf(session);
    // Counts the empty fields by their state. On a new farm that is 3, and at quality 1 the offer
    // shows a yield of 300. Nothing is sown yet.
    const auto count = static_cast<std::uint8_t>(
        std::ranges::count(farm.plots, FieldState::Empty, [](const Plot& plot) { return plot.info.state; }));
    session.send(
        makeMessage(Command::BatchSeed, __BatchSeedInfo__{message.readByte(), farm.seedQuality, count,
                                                          count * yieldOf(farm.seedQuality), 0}));
}

void openField(Session& session, Message&) {
    // Opens the closed field with the lowest number. Only the number is kept; everything else, the
    // closed level included, goes back to its default.
    if (Plot* plot = plotIn(session, FieldState::Closed, 0)) plot->info = {.index = plot->info.index};
    sendFields(session);
}

void upgradeField(Session& session, Message&) {
    // Takes the first field among those with the lowest level, so levels rise evenly. When that
    // one is already at the best level, nothing changes.
    Plot& lowest = *std::ranges::min_element(farmOf(session).plots, {},
                                             [](const Plot& plot) { return plot.info.level; });
    if (lowest.info.level < kBestLevel) ++lowest.info.level;
    sendFields(session);
}

void endCoolDown(Session& session, Message& message) {
    message.readByte();
    // The old coolUntil may stay, as farmOf() looks at it only while a field is cooling.
    if (Plot* plot = plotIn(session, FieldState::Cooling, message.readInt()))
        plot->info.state = FieldState::Empty;
    sendFields(session);
}

const Area kMoneyTree([](Server& server) {
    server.on(Command::Open, [](Session& session, Message&) { sendFields(session, Command::Open); });
    server.on(Command::Close, [](Session&, Message&) {});
    server.on(Command::Harvest, harvest);
    server.on(Command::Seed, refreshSeed);
    server.on(Command::Sow, sowOne);
    server.on(Command::SowAll, sowAll);
    server.on(Command::AskBatch, offerBatch);
    server.on(Command::OpenField, openField);
    server.on(Command::UpgradeField, upgradeField);
    server.on(Command::ResetField, endCoolDown);
    server.on(Command::AskSeed, [](Session& session, Message& message) {
        message.readByte();  // the field
        sendSeed(session, message.readByte());
    });
    server.on(Command::BuySeed, [](Session& session, Message&) {
        // The seed is added only when pay() succeeds; otherwise pay() has already told the player
        // why.
        if (pay(session, Currency::Emoney, kSeedPrice)) ++farmOf(session).seeds;
        sendFields(session);
    });
});

}  // namespace

}  // namespace sample
