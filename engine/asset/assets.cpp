/*
 * Reads asset files on one background thread and hands them over at set ticks, with a cache in
 * front. Load queues a request and, if nobody waits for that file yet, a Read for the thread;
 * ReadAll fills the Read, and Deliver finishes it into an asset and ends the requests in the order
 * they came. Now skips the queue and does the whole work on the caller's thread. The lock guards
 * the waiting Reads and their results; the cache and the requests have no lock, so ReadAll must
 * not touch them.
 */
#include "engine/asset/assets.h"

#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/file/files.h"
#include "engine/object/game.h"
#include "engine/value/log.h"

namespace engine {
namespace {

constexpr int kLoadTicks = 4;  // the same as for scenes

std::string PathOf(const AnyAssetKind& kind, const std::string& key) {
  return App().options.assets + "/" + kind.FileOf(key);
}

// A kind without a read step gives null here, which is no failure: its finish step makes the asset
// from the key alone. The file must still exist.
AnyAssetKind::Any ReadFromFile(const AnyAssetKind& kind, const std::string& key, const std::string& path) {
  std::optional<std::string> bytes = ReadFile(path);
  if (!bytes) throw std::runtime_error(path + ": there is no such file");
  return kind.read ? kind.read({key, path, std::move(*bytes)}) : nullptr;
}

}  // namespace

// What the thread does for all who wait for one file.
struct Assets::Read {
  const AnyAssetKind* kind;
  std::string key, path;
  Any result;
  std::string error;
  bool done = false;
  bool triedEarly = false;  // to finish it
};
struct Assets::Request {
  int64_t due;
  std::shared_ptr<Read> read;
  std::shared_ptr<AssetLoad> load;
  // Tells a request that never had an owner from one whose owner has died, as the reference is
  // empty in both cases.
  bool owned;
  LifeRef<Referable> owner;
  Then then;
};
struct Assets::Thread {
  std::mutex lock;
  std::condition_variable changed;
  std::deque<std::shared_ptr<Read>> waiting;
  bool ending = false;
  std::thread thread;
};

Assets::Assets() : thread(std::make_unique<Thread>()) {
  thread->thread = std::thread([this] { ReadAll(); });
  App().On(Phase::HandOver, {this, &Assets::Deliver});
}
Assets::~Assets() {
  {
    // Set under the lock, or the thread could check the flag, miss the notification and sleep on,
    // and the join would never return. Reads still waiting are dropped.
    const std::lock_guard guard(thread->lock);
    thread->ending = true;
  }
  thread->changed.notify_all();
  thread->thread.join();
}

Assets& Assets::Made() { return Exists() ? Get() : App().Add<Assets>(); }

bool Assets::Has(const AnyAssetKind& kind, const std::string& key) {
  return !key.empty() && FileExists(PathOf(kind, key));
}

std::vector<std::string> Assets::Keys(const AnyAssetKind& kind, const std::string& folder) {
  const std::string root = App().options.assets + "/" + kind.folder;
  std::vector<std::string> keys;
  // With an error code a missing folder gives an empty list instead of an exception.
  std::error_code none;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(root + "/" + folder, none)) {
    const std::string path = entry.path().lexically_relative(root).generic_string();
    if (entry.is_regular_file() && path.ends_with(kind.ending)) {
      keys.push_back(path.substr(0, path.size() - kind.ending.size()));
    }
  }
  std::sort(keys.begin(), keys.end());
  return keys;
}

// The asset enters the cache only once it is known not to be null, so after a failure the next
// request tries again.
AnyAssetKind::Any Assets::Finish(const AnyAssetKind& kind, const std::string& key, const Any& read) {
  const Any asset = kind.finish ? kind.finish(key, read) : read;
  if (!asset) throw std::runtime_error(PathOf(kind, key) + ": it can't be read");
  return loaded[{&kind, key}] = asset;
}

AnyAssetKind::Any Assets::Now(const AnyAssetKind& kind, const std::string& key) {
  if (const auto found = loaded.find({&kind, key}); found != loaded.end()) return found->second;
  return Finish(kind, key, ReadFromFile(kind, key, PathOf(kind, key)));
}

