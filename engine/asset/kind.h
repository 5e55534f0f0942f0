// Kinds of assets. Each says in its own .cpp where its files lie and how one is read:
//
//   static const AssetKind<Skeleton> skeletons{{.folder = "skeletons", .ending = ".json", .read =
//   &ReadSkeleton}};
//
//   std::shared_ptr<const Skeleton> ReadSkeleton(const AssetFile& file) { ... file.Parse() ... }
//
// From then on LoadAsset<Skeleton>("ships/aurora") reads assets/skeletons/ships/aurora.json,
// AssetRef<Skeleton> is a field for data, and the check of all assets reads them too.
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
  // On the reading thread: it must not touch the game, nor anything that has a Name. Throws what is wrong.
  std::function<Any(const AssetFile&)> read;
  // Then on the main thread, for what needs the game. Gets what `read` gave.
  std::function<Any(const std::string& key, const Any&)> finish;
  bool kept = false;  // until the game ends, since plain references to it are handed out

  // Below the assets. "enemies/stinger#hard" is a variant in the file of "enemies/stinger".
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

// Files that need more than to be JSON, but are no assets that anybody loads by key: tables that a room reads
// at its start. The check may throw, or note JsonMistakes.
class AssetCheck {
 public:
  AssetCheck(std::string start, std::function<void(const AssetFile&)> check);  // of their path below assets/

  struct Entry {
    std::string start;
    std::function<void(const AssetFile&)> check;
  };
  static const std::vector<Entry>& All();
};

}  // namespace engine
