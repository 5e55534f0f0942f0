// Kinds of assets. Each registers in its own .cpp where its files are and how to read one:
//
//   static const AssetKind<SkeletonData> skeletons{
//       {.folder = "skeletons", .ending = ".json", .read = &ReadSkeleton}};
//
//   std::shared_ptr<const SkeletonData> ReadSkeleton(const AssetFile& file) { ... file.Parse() ... }
//
// From then on LoadAsset<SkeletonData>("ships/aurora") reads assets/skeletons/ships/aurora.json,
// AssetRef<SkeletonData> is a field for data, and the check of all assets reads them too.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/value/json.h"

namespace engine {

struct AssetFile {
  std::string key, path, bytes;
  Json Parse() const { return Json::Parse(bytes, path); }
};

struct AnyAssetKind {
  using Any = std::shared_ptr<const void>;
  std::string folder, ending;
  // Runs on the loader thread: it must not touch the game or anything that has a Name. Throws on errors.
  std::function<Any(const AssetFile&)> read;
  // Runs afterwards on the main thread, for work that needs the game. Gets the result of `read`.
  std::function<Any(const std::string& key, const Any&)> finish;
  bool kept = false;  // never unloaded, since plain references to it are handed out

  // The file's path, relative to assets/. "enemies/stinger#hard" is a variant in the file of
  // "enemies/stinger".
  std::string FileOf(const std::string& key) const {
    return (folder.empty() ? "" : folder + "/") + key.substr(0, key.find('#')) + ending;
  }

  static const AnyAssetKind& Of(const std::type_info& type);  // throws if there is none
  static std::vector<const AnyAssetKind*> All();

 protected:
  void Register(const std::type_info& type);
};

template <class T>
class AssetKind : public AnyAssetKind {
 public:
  struct Facts {
    std::string folder = {}, ending = {};
    std::function<std::shared_ptr<const T>(const AssetFile&)> read = {};
    // Or in two steps, the second on the main thread.
    std::function<Any(const AssetFile&)> prepare = {};
    std::function<std::shared_ptr<const T>(const std::string& key, const Any& prepared)> finish = {};
    bool kept = false;
  };
  explicit AssetKind(Facts facts) {
    folder = std::move(facts.folder);
    ending = std::move(facts.ending);
    if (facts.read) read = std::move(facts.read);
    if (facts.prepare) read = std::move(facts.prepare);
    if (facts.finish) finish = std::move(facts.finish);
    kept = facts.kept;
    Register(typeid(T));
  }
};

// Registers a validator for files that are not loaded by key, such as tables that a room reads at its start.
// The validator may throw, or note JsonMistakes.
class AssetCheck {
 public:
  // `start`: path prefix below assets/.
  AssetCheck(std::string start, std::function<void(const AssetFile&)> check);

  struct Entry {
    std::string start;
    std::function<void(const AssetFile&)> check;
  };
  static const std::vector<Entry>& All();
};

}  // namespace engine
