/*
 * Loads an account's two saves into memory and writes them back when they are marked as changed.
 * The constructor reads both, then a timer and the app's pause signal call Keep(). The public maps
 * are references into the JSON trees that are stored, so an edit through them needs no copying
 * back, but it reaches the disk only after Changed() or ItemsChanged(). Pending changes live
 * outside the tree and are put into it by Keep().
 */
#include "game/data/account/account_data.h"

#include "engine/file/load_checked.h"
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/value/log.h"

namespace game {
namespace {

constexpr char kUser[] = "userInfoData", kChanges[] = "LocalBehaviourCaching", kItems[] = "inventoryData";
constexpr char kHasOwner[] = "hasOwner";
constexpr float kKeepPause = 0.25f;  // seconds: a shower of coins is one write

Json::Map& Part(engine::OrderedMap<std::string, Json>& kept, const char* kind, const char* part) {
  return kept[kind][part].Members();
}

// Empty if it is missing. Throws JsonError if it is no map.
Json::Map MapIn(const Json& json, const char* key) {
  const Json* found = json.Find(key);
  return found ? found->Members() : Json::Map();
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

// The members' declared order matters: user and inventory must exist before the references bind
// into them.
AccountData::AccountData()
    : id(AccountInfomation::PlayedID()),
      savedAs(AccountInfomation::SaveID()),
      user(UserPlaces()),
      inventory{{kItems, Json::Map()}},
      numbers(Part(user, kUser, "Datas")),
      texts(Part(user, kUser, "DataString")),
      assets(Part(user, kUser, "dataAsset")),
      items(inventory[kItems].Members()),
      userSave(savedAs, {{kUser, 1}, {kChanges, 1}}),
      inventorySave(savedAs, {{kItems, 1}}) {
  engine::LoadChecked(userSave, [this](const auto& parts) { ReadUser(parts); });
  engine::LoadChecked(inventorySave,
                      [this](const auto& parts) { items = parts.Find(kItems)->data.Members(); });
  changesNoted = reportsNoted = stored = engine::Files::Get().Stored(userSave.FileOf(kChanges));
  const engine::Callback<> keep(this, [this] { Keep(); });
  engine::Timers::Get().Every(kKeepPause, keep, engine::TimeKind::Real);
  engine::App().paused.Add(this, [this](bool) { Keep(); });
}

void AccountData::ReadUser(const engine::Save::Parts& parts) {
  const engine::Save::Part *values = parts.Find(kUser), *unconfirmed = parts.Find(kChanges);
  const Json kept = values ? values->data : Json::Map();
  Json::Map readNumbers = MapIn(kept, "Datas"), readTexts = MapIn(kept, "DataString"),
            readAssets = MapIn(kept, "dataAsset");
  // The results are dropped: reading each value here makes one of the wrong type fail before
  // anything is taken over.
  for (const auto& [key, number] : readNumbers) number.Number();
  for (const auto& [key, text] : readTexts) text.Text();
  LocalBehaviourCaching readChanges;
  if (unconfirmed) readChanges.Load(unconfirmed->data);

  // Parsing is over at this point, so unreadable data has left the account's maps as they were.
  numbers = std::move(readNumbers);
  texts = std::move(readTexts);
  assets = std::move(readAssets);
  changes = std::move(readChanges);
}

bool AccountData::IsNobodys() const { return savedAs == engine::Device::Get().id && !assets.Has(kHasOwner); }

// It is on the disk before the server hears of anything: a killed game would take him for known.
void AccountData::BecomeFirstGuests() {
  assets[kHasOwner] = true;
  // Without this mark Keep() would start no write and return the outcome of an earlier one.
  Changed();
  changesNoted = reportsNoted = Keep();
}

bool AccountData::CanPay(const Change& owed) const {
  return std::ranges::all_of(owed.d.Members(), [this](const auto& entry) {
    // Amounts are not compared: a balance of 0 or more is enough, and a missing one fails. An
    // empty change passes.
    const Json* balance = numbers.Find(entry.key);
    return balance && balance->Number() >= 0;
  });
}

void AccountData::Forget() {
  numbers.Clear(), texts.Clear(), assets.Clear(), items.Clear();
  changes.All().clear(), changes.orders.clear(), changes.reports.clear();
  // Marks both saves, so the next Keep() overwrites them with the emptied maps.
  ItemsChanged();
}

engine::Outcome AccountData::Keep() {
  const engine::Files::Together both;
  // The flag is cleared before the write, so a later change marks the save again.
  if (std::exchange(itemsChanged, false)) {
    engine::LogInfo("Saving inventory local! " + std::to_string(items.Size()) + " items");
    inventorySave.Store(inventory);
  }
  if (std::exchange(changed, false)) {
    user[kChanges] = changes.Save();
    stored = userSave.Store(user);
  }
  // With nothing dirty this is the outcome of the last user write. ItemsChanged() sets both flags,
  // so an inventory write comes with a user write too.
  return stored;
}

bool AccountData::IsOnDisk(std::optional<engine::Outcome>& write) {
  // Later calls ask about the same write; only an empty optional starts one.
  if (!write) write = Keep();
  return write->Ended();
}

}  // namespace game
