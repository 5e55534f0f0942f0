// Assets by key: loaded synchronously or in the background.
//
//   const Asset<SkeletonData> skeleton = LoadNow<SkeletonData>("ships/aurora");  throws if it can't be read
//
//   const Loading<SkeletonData> load = LoadAsset<SkeletonData>("ships/aurora");  a thread reads it
//   const bool there = co_await load;
//   if (there) Show(*load);
//
//   LoadAsset<SkeletonData>("ships/aurora", {this, &Hangar::Show});          gets null if it failed
//
// Assets are cached by key. A load ends a fixed number of ticks after it was asked for, so that runs repeat
// exactly. A failure logs one line and is not cached. Callbacks end with their owner's life.
#pragma once

#include "engine/asset/kind.h"
#include "engine/event/callback.h"
#include "engine/time/routine.h"

namespace engine {

template <class T>
using Asset = std::shared_ptr<const T>;

enum class When { Later, Now };  // Now: the load has finished when the call returns

struct AssetLoad {
  std::shared_ptr<const void> asset;
  std::string error;
  Pledge pledge;
};

template <class T>
class Loading {
 public:
  Loading() = default;
  explicit Loading(std::shared_ptr<AssetLoad> load) : load(std::move(load)) {}

  bool Ended() const { return !load || load->pledge.Get().Ended(); }
  const std::string& Error() const { return load->error; }
  Asset<T> Get() const { return load ? std::static_pointer_cast<const T>(load->asset) : nullptr; }
  explicit operator bool() const { return load && load->asset; }
  const T& operator*() const { return *static_cast<const T*>(load->asset.get()); }
  const T* operator->() const { return &**this; }
  friend EndOfOutcome operator co_await(const Loading& loading) {
    return EndOfOutcome(loading.load ? loading.load->pledge.Get() : Outcome());
  }

 private:
  std::shared_ptr<AssetLoad> load;
};

// The untyped asset cache and loader behind LoadNow and LoadAsset.
class Assets : public Service<Assets> {
 public:
  using Any = AnyAssetKind::Any;
  using Then = std::function<void(const Any&)>;

  Assets();
  ~Assets() override;
  static Assets& Made();  // the game's instance, created on first use

  Any Now(const AnyAssetKind& kind, const std::string& key);
  std::shared_ptr<AssetLoad> Load(const AnyAssetKind& kind, const std::string& key, When when,
                                  Referable* owner = nullptr, Then then = {});
  static bool Has(const AnyAssetKind& kind, const std::string& key);
  // Keys in a folder and all below it, in alphabetical order.
  static std::vector<std::string> Keys(const AnyAssetKind& kind, const std::string& folder);

  // Frees the cached assets that nobody holds, except templates and configuration.
  void ForgetUnused();

 private:
  struct Read;
  struct Request;
  Any Finish(const AnyAssetKind& kind, const std::string& key, const Any& read);
  void Deliver();
  void ReadAll();
  void End(Request& request);

  std::map<std::pair<const AnyAssetKind*, std::string>, Any> loaded;
  std::deque<Request> requests;
  struct Thread;
  std::unique_ptr<Thread> thread;
};

template <class T>
Asset<T> LoadNow(const std::string& key) {
  return std::static_pointer_cast<const T>(Assets::Made().Now(AnyAssetKind::Of(typeid(T)), key));
}
template <class T>
Loading<T> LoadAsset(const std::string& key, When when = When::Later) {
  return Loading<T>(Assets::Made().Load(AnyAssetKind::Of(typeid(T)), key, when));
}
template <class T>
void LoadAsset(const std::string& key, Callback<const Asset<T>&> then, When when = When::Later) {
  Assets::Made().Load(AnyAssetKind::Of(typeid(T)), key, when, then.Owner(),
                      [then](const Assets::Any& asset) { then(std::static_pointer_cast<const T>(asset)); });
}
template <class T>
bool AssetExists(const std::string& key) {
  return Assets::Has(AnyAssetKind::Of(typeid(T)), key);
}
// AssetKeys<Template>("enemies"): all below that folder.
template <class T>
std::vector<std::string> AssetKeys(const std::string& folder = {}) {
  return Assets::Keys(AnyAssetKind::Of(typeid(T)), folder);
}

}  // namespace engine
