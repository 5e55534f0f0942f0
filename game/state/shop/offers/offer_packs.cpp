/*
 * Decides which packs are on offer, and until when. InappPackList joins a fixed configuration,
 * rebuilt at each start, with a record per pack that is stored in the account, and
 * InappPackReqManager applies the rules to it. StartFromAccountData fills the list and IEInit runs
 * the checks; passed levels, purchases and unlocked ships come in later as events. StoneFlashSale
 * stands apart and keeps two values of its own per pack.
 */
#include "game/state/shop/offers/offer_packs.h"

#include "engine/value/log.h"
#include "game/data/account/account_helpers.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/net/login/login.h"
#include "game/net/session/replies.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop {

DESCRIBE(OfferChoice, pack);

namespace {

using Record = InAppPackDynamicData;
namespace Levels = progress::LevelDataRuntime;

// The order sets the ship: ShipSoldBy adds the position to kFirstPackShip, so starterpack1 gives 3
// and frozenpack 6. Moving a pack would make it sell another ship.
constexpr ShopID kShipPacks[] = {ShopID::starterpack1, ShopID::starterpack2, ShopID::starterpack3,
                                 ShopID::frozenpack};
constexpr int kFirstPackShip = 3, kFrozenFromLevel = 30;
constexpr int kFrozenOffer = 72 * 3600;  // seconds

DateTime OfferClock() { return TimeFromToGoogle::Instance()->TimeGoogle(); }
DateTime InTenYears() { return OfferClock().AddMonths(120); }
// For an offer that comes only once. Offline nobody sees it, and it may have begun on another device.
bool MayOffersBegin() { return Login::Get().IsOnline() && TimeFromToGoogle::Instance()->HasNetworkTime(); }
// One pack stands for all, because NewDynamicData writes the records of all configured packs
// together.
bool HasPackRecords() { return !DataManager::GetDataString(engine::NameOf(ShopID::starterpack1)).empty(); }
bool OwnsShipOf(ShopID pack) {
  const std::optional<ShipIndex> ship = ShipSoldBy(pack);
  return ship && ShipDataManager::GetShipUnlock(*ship);
}

// iBA starts true only for stone packs, and for newbiepack on an account that already has records.
// iSHD false leaves a pack for GetPackShowHome to announce: on a new account starterpack2, which
// needs one world, starts that way, while starterpack1, which needs none, counts as shown.
// frozenpack starts with everything off until its own check.
Record DefaultRecord(const InAppPackConfig& config, bool isNewAccount) {
  if (config.shopID == ShopID::frozenpack) return {};
  if (config.shopID == ShopID::newbiepack && !isNewAccount) return {.iA = true, .iBA = true};
  const auto [kind, value] = config.inappActiveCondition;
  const bool isLaterStarter = kind == EInappPackReq::passworld && value > 0;
  return {.iA = true, .iBA = kind == EInappPackReq::stone, .iSHD = !(isNewAccount && isLaterStarter)};
}

// As it is stored.
struct StoredPack {
  bool iA = false, iBA = false;
  int tBT = 0;
  bool iSHD = false;
  std::string timeOut;
  FIELDS(iA, iBA, tBT, iSHD, timeOut);
};

std::string PackRecordText(const Record& record) {
  const StoredPack stored{record.iA, record.iBA, record.tBT, record.iSHD, record.timeOut.Text()};
  return protocol::Write(stored).Write();
}

std::optional<Record> ReadPackRecord(ShopID pack) {
  try {
    const auto stored =
        protocol::Read<StoredPack>(Json::Parse(DataManager::GetDataString(engine::NameOf(pack))));
    // A time that can't be parsed falls back to the default one, and the other values are kept.
    return Record{stored.iA, stored.iBA, stored.tBT, stored.iSHD,
                  DateTime::Parse(stored.timeOut).value_or(DateTime{})};
  } catch (const engine::JsonError&) {
    return std::nullopt;
  }
}

const AfterLogin offersRead(LoginRead::Others,
                            [] { InappPackReqManager::Instance()->StartFromAccountData(); });

}  // namespace

int ZarnIndexOf(ShopID pack) {
  const auto found = std::ranges::find(kZarnPacks, pack, &ZarnPack::shopID);
  return found == std::end(kZarnPacks) ? -1 : static_cast<int>(found - kZarnPacks);
}

