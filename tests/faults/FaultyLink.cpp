/*
 * Stands between the game's message queue and its handlers, and spoils, repeats or adds messages
 * on the way. After attach(), the director runs deliverForThisFrame() as its message step, and
 * whatever is sent goes through deliver(). While a handler runs, noteRead() records which fields
 * it reads and, at the first failed read, the state of the game. deliver() compares that with the
 * state afterwards, since a handler that runs out of data must change nothing more. The layouts
 * gained this way feed the collection, from which later faults are made. Callbacks find the link
 * through a global pointer, so there can be one link at a time.
 */
#include "faults/FaultyLink.h"

#include "Battle/Battle.h"
#include "Battle/Fighters/NBRole.h"
#include "Battle/State/NewBattleMessage.h"
#include "Items/ItemProcessor.h"
#include "MapObjects/Hero.h"
#include "Protocol/LoginRecords.h"
#include "Protocol/UpdateRecords.h"
#include "Protocol/UserInfoCommands.h"
#include "VLActivityIndicator.h"
#include "VLLabel.h"
#include "engine/Director.h"
#include "engine/LuaEngine.h"
#include "engine/Scene.h"
#include "faults/Repertoire.h"
#include "support/Bytes.h"
#include "vlengine/VLMessageCenter.h"

#include <sanitizer/common_interface_defs.h>
#include <sys/time.h>
#include <lua.hpp>

#include <csignal>

// NOLINTNEXTLINE(bugprone-reserved-identifier): g++ has this function of the sanitizers, but not its header.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();

