#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

namespace engine {

// Work that waits for a server has workers of its own, so that it never holds up the loading of images.
enum class WorkKind { Local, Network };

namespace detail {

void startAsync(std::function<void()> work, std::function<void()> done, WorkKind kind);

}  // namespace detail

// Runs work on a worker thread and done, with its result, on the engine's thread in a later frame.
// Work may hold plain data only: no Object, Ref, Weak or Callback. Done may hold them; it never leaves this
// thread.
template <class Work, class Done>
void runAsync(Work work, Done done, WorkKind kind = WorkKind::Local) {
    using Result = std::invoke_result_t<Work&>;
    if constexpr (std::is_void_v<Result>) {
        detail::startAsync(std::move(work), std::move(done), kind);
    } else {
        auto result = std::make_shared<std::optional<Result>>();
        detail::startAsync([result, work = std::move(work)]() mutable { result->emplace(work()); },
                           [result, done = std::move(done)]() mutable { done(std::move(**result)); }, kind);
    }
}

// Runs a task on the engine's thread in the next frame. Open to every thread; the task holds plain data only
// when another thread posts it.
void postToEngine(std::function<void()> task);

// Delivers what has finished. The director calls it once a frame.
void deliverAsyncResults();

// Waits until every worker has finished and its result is delivered. For tests.
void finishAsyncWork();

// Waits for the work that has begun and forgets all the rest, for the end of the program.
void dropAsyncWork();

}  // namespace engine