std::optional<ShipIndex> ShipSoldBy(ShopID pack) {
  const auto found = std::ranges::find(kShipPacks, pack);
  if (found == std::end(kShipPacks)) return std::nullopt;
  return ShipIndex(kFirstPackShip + static_cast<int>(found - kShipPacks));
}

// --- The list ---

void InappPackList::CreateData() {
  // The configuration comes first, since both ways of filling the records loop over it.
  NewHardConfig();
  HasPackRecords() ? LoadDynamicData() : NewDynamicData();
}

void InappPackList::NewHardConfig() {
  using enum EInappPackReq;
  inAppPackConfigs.clear();
  const auto add = [this](ShopID pack, InappActiveCondition condition, bool isAdvertised) {
    // A stone pack may be bought again and again, so its limit is set far out of reach; the others
    // have a limit of one.
    const bool isStone = condition.eInappPackReq == stone;
    inAppPackConfigs.push_back({.shopID = pack,
                                .inappActiveCondition = condition,
                                .timeActive = OfferClock(),
                                .timeOut = isStone ? OfferClock() : InTenYears(),
                                .timeBuyLimit = isStone ? 100000 : 1,
                                .isPassShowHomeCondition = isAdvertised});
  };
  // The order of these calls is the order in which GetPackShowHome looks for a pack to announce. A
  // pack added with false is skipped there until onActiveZarnPack raises its flag.
  for (const ShopID pack : {ShopID::newbiepack, ShopID::starterpack1}) add(pack, {passworld, 0}, true);
  for (const ShopID pack : {ShopID::starterpack2, ShopID::starterpack3}) add(pack, {passworld, 1}, false);
  for (const ZarnPack& pack : kZarnPacks) add(pack.shopID, {passboss, pack.level}, true);
  add(ShopID::frozenpack, {passCampaignLevel, 1}, false);
  for (const ShopID pack : {ShopID::stonepack1, ShopID::stonepack2, ShopID::stonepack3})
    add(pack, {stone, 0}, false);
}

void InappPackList::NewDynamicData() {
  for (const InAppPackConfig& config : inAppPackConfigs)
    dictInappPackDynamicData[config.shopID] = DefaultRecord(config, true);
  SaveAllDynamicDataPack();
}

void InappPackList::LoadDynamicData() {
  // A pack whose record is absent or unreadable gets the default for an older account, which is
  // not saved until something changes it.
  for (const InAppPackConfig& config : inAppPackConfigs)
    dictInappPackDynamicData[config.shopID] =
        ReadPackRecord(config.shopID).value_or(DefaultRecord(config, false));
}

InAppPackConfig* InappPackList::GetPackConfig(ShopID pack) {
  const auto found = std::ranges::find(inAppPackConfigs, pack, &InAppPackConfig::shopID);
  return found == inAppPackConfigs.end() ? nullptr : &*found;
}

Record InappPackList::RecordOf(ShopID pack) const {
  const auto found = dictInappPackDynamicData.find(pack);
  return found == dictInappPackDynamicData.end() ? Record{} : found->second;
}

// Changes and saves in one step. A pack without a record is passed over, so events that come
// before the data is loaded do nothing.
void InappPackList::Change(ShopID pack, const std::function<void(Record&)>& change) {
  const auto found = dictInappPackDynamicData.find(pack);
  if (found == dictInappPackDynamicData.end()) return;
  change(found->second);
  SaveOneDynamicDataPack(pack);
}

void InappPackList::SaveOneDynamicDataPack(ShopID pack) const {
  if (!dictInappPackDynamicData.contains(pack)) return;
  const std::string text = PackRecordText(RecordOf(pack));
  engine::LogInfo("save data: " + engine::NameOf(pack) + " " + text);
  DataManager::SendSetDataStringAsync(engine::NameOf(pack), text);
}

void InappPackList::SaveAllDynamicDataPack() const {
  for (const auto& [pack, record] : dictInappPackDynamicData)
    DataManager::SendSetDataStringAsync(engine::NameOf(pack), PackRecordText(record));
}

void InappPackList::BuyPack(ShopID pack) {
  Change(pack, [&](Record& record) {
    record.SetTotalBuy();
    // The config can be dereferenced because records are made only for configured packs.
    if (record.tBT >= GetPackConfig(pack)->timeBuyLimit) record.onDeactive();
  });
}

void InappPackList::onExpiredPack(ShopID pack) { Change(pack, &Record::onDeactive); }

