#include "game/data/account/account_data.h"

#include "engine/object/game.h"

namespace game {
namespace {

constexpr char kUser[] = "userInfoData", kChanges[] = "LocalBehaviourCaching", kItems[] = "inventoryData";
constexpr float kKeepPause = 0.25f;  // seconds: a shower of coins is one write

// The parts of a map, made where they are missing.
Json::Map& Part(engine::OrderedMap<std::string, Json>& kept, const char* kind, const char* part) {
  Json& json = kept[kind][part];
  if (!json.IsMap()) json = Json::Map();
  return json.Members();
}

void Load(engine::Save& save, engine::OrderedMap<std::string, Json>& into) {
  if (std::optional<engine::Save::Parts> parts = save.Load()) {
    for (auto& [kind, part] : *parts) into[kind] = std::move(part.data);
  }
}

// All places are made first, since the references into them must hold.
engine::OrderedMap<std::string, Json> UserPlaces() {
  const auto none = [] { return Json(Json::Map()); };
  return {{kUser, Json::Map{{"Datas", none()}, {"DataString", none()}, {"dataAsset", none()}}},
          {kChanges, none()}};
}

}  // namespace

AccountData& AccountData::Now() {
  static engine::Scoped<AccountData> data(engine::Scope::Account);
  return *data;
}

AccountData::AccountData(std::string account)
    : id(std::move(account)),
      user(UserPlaces()),
      inventory{{kItems, Json::Map()}},
      numbers(Part(user, kUser, "Datas")),
      texts(Part(user, kUser, "DataString")),
      assets(Part(user, kUser, "dataAsset")),
      items(inventory[kItems].Members()),
      userSave(id, {{kUser, 1}, {kChanges, 1}}),
      inventorySave(id, {{kItems, 1}}) {
  engine::OrderedMap<std::string, Json> kept;
  Load(userSave, kept);
  Load(inventorySave, kept);
  if (kept.Has(kUser)) {
    numbers = std::move(Part(kept, kUser, "Datas"));
    texts = std::move(Part(kept, kUser, "DataString"));
    assets = std::move(Part(kept, kUser, "dataAsset"));
  }
  if (kept.Has(kChanges)) changes.Load(kept[kChanges]);
  if (kept.Has(kItems)) items = std::move(kept[kItems].Members());
  engine::Timers::Get().Every(kKeepPause, {this, &AccountData::Keep}, engine::TimeKind::Real);
  engine::App().paused.Add(this, &AccountData::Keep);
}

void AccountData::Forget() {
  numbers.Clear(), texts.Clear(), assets.Clear(), items.Clear();
  changes.All().clear();
  changed = itemsChanged = true;
}

void AccountData::TakeOver(const Json::Map& otherNumbers, const Json::Map& otherTexts,
                           const LocalBehaviourCaching& others) {
  const bool isNew = numbers.Empty();
  if (isNew) {
    numbers = otherNumbers;
    texts = otherTexts;
  }
  for (const Change& change : others.All()) {
    if (!changes.Append(change) || isNew || change.waits || !change.d.IsMap()) continue;
    Json::Map& values = change.c == "v" ? texts : numbers;
    for (const auto& [key, value] : change.d.Members()) {
      const Json* now = values.Find(key);
      values[key] = change.c == "s" && now ? Json(now->Number() + value.Number()) : value;
    }
  }
  Changed();
}

void AccountData::Keep() {
  if (std::exchange(changed, false)) {
    user[kChanges] = changes.Save();
    userSave.Store(user);
  }
  if (std::exchange(itemsChanged, false)) inventorySave.Store(inventory);
}

}  // namespace game
