/*
 * Delivers touch events to registered delegates, one registration for each. dispatch() offers
 * every touch to the targeted delegates in turn until one swallows it, then hands the remaining
 * touches to the standard ones as one shared set. A targeted delegate hears of a touch's later
 * phases only if it claimed the touch when it began. Delegates may add or remove registrations
 * while they are served, so the turns are listed beforehand and each registration is looked up
 * again when its turn comes.
 */
#include "engine/TouchDispatcher.h"

#include <algorithm>
#include <cstdint>
#include <tuple>
#include <unordered_map>

namespace engine {

namespace {

enum class Kind { Targeted, Standard };  // in the order of serving

struct Registration {
    Weak<TouchDelegate> delegate;
    Kind kind = Kind::Standard;
    int priority = 0;
    bool swallows = false;
    std::uint64_t age = 0;  // counts up: the latest is served first
    // Touches that touchBegan() accepted, kept until they end or are cancelled.
    TouchSet claimed = {};

    // Lower priorities come first. Inverting the age puts the latest first among equals: of ages 3
    // and 5, ~5 is the smaller.
    auto servingOrder() const { return std::tuple(kind, priority, ~age); }
};

// One delegate during an event: kept alive, and skipped when it was removed before its turn.
struct Turn {
    Ref<Object> alive;
    TouchDelegate* delegate;
};

struct Handlers {
    void (TouchDelegate::*one)(Touch*);
    void (TouchDelegate::*all)(TouchSet&);
};

Handlers handlersOf(TouchPhase phase) {
    switch (phase) {
        case TouchPhase::Began:
            // There is no single handler here, because touchBegan() returns an answer and
            // serveTargeted() calls it directly.
            return {nullptr, &TouchDelegate::touchesBegan};
        case TouchPhase::Moved:
            return {&TouchDelegate::touchMoved, &TouchDelegate::touchesMoved};
        case TouchPhase::Ended:
            return {&TouchDelegate::touchEnded, &TouchDelegate::touchesEnded};
        case TouchPhase::Cancelled:
            break;
    }
    return {&TouchDelegate::touchCancelled, &TouchDelegate::touchesCancelled};
}

}  // namespace

struct TouchDispatcher::State {
    std::unordered_map<const TouchDelegate*, Registration> registrations;
    std::uint64_t registered = 0;

    void add(Registration registration) {
        if (!registration.delegate) return;
        registration.age = ++registered;
        // The key is a bare address, which a new object may share with a dead one; the comparison
        // below keeps it from inheriting claims.
        Registration& place = registrations[registration.delegate.get()];
        // A delegate that registers again keeps the touches that it has claimed.
        if (place.delegate.isSameObjectAs(registration.delegate))
            registration.claimed = std::move(place.claimed);
        place = std::move(registration);
    }

    Registration* find(const TouchDelegate* delegate, Kind kind) {
        const auto found = registrations.find(delegate);
        // Also null when the delegate has since registered as the other kind.
        return found != registrations.end() && found->second.kind == kind ? &found->second : nullptr;
    }

    std::vector<Turn> turns(Kind kind) {
        // Dead delegates are cleared out here, before each listing, so the turns below hold living
        // ones only.
        std::erase_if(registrations, [](const auto& entry) { return !entry.second.delegate; });
        std::vector<const Registration*> order;
        for (const auto& [delegate, registration] : registrations)
            if (registration.kind == kind) order.push_back(&registration);
        std::sort(order.begin(), order.end(), [](const Registration* a, const Registration* b) {
            return a->servingOrder() < b->servingOrder();
        });
        std::vector<Turn> result;
        for (const Registration* registration : order)
            result.push_back({registration->delegate.object(), registration->delegate.get()});
        return result;
    }

    // Whether the touch is taken from all others.
    bool serveTargeted(TouchDelegate* delegate, TouchPhase phase, Touch* touch) {
        Registration* registration = find(delegate, Kind::Targeted);
        if (!registration) return false;
        // Read before any handler runs, since a handler may erase the registration.
        const bool swallows = registration->swallows;
        if (phase == TouchPhase::Began) {
            if (!delegate->touchBegan(touch)) return false;
            // The call may have changed the registrations.
            registration = find(delegate, Kind::Targeted);
            // A delegate that removed itself in touchBegan() claims nothing, yet the touch still
            // counts as swallowed if it was registered so.
            if (registration) registration->claimed.add(touch);
            return swallows;
        }
        if (!registration->claimed.contains(touch)) return false;
        // Removed before the call, after which the registration may no longer exist.
        if (phase != TouchPhase::Moved) registration->claimed.remove(touch);
        (delegate->*handlersOf(phase).one)(touch);
        return swallows;
    }
};

TouchDispatcher::TouchDispatcher() : state_(std::make_unique<State>()) {}
TouchDispatcher::~TouchDispatcher() = default;

void TouchDispatcher::addStandard(const Weak<TouchDelegate>& delegate, int priority) {
    state_->add({delegate, Kind::Standard, priority});
}

void TouchDispatcher::addTargeted(const Weak<TouchDelegate>& delegate, int priority, bool swallows) {
    state_->add({delegate, Kind::Targeted, priority, swallows});
}

void TouchDispatcher::remove(const TouchDelegate* delegate) {
    state_->registrations.erase(delegate);
}

void TouchDispatcher::refresh(const Weak<TouchDelegate>& delegate, int priority) {
    const auto found = state_->registrations.find(delegate.get());
    // A known delegate only moves to the front of its priority. Its kind, claims and old priority
    // stay; the priority given here counts only for a new one.
    if (found != state_->registrations.end() && found->second.delegate.isSameObjectAs(delegate))
        found->second.age = ++state_->registered;
    else
        addStandard(delegate, priority);
}

void TouchDispatcher::dispatch(TouchPhase phase, const TouchSet& touches) {
    if (!on_ || touches.isEmpty()) return;
    // Swallowed touches leave this copy, while the loop runs over the untouched original.
    TouchSet left = touches;
    const auto targeted = state_->turns(Kind::Targeted);
    // Both lists are made before the first handler runs, so a delegate first added during this
    // event waits for the next one.
    const auto standard = state_->turns(Kind::Standard);
    for (const Ref<Touch>& touch : touches) {
        // Stops at the first delegate that swallows the touch; those after it aren't asked.
        const bool swallowed = std::any_of(targeted.begin(), targeted.end(), [&](const Turn& turn) {
            return state_->serveTargeted(turn.delegate, phase, touch);
        });
        if (swallowed) left.remove(touch);
    }
    if (left.isEmpty()) return;
    for (const Turn& turn : standard)
        if (state_->find(turn.delegate, Kind::Standard)) (turn.delegate->*handlersOf(phase).all)(left);
}

}  // namespace engine