std::shared_ptr<AssetLoad> Assets::Load(const AnyAssetKind& kind, const std::string& key, When when,
                                        Referable* owner, Then then) {
  const auto load = std::make_shared<AssetLoad>();
  const auto same = std::find_if(requests.begin(), requests.end(), [&](const Request& request) {
    return request.read->kind == &kind && request.read->key == key;
  });
  // Asked for at tick 100, it is due at 104. The delay is the same for all, so the queue stays
  // sorted by due tick and Deliver need only look at its front.
  Request request{Time().tick + kLoadTicks, nullptr, load, owner != nullptr, owner, std::move(then)};
  request.read = same != requests.end() ? same->read
                                        : std::make_shared<Read>(Read{&kind, key, PathOf(kind, key), {}, {}});
  if (when == When::Now) {
    End(request);
    return load;
  }
  if (same == requests.end()) {
    {
      const std::lock_guard guard(thread->lock);
      // A cached asset needs no reading, but its request still waits for its tick like the others.
      request.read->done = loaded.contains({&kind, key});
      if (!request.read->done) thread->waiting.push_back(request.read);
    }
    thread->changed.notify_all();
  }
  requests.push_back(std::move(request));
  return load;
}

void Assets::ReadAll() {
  std::unique_lock guard(thread->lock);
  while (true) {
    thread->changed.wait(guard, [this] { return thread->ending || !thread->waiting.empty(); });
    if (thread->ending) return;
    const std::shared_ptr<Read> read = std::move(thread->waiting.front());
    thread->waiting.pop_front();
    // The file is read without the lock, so that the game can queue more meanwhile. Kind, key and
    // path don't change once queued.
    guard.unlock();
    Any result;
    std::string error;
    try {
      result = ReadFromFile(*read->kind, read->key, read->path);
    } catch (const std::exception& e) {
      // An exception that left the thread would end the program, so its text travels to End
      // instead.
      error = e.what();
    }
    guard.lock();
    read->result = std::move(result);
    read->error = std::move(error);
    read->done = true;
    thread->changed.notify_all();
  }
}

void Assets::Deliver() {
  const auto isRead = [this](const Read& read) {
    std::unique_lock guard(thread->lock);
    // With manual time the tick waits for the disk, so that the tick of delivery doesn't depend on
    // its speed.
    if (Time().manual) thread->changed.wait(guard, [&] { return read.done; });
    return read.done;
  };
  const auto isDue = [this] { return !requests.empty() && requests.front().due <= Time().tick; };

  // A tick that delivers nothing finishes one asset early, so that making it and using it, such as building a
  // dialog's template and opening the dialog, fall into different ticks.
  if (!isDue()) {
    const auto next =
        std::ranges::find_if(requests, [](const Request& one) { return !one.read->triedEarly; });
    if (next == requests.end() || !isRead(*next->read)) return;
    const std::shared_ptr<Read> read = next->read;
    read->triedEarly = true;
    if (!read->error.empty() || loaded.contains({read->kind, read->key})) return;
    try {
      if (read->result || !read->kind->read) Finish(*read->kind, read->key, read->result);
    } catch (const std::exception& e) {
      // Kept for End, which reports it at the due tick instead of trying again.
      read->error = e.what();
    }
    return;
  }
  // A request whose file is not read yet holds back those behind it, which keeps the order.
  while (isDue() && isRead(*requests.front().read)) {
    Request request = std::move(requests.front());
    // Taken out before End, as a callback may ask for more assets and so change the queue.
    requests.pop_front();
    End(request);
  }
}

void Assets::End(Request& request) {
  Read& read = *request.read;
  AssetLoad& load = *request.load;
  bool done = false;
  {
    // The thread sets done last and under this lock, so once it is seen, result and error can be
    // read without the lock.
    const std::lock_guard guard(thread->lock);
    done = read.done;
  }
  try {
    if (done && !read.error.empty()) throw std::runtime_error(read.error);
    const bool cached = loaded.contains({read.kind, read.key});  // somebody needed it at once meanwhile
    const bool ready = done && (read.result || !read.kind->read);
    // Now serves both other cases: it finds the cached asset, or reads the file here if the thread
    // has not got to it, as with When::Now.
    load.asset = !cached && ready ? Finish(*read.kind, read.key, read.result) : Now(*read.kind, read.key);
  } catch (const std::exception& e) {
    load.error = e.what();
    LogWarning("not loaded: " + load.error);
  }
  load.pledge.End(load.asset != nullptr);
  if (request.then && (!request.owned || request.owner)) request.then(load.asset);
}

void Assets::ForgetUnused() {
  // A use count of 1 means that only the cache holds the asset.
  std::erase_if(loaded,
                [](const auto& entry) { return !entry.first.first->kept && entry.second.use_count() == 1; });
}

}  // namespace engine
