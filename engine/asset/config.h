// Configuration: described records in assets/config/NAME.json, read once.
//
//   struct SkillConfig { float cooldown = 3; std::vector<SkillLevel> levels; };
//   DESCRIBE(SkillConfig, cooldown, levels);
//
//   Config<SkillConfig>().cooldown                            assets/config/SkillConfig.json
//   Config<ShipConfig>("ships/aurora")                        { "class": "ShipConfig", ... }
//   ConfigRef<ShipConfig> next;                               a field that names another one: "ships/comet"
//
// A file says its class unless it has the class's name. Reading is strict, and what can't be read throws.
// { "extends": "ships/aurora", ... } takes the fields that it does not give itself from that file, which must
// not extend another.
#pragma once

#include "engine/asset/assets.h"
#include "engine/object/class_info.h"

namespace engine {

struct ConfigRecord {
  const ClassInfo* info;
  std::shared_ptr<void> record;
};

const void* FindConfig(const std::string& name, const ClassInfo& info);

template <class T>
const T& Config(const std::string& name = ClassOf<T>().name) {
  return *static_cast<const T*>(FindConfig(name, ClassOf<T>()));
}

// A list that each room adds its own file to: all records in assets/config/FOLDER, by file name.
template <class T>
std::vector<const T*> ConfigsIn(const std::string& folder) {
  std::vector<const T*> all;
  for (const std::string& name : AssetKeys<ConfigRecord>(folder)) all.push_back(&Config<T>(name));
  return all;
}

template <class T>
class ConfigRef {
 public:
  ConfigRef() = default;
  explicit ConfigRef(Name name) : name(name) {}

  explicit operator bool() const { return !name.Empty(); }
  const std::string& Key() const { return name.Text(); }
  const T& operator*() const { return Config<T>(name.Text()); }
  const T* operator->() const { return &**this; }
  friend bool operator==(ConfigRef a, ConfigRef b) { return a.name == b.name; }

 private:
  Name name;
};
template <class T>
struct Value<ConfigRef<T>> : PlainValue<ConfigRef<T>> {
  static void Read(ConfigRef<T>& to, const Json& from, Reading&) {
    to = ConfigRef<T>(from.IsNull() ? Name() : Name(from.Text()));
    if (to && !AssetExists<ConfigRecord>(to.Key()))
      throw JsonError(from, "there is no config/" + to.Key() + ".json");
  }
  static Json Write(const ConfigRef<T>& from) { return from ? Json(from.Key()) : Json(); }
};

}  // namespace engine
