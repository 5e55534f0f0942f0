/*
 * Holds the state of a match on this device and answers questions about it. Room pushes write the
 * clock, level and opponents into one config object, which lives with the account, while the
 * events that announce changes live with the app. Ship choices are kept both in memory and in the
 * stored account data, and TakeStoredLineup carries them from the second to the first.
 */
#include "game/state/pvp/match/pvp_config.h"

#include "engine/object/scoped.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/app/loading.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/state/pvp/match/match_events.h"
#include "game/state/ships/kt_formulas.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::pvp {
namespace {

constexpr int kMostOpponents = 3;

engine::Scoped<KtPvPConfig> theConfig(engine::Scope::Account);
engine::Scoped<MatchEvents> theMatchEvents(engine::Scope::App);

std::string LineupKey(int slotIndex) { return engine::Format("ASS{0}", slotIndex); }

// The limit holds only for new ids, so a known opponent can still be updated when the table is
// full.
template <class T>
bool HasPlaceFor(const engine::OrderedMap<std::string, T>& opponents, const std::string& userID) {
  return opponents.Find(userID) || opponents.Size() < kMostOpponents;
}

template <class T>
const T* FirstOpponent(const engine::OrderedMap<std::string, T>& opponents) {
  return opponents.Empty() ? nullptr : &opponents.begin()->value;
}

}  // namespace

KtPvPConfig* KtPvPConfig::Instance() { return &*theConfig; }
MatchEvents& MatchNews() { return *theMatchEvents; }

// kSecond / 1000 is the number of ticks in a millisecond.
int64_t DeviceMilliseconds() { return engine::Time().SinceBoot().ticks / (engine::TimeSpan::kSecond / 1000); }

// --- The level ---

const WaveConfig& KtPvPConfig::GetWaveConfig() const {
  // RangePvPIndex is -1 without any wave configuration. That becomes 0 here, and at() then throws
  // instead of reading out of bounds.
  return GetWaveConfigEditorTool(std::max(RangePvPIndex(), 0));
}
const WaveConfig& KtPvPConfig::GetWaveConfigEditorTool(int rankIndex) const {
  return pvpDataConfig.WaveConfigs.at(rankIndex);
}

// The count is 0 when no special level is loaded, so its caller never reaches through a null
// level.
bool KtPvPConfig::IsSpecialTurn(int turnIndex, size_t count) {
  if (turnIndex >= 0 && std::cmp_less(turnIndex, count)) return true;
  engine::LogWarning(engine::Format("Error issue! There is no special turn {0} of {1}", turnIndex, count));
  return false;
}

// --- This player ---

const PerSlot& KtPvPConfig::RefreshAndGetShipHPCurrent() {
  for (int slot = 0; slot < kLineupSize; ++slot)
    shipHPMaxs[slot] = static_cast<int>(KtFormulas::GetShipHPMax(pvpShipUsings[slot]));
  // Current health and maxima are equal from here on, so returning the maxima gives the current
  // health too.
  shipHPCurrents = shipHPMaxs;
  return shipHPMaxs;
}

// Ships fly in slot order: those before the flying slot count as lost, and those after it as
// whole. With maxima 100, 200, 300 and slot 1 at 40, the result is 0, 40, 300.
PerSlot KtPvPConfig::GetHpCurrents() const {
  OwnShip own{.slot = shipCurrentIndex, .health = ShipHPCurrent()};
  MatchNews().battle(own);
  PerSlot health = shipHPMaxs;
  for (int slot = 0; slot < kLineupSize && slot <= own.slot; ++slot)
    health[slot] = slot < own.slot ? 0 : own.health;
  return health;
}

int KtPvPConfig::GetShipInSlot(int slotIndex) const {
  const int stored = DataManager::GetDataInt(LineupKey(slotIndex), -1);
  // A stored ship that does not exist or is not unlocked counts as none.
  return ShipIndex(stored).Exists() && ShipDataManager::GetShipUnlock(ShipIndex(stored)) ? stored : -1;
}

bool KtPvPConfig::HasLineup() const {
  // The slots are written out, so this list has to change along with kLineupSize.
  return std::ranges::all_of(std::array{0, 1, 2}, [this](int slot) { return GetShipInSlot(slot) != -1; });
}

void KtPvPConfig::SetShipInSlot(int slotIndex, int shipIndex) {
  if (shipIndex < 0) return;
  // The lineup holds ship numbers, the storage ship indexes. A slot out of range throws here,
  // before anything is stored.
  pvpShipUsings.at(slotIndex) = ShipIndex(shipIndex).Number();
  DataManager::SendSetDataAsync(LineupKey(slotIndex), shipIndex);
}

// Slots without a usable stored ship keep the one they have.
void KtPvPConfig::TakeStoredLineup() {
  for (int slot = 0; slot < kLineupSize; ++slot) {
    if (const int ship = GetShipInSlot(slot); ship != -1) pvpShipUsings[slot] = ShipIndex(ship).Number();
  }
}

// --- The room ---

void KtPvPConfig::JumpToFindingPlayer(const std::string& roomId) {
  // Flag and room are set before the event or the scene load, so the lobby finds them either way.
  instanceShowFinding = true;
  roomID = roomId;
  if (KtSceneSystem::IsScene(SceneName::PvP_Room)) return invited.Raise();
  WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
}

void KtPvPConfig::ResetJumpFindingPlayer() {
  instanceShowFinding = false;
  ResetRoomId();
}

// Every call costs energy, so it belongs once in a match; hiding the screen gives nothing back.
void KtPvPConfig::ShowPvPDetail() {
  MatchNews().versusWanted.Raise(true);
  CurrencyDataSystem::ChangeEnergy(-kEnergyOfMatch);
}
void KtPvPConfig::HidePvpDetail() { MatchNews().versusWanted.Raise(false); }

KtPvPConfig::TimeRemain KtPvPConfig::GetTimeRemainString() const {
  // The offset moves the end to device time. With 303,000 milliseconds left, the result is "05:03"
  // and 303 seconds.
  const int64_t remaining = std::max<int64_t>(0, endTimePvP + offsetTimePvP - DeviceMilliseconds());
  const int seconds = static_cast<int>(remaining / 1000);
  return {engine::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60), seconds};
}

// --- The opponents ---

void KtPvPConfig::AddOtherUserPvPData(const std::string& userID,
                                      const std::optional<OtherUserPvPRuntimeData>& data) {
  // Data without a lineup arrives as none and leaves a known opponent's entry as it was.
  if (data && HasPlaceFor(otherUserDataRuntimeDict, userID)) otherUserDataRuntimeDict[userID] = *data;
}

void KtPvPConfig::AddOtherUserBaseInfoData(const std::string& userID, const UserInfoData& data) {
  if (!data.n || !HasPlaceFor(otherUserBaseInfoDataDict, userID)) return;
  otherUserBaseInfoDataDict[userID] = data;
  // Raised after storing, so listeners can read the new entry.
  loadEnemyDataComplete.Raise();
}

const Lineup* KtPvPConfig::GetFirstListShipOtherUser() const {
  const OtherUserPvPRuntimeData* first = GetFirstOtherUserData();
  return first ? &first->shipUsings : nullptr;
}
const OtherUserPvPRuntimeData* KtPvPConfig::GetFirstOtherUserData() const {
  return FirstOpponent(otherUserDataRuntimeDict);
}
const UserInfoData* KtPvPConfig::GetOtherUserData() const { return FirstOpponent(otherUserBaseInfoDataDict); }

}  // namespace game::pvp
