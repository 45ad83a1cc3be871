/*
 * Runs work on worker threads and brings its outcome back to the engine's thread. The follow-up
 * stays in a map under an id, and only the work and that id go to a worker. Once the work is done,
 * the worker posts a small task to the inbox, and deliverAsyncResults() runs it, which finds the
 * follow-up by its id and calls it. The inbox and each group of workers have a mutex of their own;
 * the map has none, as one thread alone uses it.
 */
#include "engine/Async.h"

#include <SDL_thread.h>

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

namespace {

using Task = std::function<void()>;

// For each kind of work.
constexpr std::size_t kMaxWorkers = 8;

// Tasks of other threads for the engine's thread.
class Inbox {
public:
    void post(Task task) {
        const std::scoped_lock lock(mutex_);
        tasks_.push_back(std::move(task));
        posted_.notify_one();
    }

    std::deque<Task> takeAll() {
        const std::scoped_lock lock(mutex_);
        return std::exchange(tasks_, {});
    }

    void wait() {
        std::unique_lock lock(mutex_);
        posted_.wait(lock, [this] { return !tasks_.empty(); });
    }

private:
    std::mutex mutex_;
    std::condition_variable posted_;
    std::deque<Task> tasks_;
};

// Threads that start when they are needed and end with the object.
class Workers {
public:
    ~Workers() {
        {
            const std::scoped_lock lock(mutex_);
            ending_ = true;
            // Work that has not begun is dropped; the joins below wait only for what is already
            // running.
            waiting_.clear();
        }
        changed_.notify_all();
        for (std::thread& thread : threads_) thread.join();
    }

    void start(Task work) {
        const std::scoped_lock lock(mutex_);
        waiting_.push_back(std::move(work));
        // A notified worker counts as idle until it wakes, so idle workers are compared with the
        // whole queue: with 1 idle and 2 tasks waiting, a second thread starts. At kMaxWorkers the
        // task stays queued.
        if (idle_ < waiting_.size() && threads_.size() < kMaxWorkers)
            threads_.emplace_back([this] { run(); });
        else
            changed_.notify_one();
    }

private:
    void run() {
        std::unique_lock lock(mutex_);
        while (true) {
            ++idle_;
            changed_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
            --idle_;
            if (ending_) {
                // SDL keeps its last error for each thread, and frees it only for threads of its own.
                SDL_TLSCleanup();
                return;
            }
            Task work = std::move(waiting_.front());
            waiting_.pop_front();
            lock.unlock();
            work();
            // Frees what the task holds while the mutex is open, so that its destructors don't
            // hold up the other workers.
            work = nullptr;
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable changed_;
    std::deque<Task> waiting_;
    std::vector<std::thread> threads_;
    std::size_t idle_ = 0;
    bool ending_ = false;
};

struct Async {
    Inbox inbox;
    // Declared after the inbox and so destroyed before it: a worker may still post while it is
    // being joined.
    std::map<WorkKind, Workers> workers;
    // What follows each piece of work. Only the engine's thread touches it.
    std::map<int, Task> followUps;
    int lastId = 0;
};

Async& async() {
    static Async instance;
    return instance;
}

void finish(int id) {
    // Taken out of the map before the call, so the follow-up may itself start new work.
    const auto followUp = async().followUps.extract(id);
    if (followUp) followUp.mapped()();
}

}  // namespace

void detail::startAsync(Task work, Task done, WorkKind kind) {
    const int id = ++async().lastId;
    async().followUps.emplace(id, std::move(done));
    async().workers[kind].start([id, work = std::move(work)] {
        work();
        async().inbox.post([id] { finish(id); });
    });
}

void postToEngine(Task task) {
    async().inbox.post(std::move(task));
}

void deliverAsyncResults() {
    // Takes the whole batch first; what a task posts meanwhile waits for the next call.
    for (const Task& task : async().inbox.takeAll()) task();
}

void finishAsyncWork() {
    while (!async().followUps.empty()) {
        async().inbox.wait();
        deliverAsyncResults();
    }
    // Tasks from postToEngine() have no follow-up, so the loop may leave some behind.
    deliverAsyncResults();
}

void dropAsyncWork() {
    // Joins the threads first, since their last pieces of work still post to the inbox emptied
    // next.
    async().workers.clear();
    async().inbox.takeAll();
    async().followUps.clear();
}

}  // namespace engine