namespace test {

using VLEngine::FieldBuffer;
using VLEngine::VLMessageCenter;

namespace {

constexpr int kMaxSecondsOfAFrame = 20;
constexpr std::size_t kMaxGrowthInAFrame = 200'000'000;
constexpr std::size_t kMaxAllocatedBytes = 1'000'000'000;

FaultyLink* current = nullptr;
// Lies outside the link, because the abort handler and the sanitizers' hooks print it without one.
std::deque<std::string> trail;

void printTrail() {
    if (trail.empty()) return;
    std::cerr << "With " << Endurance::seedText() << ", the last messages were:\n";
    // Empties the trail before printing, so that an abort following a sanitizer's report doesn't
    // print it twice.
    for (const std::string& line : std::exchange(trail, {})) std::cerr << line << '\n';
}

// The timer counts the processor time of the process, so a busy machine doesn't set it off. 0 stops it.
void restartWatchdog(int seconds) {
    std::signal(SIGVTALRM, [](int) {
        std::cerr << "The game hangs here:\n";
        __sanitizer_print_stack_trace();
        // Raises SIGABRT, whose handler from the constructor prints the last messages.
        std::abort();
    });
    // Without an interval it fires once. Each call replaces the running timer, so a frame starts
    // with its full time.
    const itimerval timer{.it_interval = {}, .it_value = {seconds, 0}};
    setitimer(ITIMER_VIRTUAL, &timer, nullptr);
}

// Without faults_.leadsAway, such a message is not added as an extra, and a spoilt one is followed
// by the sound one.
bool leadsAway(const Message& message) {
    constexpr int kIds[] = {_MSG_MAPINFO, _MSG_LOGINBACK, _MSG_FASTGAME};
    return std::ranges::count(kIds, message.getId()) > 0 ||
           kindOf(message) == Kind{_MSG_USERINFO, USERINFO_HERO};
}

bool isScriptRunning() {
    lua_Debug call;
    // Level 0 is the function now running; lua_getstack returns 0 if there is none.
    return engine::scripts() && lua_getstack(engine::scripts()->luaState(), 0, &call) != 0;
}

std::size_t hashOf(const auto& record) {
    // Every record gets the same id, so the hashes differ by content alone.
    return std::hash<std::string>()(hexOf(makeMessage(_MSG_GENERAL, record)));
}

// Every handler ends the waiting indicator, whatever the message holds.
void addScene(engine::Node& node, std::map<std::string, std::size_t>& state) {
    if (dynamic_cast<VLEngine::VLActivityIndicator*>(&node)) return;
    ++state["nodes"];
    // The hashes are added up, so the order of the labels doesn't matter; the sum may wrap around.
    if (auto* label = dynamic_cast<VLEngine::VLLabel*>(&node))
        state["labels"] += std::hash<std::string_view>()(label->getText());
    if (const engine::Array* children = node.getChildren())
        for (const auto& child : *children) addScene(static_cast<engine::Node&>(*child.get()), state);
}

// A count or a hash of each part of the game that messages change.
std::map<std::string, std::size_t> gameState() {
    // These two are set even for an empty scene, because deliver() looks them up with at(). The
    // others appear when there is something to count, so a part that comes into being also changes
    // the state.
    std::map<std::string, std::size_t> state{{"nodes", 0}, {"labels", 0}};
    addScene(*engine::director()->runningScene(), state);
    // A reply that a handler sends shows up here.
    for (const auto& link : VLEngine::Connection::openLinks()) state["sent"] += link.bytesQueued;
    if (Hero::hasSingleton()) {
        Hero& hero = *Hero::getSingleton();
        if (hero.getHeroInfo()) state["hero"] = hashOf(*hero.getHeroInfo());
        for (const auto& partner : hero.getPartnerData()) state["partners"] += hashOf(partner);
    }
    if (ItemProcessor::hasSingleton())
        for (const auto& item : ItemProcessor::getSingleton()->items())
            state["items"] += hashOf(item->getData());
    if (NewBattleMessage::hasSingleton()) {
        state["roster"] = static_cast<std::size_t>(NewBattleMessage::getSingleton()->getFighterInfoSize());
        for (const auto& role : battleRoles()) state["lives"] += role->getCurLife();
    }
    return state;
}

}  // namespace

FaultyLink::FaultyLink(sample::Server& server, Collection& collection, Endurance& chance)
    : server_(server), collection_(collection), chance_(chance) {
    current = this;
    // The process still ends when this handler returns, as abort() sees to that.
    std::signal(SIGABRT, [](int) { printTrail(); });
    FieldBuffer::setReadListener([](const FieldBuffer& buffer, FieldBuffer::Step step, std::size_t size) {
        current->noteRead(buffer, step, size);
    });
}

FaultyLink::~FaultyLink() {
    if (testing::Test::HasFailure()) printTrail();
    trail.clear();
    restartWatchdog(0);
    // Has to go before the pointer is cleared, because the listener uses it unchecked.
    FieldBuffer::setReadListener(nullptr);
    current = nullptr;
}

void FaultyLink::attach() {
    VLMessageCenter::getSingleton();
    engine::director()->setMessageStep([] { current->deliverForThisFrame(); });
    // The baseline for the first frame's memory check.
    allocatedBytes_ = __sanitizer_get_current_allocated_bytes();
}

void FaultyLink::setFaults(const Faults& faults) {
    faults_ = faults;
    // Takes the kinds known at this moment; those collected later are not added. So the collection
    // should be filled first.
    if (faults_.kinds.empty()) faults_.kinds = collection_.kinds();
}

void FaultyLink::queue(const std::vector<Message>& messages) {
    queue_.insert(queue_.end(), messages.begin(), messages.end());
}

void FaultyLink::note(std::string line) {
    constexpr std::size_t kLinesKept = 60;
    // Drops the oldest line, so the trail holds the last 60.
    if (trail.size() == kLinesKept) trail.pop_front();
    trail.push_back(std::move(line));
}

void FaultyLink::deliverForThisFrame() {
    constexpr int kQueuedInAFrame = 200;
    const auto deliverQueued = [this](std::size_t count) {
        // A message that is skipped because it leads away still counts and leaves the queue.
        for (; count > 0 && hasQueue(); --count, queue_.pop_front())
            if (faults_.leadsAway || !leadsAway(queue_.front()))
                collection_.addMadeUp(queue_.front(), deliver("misplaced", withOwnAddresses(queue_.front())));
    };
    restartWatchdog(kMaxSecondsOfAFrame);
    checkMemory();

    while (const engine::Ref<Message> message = VLMessageCenter::getSingleton()->next()) {
        passOn(*message.get());
        if (message->getId() != _MSG_MAPINFO || faults_.extraInALoad == 0) continue;
        // Right behind the map's message the load is still under way, so the whole queue and the
        // extras strike in the middle of it.
        deliverQueued(queue_.size());
        for (int i = 0; i < faults_.extraInALoad; ++i) addExtra();
    }
    VLMessageCenter::getSingleton()->dispatchWaiting();  // ends a load, now that nothing waits
    // With extras in a load, the queue waits for the next map message instead.
    if (faults_.extraInALoad == 0) deliverQueued(kQueuedInAFrame);
    for (int i = 0; i < faults_.extraInAFrame; ++i) addExtra();
}

void FaultyLink::passOn(const Message& message) {
    constexpr std::size_t kRecentKept = 30;
    // Draws anew at each call, so spoiling and repeating are independent. 0 turns both off.
    const auto strikes = [this] { return faults_.spoilsOneIn > 0 && chance_.oneIn(faults_.spoilsOneIn); };
    // Only a message that has been handled before has a known layout.
    if (const Specimen* known = strikes() ? collection_.find(message) : nullptr) {
        deliver("spoilt", withOwnAddresses(spoil(*known, collection_.vocabulary(), chance_)));
        // About two times in three the spoilt message replaces the sound one. One that leads away
        // is replaced only if the faults allow it; otherwise the sound one must follow, or the
        // game would miss it.
        if (!chance_.oneIn(3) && (faults_.leadsAway || !leadsAway(message))) return;
    }
    const Layout layout = deliver("sound", message);
    if (strikes()) deliver("twice", message);

    // Comes after the delivery, because the layout is what the handler has just read.
    collection_.addSound(message, layout);
    if (recent_.size() == kRecentKept) recent_.pop_front();
    recent_.emplace_back(message, layout);
}

void FaultyLink::addExtra() {
    const Kind kind = chance_.oneOf(faults_.kinds);
    // Three in four picks of this kind become a generated script instead of a stored message.
    if (kind.first == _MSG_CLIENTUI && !chance_.oneIn(4)) {
        deliver("made up", anyWidgetScript(chance_));
        return;
    }
    // A copy, since adding to the collection below may move its entries. About one in eight models
    // is a recent message, if there are any.
    const Specimen model = !recent_.empty() && chance_.oneIn(8) ? recent_[chance_.below(recent_.size())]
                                                                : collection_.any(kind, chance_);
    // A model with a known layout is spoilt four times in five, one without it every other time.
    const bool isWhole = chance_.oneIn(model.hasLayout() ? 5 : 2);
    const Message message =
        withOwnAddresses(isWhole ? model.message() : spoil(model, collection_.vocabulary(), chance_));
    // Judges the finished message, not the kind drawn above, because a recent message may be of
    // another kind.
    if (!faults_.leadsAway && leadsAway(message)) return;

    const Layout layout = deliver(isWhole ? "misplaced" : "spoilt", message);
    if (isWhole)
        collection_.addSound(message, layout);
    else
        collection_.addMadeUp(message, layout);
    if (chance_.oneIn(8)) deliver("twice", message);
}

// Keeps the game from connecting to anything but this test's server.
Message FaultyLink::withOwnAddresses(const Message& message) const {
    Message copy = message;
    // A record that can't be read leaves the message as it is.
    const auto redirected = [&](auto grant) {
        if (!grant) return message;
        grant->host = "127.0.0.1";
        grant->port = server_.port(sample::Service::Game);
        return makeMessage(static_cast<MessageId>(message.getId()), *grant);
    };
    if (message.getId() == _MSG_LOGINBACK) return redirected(readRecord<LoginGrant>(copy));
    if (message.getId() == _MSG_FASTGAME) return redirected(readRecord<TrialGrant>(copy));
    if (message.getId() != _MSG_UPDATE || readRecord<UpdateReply>(copy) != UpdateReply::Resources)
        return message;

    // Reads on behind the reply code, which the check above has already taken from this copy.
    auto offer = readRecord<__MSG_UpdateInfo>(copy);
    if (!offer) return message;
    offer->baseAddress = "http://127.0.0.1:1/";
    offer->accountAddress = fmt::format("127.0.0.1_{}", server_.port(sample::Service::Account));
    offer->installerPackage = "";
    return makeMessage(UpdateReply::Resources, *offer);
}

Layout FaultyLink::deliver(const char* how, const Message& message) {
    constexpr std::size_t kDigitsShown = 400;
    // Noted before the dispatch, so that a crash in the handler still shows its message.
    note(fmt::format("{:>9} {} {}", how, message.getId(), hexOf(message).substr(0, kDigitsShown)));
    ++deliveries_;
    const bool hasHandler = VLMessageCenter::getSingleton()->hasHandler(message.getId());
    // The handler reads a copy, so the caller can deliver the same message again.
    auto* copy = engine::make<Message>();
    *copy = message;
    // Marks the time in which reads count; noteRead() ignores those outside it.
    delivered_ = &message;
    VLMessageCenter::getSingleton()->dispatch(copy);
    delivered_ = nullptr;

    // Filled only if a read has failed. Taking it out clears it for the next delivery.
    if (const auto before = std::exchange(stateAtFailure_, {})) {
        GameState after = gameState();
        // The whole items of a list that is cut short count, so the windows are refreshed for them.
        if (message.getId() == _MSG_ITEMINFO)
            for (const char* part : {"nodes", "labels"}) after[part] = before->at(part);
        // Reports each kind once. The state is compared first, so a harmless failure doesn't use
        // up that report.
        if (after != *before && halfRead_.insert(kindOf(message)).second)
            ADD_FAILURE() << "A handler has acted on half a message: " << trail.back()
                          << "\nBefore: " << testing::PrintToString(*before)
                          << "\nAfter:  " << testing::PrintToString(after);
        // An empty layout goes back, so addMadeUp() won't keep a message whose handler ran out of
        // data.
        layout_ = {};
    } else if (hasHandler && (layout_.numbers.size() > 1 || kindOf(message).second == 0)) {
        // If the kind has a sub-command, reading one number is not enough, as that may be the
        // sub-command itself.
        understood_.insert(kindOf(message));
    }
    return std::exchange(layout_, {});
}

void FaultyLink::noteRead(const FieldBuffer& buffer, FieldBuffer::Step step, std::size_t size) {
    // A handler may read a copy of its message, and files too.
    if (!delivered_ || textOf(buffer.bytes()) != textOf(delivered_->fields())) return;
    if (step == FieldBuffer::Step::Number) layout_.numbers.emplace(buffer.position(), size);
    if (step == FieldBuffer::Step::Bytes) layout_.runs.emplace(buffer.position(), size);
    // What the sample's scripts make of a message is not the library's affair.
    if (step == FieldBuffer::Step::Failure && !stateAtFailure_ && !isScriptRunning())
        stateAtFailure_ = gameState();
}

void FaultyLink::checkMemory() {
    const std::size_t before = std::exchange(allocatedBytes_, __sanitizer_get_current_allocated_bytes());
    // The lower limit counts: from 300 MB a frame may reach 500 MB, but from 900 MB only 1000 MB,
    // not 1100.
    if (allocatedBytes_ > std::min(before + kMaxGrowthInAFrame, kMaxAllocatedBytes))
        throw std::runtime_error(
            fmt::format("Memory has grown from {} to {} bytes.", before, allocatedBytes_));
}

}  // namespace test

// NOLINTBEGIN(bugprone-reserved-identifier): the sanitizers call these before they report.
extern "C" void __asan_on_error() {
    test::printTrail();
}

extern "C" void __ubsan_on_report() {
    test::printTrail();
}
// NOLINTEND(bugprone-reserved-identifier)