void InappPackList::ShowHomeDone(ShopID pack) {
  Change(pack, [](Record& record) { record.iSHD = true; });
}

void InappPackList::onActiveStarterPack(ShopID pack) {
  // Marked as shown first, so GetPackShowHome doesn't announce it; the call below saves this too.
  // The contains test keeps [] from creating a record.
  if (dictInappPackDynamicData.contains(pack)) dictInappPackDynamicData[pack].iSHD = true;
  onActiveZarnPack(pack);
}

void InappPackList::onActiveZarnPack(ShopID pack) {
  Change(pack, [&](Record& record) {
    InAppPackConfig& config = *GetPackConfig(pack);
    // The flag lives only in the configuration, which each start rebuilds, so the checks have to
    // activate the pack again after a load.
    config.isPassShowHomeCondition = record.iA = record.iBA = true;
    config.timeOut = record.timeOut = InTenYears();
  });
}

void InappPackList::onActiveFrozenPack(ShopID pack) {
  Change(pack, [](Record& record) {
    record.iA = record.iBA = true;
    record.timeOut = OfferClock() + TimeSpan::Seconds(kFrozenOffer);
    engine::LogInfo("onActiveFrozenPack until " + record.timeOut.Text("HH:mm"));
  });
}

// --- The rules ---

void InappPackReqManager::Created() {
  TSingleton::Created();
  ShipDataManager::OnUnlockShip().Add(this, &InappPackReqManager::OwnShip);
  InAppManager::Events().recordPack.Add(this, [this](ShopID pack) { inappPackData.BuyPack(pack); });
  Levels::eventPassLevelFirstTime().Add(this, [this](int level) {
    // A level can be passed before the records are filled. The checks are skipped then, as IEInit
    // makes them later.
    if (inappPackData.dictInappPackDynamicData.empty()) return;
    CheckInappStarterPack(level);
    CheckInappZarnPack();
    CheckInappFrozenPack();
  });
}

void InappPackReqManager::Init() {
  // Without records the account may be new, or just not read yet. Starting now would write default
  // records, so this case is left to offersRead.
  if (HasPackRecords()) StartFromAccountData();
}

void InappPackReqManager::StartFromAccountData() {
  inappPackData = {};
  inappPackData.CreateData();
  // Init and offersRead can both get here; stopping the first routine keeps the checks from
  // running twice.
  starting.Stop();
  starting = Run(IEInit());
}

engine::Routine InappPackReqManager::IEInit() {
  co_await engine::NextTick();
  // -1 means that no level was just passed, and gets past the level test.
  CheckInappStarterPack(-1);
  CheckInappZarnPack();
  CheckDailyPack();
  CheckInappFrozenPack();
  isAvail = true;
  engine::LogInfo("==Init game::shop::InappPackReqManager Done==");
  // Without network time the frozen check above may have stopped early, so it is made again once
  // the clock is there. isAvail is already set, so the other packs don't wait for it.
  if (MayOffersBegin()) co_return;
  co_await engine::Until(&MayOffersBegin);  // on a slow line the time comes later than the account's data
  CheckInappFrozenPack();
}

void InappPackReqManager::CheckInappStarterPack(int level) {
  // Starter packs ask for one world at most, so of all levels only the one numbered kLevelsInWorld
  // is worth a check.
  if (level != Levels::kLevelsInWorld && level != -1) return;
  for (const InAppPackConfig& config : inappPackData.inAppPackConfigs) {
    const auto [kind, worlds] = config.inappActiveCondition;
    if (kind != EInappPackReq::passworld || worlds > Levels::GetPassedWorld()) continue;
    OwnsShipOf(config.shopID) ? inappPackData.onExpiredPack(config.shopID)
                              : inappPackData.onActiveStarterPack(config.shopID);
  }
}

void InappPackReqManager::CheckInappZarnPack() {
  for (const auto [pack, level] : kZarnPacks) {
    // A record with iA false stays off, whatever level has been reached.
    if (inappPackData.RecordOf(pack).iA && Levels::MaxLevelNormal() >= level)
      inappPackData.onActiveZarnPack(pack);
  }
}

