// Fields that name assets, and a loader that keeps only the newest of several requests.
#pragma once

#include "engine/asset/assets.h"
#include "engine/object/template.h"
#include "engine/object/value_type.h"

namespace engine {

// Written "ships/aurora" in data; reading a key that has no file throws. Two refs are equal if they name the
// same asset. Loading is lazy.
template <class T>
class AssetRef {
 public:
  AssetRef() = default;
  explicit AssetRef(Name key) : key(key) {}

  explicit operator bool() const { return !key.Empty(); }
  const std::string& Key() const { return key.Text(); }
  Loading<T> Load(When when = When::Later) const { return LoadAsset<T>(Key(), when); }
  void Load(Callback<const Asset<T>&> then, When when = When::Later) const {
    LoadAsset<T>(Key(), std::move(then), when);
  }
  Asset<T> Now() const { return LoadNow<T>(Key()); }  // throws if it can't be read

  friend bool operator==(AssetRef a, AssetRef b) { return a.key == b.key; }

 private:
  Name key;
};
template <class T>
struct Value<AssetRef<T>> : PlainValue<AssetRef<T>> {
  static void Read(AssetRef<T>& to, const Json& from, Reading&) {
    to = AssetRef<T>(from.IsNull() ? Name() : Name(from.Text()));
    if (to && !AssetExists<T>(to.Key())) {
      throw JsonError(from, "there is no " + AnyAssetKind::Of(typeid(T)).FileOf(to.Key()));
    }
  }
  static Json Write(const AssetRef<T>& from) { return from ? Json(from.Key()) : Json(); }
};

// Loads one asset at a time, e.g. for a list row that is reused for another player: only the newest
// request's callback is called.
template <class T>
class LatestLoad {
 public:
  void Load(const std::string& key, Callback<const Asset<T>&> then) {
    request = std::make_shared<bool>(true);
    Referable* owner = then.Owner();
    const auto call = [then, mine = std::weak_ptr<bool>(request)](const Asset<T>& asset) {
      if (!mine.expired()) then(asset);
    };
    if (owner) LoadAsset<T>(key, {owner, call});
  }
  void Drop() { request.reset(); }

 private:
  std::shared_ptr<bool> request;
};

}  // namespace engine
