#pragma once

#include "engine/Callback.h"
#include "engine/Singleton.h"
#include "vlengine/VLDataTransStream.h"

#include <deque>
#include <functional>
#include <map>
#include <utility>
#include <vector>

namespace VLEngine {

using MessageHandler = engine::Callback<VLDataTransStream&>;

// Hands received messages to their handlers, once a frame. One handler an id; the last registration wins. It
// keeps no target alive, but holds target and message during a call.
class VLMessageCenter : public engine::Object,
                        public engine::Singleton<VLMessageCenter, engine::SingletonGroup::Library> {
public:
    void onSingletonCreated();

    void registCommand(int id, const MessageHandler& handler) { handlers_[id] = handler; }
    bool hasHandler(int id) const { return handlers_.contains(id); }
    void unregistCommand(int id) { handlers_.erase(id); }
    // Leaves ids that another target has taken over since.
    void unregistCommandForTarget(const engine::Object* target);
    std::size_t handlerCount() const { return handlers_.size(); }

    // The fallback gets the messages whose id has no handler.
    void setFallback(void (*fallback)(VLDataTransStream&)) { fallback_ = fallback; }

    // Queues a message as if a server had sent it.
    void receive(const VLDataTransStream& message);

    // Spends a bounded time; the rest waits for the next frame.
    void dispatchWaiting();
    // Runs the task as soon as all that has been received is handled, in this frame or a later one.
    void afterReceived(std::function<void()> task) { followUps_.push_back(std::move(task)); }
    // For a caller that holds up the frames: the next message, or null.
    engine::Ref<VLDataTransStream> next();
    void dispatch(VLDataTransStream* message);

private:
    std::map<int, MessageHandler> handlers_;
    std::deque<engine::Ref<VLDataTransStream>> waiting_;
    std::vector<std::function<void()>> followUps_;
    void (*fallback_)(VLDataTransStream&) = nullptr;
};

}  // namespace VLEngine