void InappPackReqManager::CheckInappFrozenPack() {
  if (Levels::GetLevelPassNormal() < kFrozenFromLevel) return;
  // The ship is checked before the clock, so an owned ship ends the offer even offline. The first
  // check with network time sets the mark and notes the start; later ones go on only while the
  // countdown of 72 hours from that start still runs.
  if (OwnsShipOf(ShopID::frozenpack)) return inappPackData.onExpiredPack(ShopID::frozenpack);
  if (!MayOffersBegin()) return;
  if (DataManager::GetDataInt(Const::keyFrozenShowFirstTime) == 0) {
    DataManager::SendSetDataAsync(Const::keyFrozenShowFirstTime, 1);
    TimeExtension::NoteTime(Const::keyFrozenShowStartTime);
  } else if (TimeExtension::GetCdInSeconds(Const::keyFrozenShowStartTime, kFrozenOffer) < 1) {
    return;
  }
  inappPackData.onActiveFrozenPack(ShopID::frozenpack);
}

void InappPackReqManager::CheckDailyPack() {
  for (auto& [pack, record] : inappPackData.dictInappPackDynamicData) {
    if (inappPackData.GetPackConfig(pack)->inappActiveCondition.eInappPackReq == EInappPackReq::loginday)
      record.onDeactive();
  }
}

void InappPackReqManager::OwnShip(ShipIndex ship) {
  for (const ShopID pack : kShipPacks) {
    if (ShipSoldBy(pack) == ship) inappPackData.onExpiredPack(pack);
  }
}

InappPackReqManager::Statuses InappPackReqManager::StatusesOf(EInappPackReq kind) const {
  Statuses all;
  for (const InAppPackConfig& config : inappPackData.inAppPackConfigs) {
    const Record record = inappPackData.RecordOf(config.shopID);
    if (config.inappActiveCondition.eInappPackReq == kind) all.push_back({record.iA, record.iBA});
  }
  return all;
}

InappPackReqManager::Statuses InappPackReqManager::GetDailySaleIndexActive() const {
  // Available packs fill the places from the front: two of them give two places with true, true
  // and then two default ones. More than four are cut.
  Statuses places(
      std::ranges::count(StatusesOf(EInappPackReq::loginday), true, &ButtonPackStatus::isBuyAvail),
      {true, true});
  places.resize(4);
  return places;
}

ShopID InappPackReqManager::GetPackShowHome() {
  for (const InAppPackConfig& config : inappPackData.inAppPackConfigs) {
    const auto record = inappPackData.dictInappPackDynamicData.find(config.shopID);
    if (!config.isPassShowHomeCondition || record == inappPackData.dictInappPackDynamicData.end() ||
        record->second.iSHD)
      continue;
    // The pack is marked and saved before it is returned, so the next call moves on to another one
    // and finally gives None.
    inappPackData.ShowHomeDone(config.shopID);
    return config.shopID;
  }
  return ShopID::None;
}

int InappPackReqManager::FrozenPackLeft() const {
  const DateTime end = inappPackData.RecordOf(ShopID::frozenpack).timeOut;
  return TimeFromToGoogle::Instance()->PauseLeftUntil(end, kFrozenOffer);
}

bool InappPackReqManager::isFrozenPackBuyAvail() const {
  return Levels::GetLevelPassNormal() >= kFrozenFromLevel && !OwnsShipOf(ShopID::frozenpack) &&
         FrozenPackLeft() > 0;
}

DESCRIBE(InappPackReqManager);

// --- Flash sales ---

namespace {
std::string FlashMarkKey(ShopID pack) { return "ActiveFlash" + engine::NameOf(pack); }
std::string FlashStartKey(ShopID pack) { return "Flash" + engine::NameOf(pack); }
}  // namespace

void StoneFlashSale::StartIfDue(ShopID pack) {
  if (!MayOffersBegin() || DataManager::GetDataInt(FlashMarkKey(pack)) == 1) return;
  // The start is noted before the mark, since SecondsLeft counts from it as soon as the mark is 1.
  TimeExtension::NoteTime(FlashStartKey(pack));
  DataManager::SendSetDataAsync(FlashMarkKey(pack), 1);
}

int StoneFlashSale::SecondsLeft(ShopID pack) {
  const bool hasBegun = DataManager::GetDataInt(FlashMarkKey(pack)) == 1;
  // Without the mark no start has been noted, so nothing is left. With it the sale lasts an hour:
  // 600 seconds after the start, 3000 remain.
  return hasBegun ? TimeExtension::GetCdInSeconds(FlashStartKey(pack), 3600) : 0;
}

}  // namespace game::shop
