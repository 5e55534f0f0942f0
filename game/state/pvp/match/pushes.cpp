// What the room says, and what that means for the match.
#include "engine/time/timers.h"
#include "engine/value/log.h"
#include "game/app/loading.h"
#include "game/core/game_event_manager.h"
#include "game/data/account/account_information.h"
#include "game/net/session/replies.h"
#include "game/state/pvp/match/other_users.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::pvp {
namespace {

using engine::LogInfo;
using protocol::RoomData;
using protocol::UserShipData;
using PvPWSExtension::State;

// Both count from the moment the push is handled, on this device's clock.
constexpr int64_t kMatchMilliseconds = 303'000, kPenaltyMilliseconds = 45'000;
// No honest opponent comes near these: cards drop every third wave.
constexpr size_t kLongestCardText = 256, kMostCardsAtOnce = 8;
constexpr double kCardWindow = 10;  // real seconds

KtPvPConfig& MatchConfig() { return *KtPvPConfig::Instance(); }
bool IsOwnEntry(const UserShipData& user) { return user.k == AccountInfomation::CurrentID(); }

// --- Room data ---

// A level that does not fit the configuration would stall the battle, so this side then draws its own.
void TakeLevel(const RoomData& room) {
  KtPvPConfig& config = MatchConfig();
  const PvPData& data = config.pvpDataConfig;
  // A level that passes ReadLevel replaces the one held. Otherwise the held one stays, and a new
  // one is drawn only if there is none.
  if (auto sent = data.ReadLevel(room.wD.value_or(""))) {
    config.pvpLevelRuntimeDatas = std::move(sent);
  } else if (!config.pvpLevelRuntimeDatas) {
    engine::LogWarning("The room has no level that can be played");
    // The drawn text goes through ReadLevel too, so it meets the same check as a sent one. If the
    // draw fails, there is still no level.
    config.pvpLevelRuntimeDatas = data.ReadLevel(data.GenerateLevelData(config.RangePvPIndex()).value_or(""));
  }
}

// Either table may refuse an entry: the first without a lineup, the second without a name, and
// both when they are full. So a player can be in one and not in the other.
void StoreOpponents(const RoomData& room) {
  for (const UserShipData& user : room.us) {
    if (IsOwnEntry(user)) continue;
    MatchConfig().AddOtherUserPvPData(user.k, ConvertToRuntimeData(user));
    MatchConfig().AddOtherUserBaseInfoData(user.k, ConvertToBaseInfo(user));
  }
}

// Takes over the match as the room describes it: clock and opponents first, then this player's own
// entry. If that entry is missing or has no lineup, it stops there and the reconnect callback
// stays stored.
void ApplyMatchData(const RoomData& room) {
  KtPvPConfig& config = MatchConfig();
  State().isReadyPlayPvP = true;
  config.currentTimePvP = room.ti;
  // Adding this offset to a room time gives device time. With the device at 50,000 and the room at
  // 20,000 it is 30,000, so an end at 300,000 falls at 330,000 here, 280 seconds away.
  config.offsetTimePvP = DeviceMilliseconds() - room.ti;
  config.endTimePvP = room.sE;
  StoreOpponents(room);
  const auto entry = std::ranges::find_if(room.us, IsOwnEntry);
  const auto own = entry == room.us.end() ? std::nullopt : ConvertToRuntimeData(*entry);
  if (!own) return;
  config.waveStartIndex = own->wave;
  config.shipCurrentIndex = own->shipUsingIndex;
  config.powerStart = own->power;
  config.pvpShipUsings = own->shipUsings;
  config.pvpShipSkinUsings = own->shipSkins;
  config.shipHPCurrents = own->shipHPCurrents;
  config.shipHPMaxs = own->shipMaxHPs;
  // The stored callback is emptied before it runs, so it runs once, and a new one that it stores
  // meanwhile is kept.
  std::exchange(State().onReconnectSuccessEvent, {})();
}

// Brings the opponents up to date in a match that already runs here. The clock and this player's
// own values are left alone.
void RefreshOpponents(const RoomData& room) {
  auto& opponents = MatchConfig().otherUserDataRuntimeDict;
  for (const UserShipData& user : room.us) {
    if (IsOwnEntry(user)) continue;
    if (!opponents.Find(user.k)) {
      // ConvertToRuntimeData gives nothing without a lineup, so an unknown opponent gets ships 1
      // to 3 and its present health as maxima. Health 500, 0, 300 makes maxima 500, 1, 300.
      const UserShipData bare{.k = user.k, .sp = PerSlot{1, 2, 3}, .hpM = user.hp};
      MatchConfig().AddOtherUserPvPData(user.k, ConvertToRuntimeData(bare));
    }
    // Looked up again because a full table takes no new entry.
    if (OtherUserPvPRuntimeData* known = opponents.Find(user.k)) {
      SetHealth(*known, user.sU, user.hp);
      known->power = PowerInRange(user.po);
      known->wave = user.w;
    }
  }
  MatchNews().stateRead.Raise();
}

// Puts the clock wholly on device time: the end needs no conversion, so the offset is 0.
void SetLocalClock(int64_t end) {
  MatchConfig().currentTimePvP = DeviceMilliseconds();
  MatchConfig().offsetTimePvP = 0;
  MatchConfig().endTimePvP = end;
}

void StartPvPGameplayResponseHandle() {
  LogInfo("===============START PVP1================= room " + ForLog(MatchConfig().roomID));
  for (const auto& [user, opponent] : MatchConfig().otherUserDataRuntimeDict)
    LogInfo("===============START PVP2================= against " + ForLog(user));
  State().isReadyPlayPvP = true;
  State().stepCurrent = PvP5StateEnum::OnGoing;
  // Replaces the room's clock, which ApplyMatchData may have set just before; the two must run in
  // that order.
  SetLocalClock(DeviceMilliseconds() + kMatchMilliseconds);
  MatchConfig().HidePvpDetail();
  MatchNews().started.Raise();
}

// Brings this side to the state that the room reports. The step held before matters as much as the
// new one, and the comparison below relies on the order of the PvP5StateEnum values.
void RoomDetailResponseHandle(const RoomData& room) {
  using enum PvP5StateEnum;
  KtPvPConfig& config = MatchConfig();
  MatchState& state = State();
  config.usingPvPPing = true;
  LogInfo("====================" + ForLog(room.r) + "================ is in state " +
          std::to_string(static_cast<int>(room.st)));
  TakeLevel(room);
  state.joining.End();
  if (room.st <= WaitingReady) {
    state.isPrivateMode = room.pvt;
    config.roomID = room.r;
    config.updateIDRoom.Raise();
    StoreOpponents(room);
  }
  // In the lobby with no step yet, only findingBegan is raised; the step stays None whatever state
  // the room is in.
  if (state.stepCurrent == None && KtSceneSystem::IsScene(SceneName::PvP_Room))
    return MatchNews().findingBegan.Raise();

  if (room.st == WaitingReady) {
    state.stepCurrent = WaitingReady;
    LogInfo("=========================2================ players are in the room");
  } else if (room.st == EndPvP) {
    state.stepCurrent = EndPvP;
    // While the loading display is held, the room is left. Otherwise the data is used only if a
    // reconnect waits for it.
    if (WaitScene::Exists() && WaitScene::Instance()->IsHoldingShowLoading)
      PvPWSExtension::ForceLeftRoom("ST 4");
    else if (state.onReconnectSuccessEvent)
      ApplyMatchData(room);  // the battle shows the result
  } else if (room.st == OnGoing) {
    // The old step decides: None takes over the match data, WaitingReady does so and then starts
    // the play, and OnGoing only refreshes the opponents. After another step, such as the
    // countdown, nothing more happens here.
    const PvP5StateEnum before = std::exchange(state.stepCurrent, OnGoing);
    if (before == None || before == WaitingReady) ApplyMatchData(room);
    if (before == WaitingReady) StartPvPGameplayResponseHandle();
    if (before == OnGoing) RefreshOpponents(room);
  }
}

void OtherUserJoinRoomResponseHandle(const RoomData& room) {
  TakeLevel(room);
  StoreOpponents(room);
}

// Takes only the battle values; the base info comes with room data.
void ReadyOtherUserResponseHandle(const UserShipData& user) {
  if (!IsOwnEntry(user)) MatchConfig().AddOtherUserPvPData(user.k, ConvertToRuntimeData(user));
}

// --- Phases ---

void BeginCountdown() {
  State().timeEnterPvP = engine::Time().time;
  MatchConfig().usingPvPPing = true;
  // isReadyPlayPvP is set once the start has been handled, and the step must not fall back from
  // OnGoing to the countdown then.
  if (!State().isReadyPlayPvP) State().stepCurrent = PvP5StateEnum::WaitingCountdown;  // the lobby was slow
  MatchNews().countdownBegan.Raise();
}

// The countdown waits until the lobby is the current scene and something listens to
// countdownBegan, as an event raised earlier would be missed. It also stops waiting when
// usingPvPPing goes off, hence the second check before BeginCountdown.
engine::Routine CountDownFromLobby() {
  WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
  const auto isInRoom = [] { return MatchConfig().usingPvPPing; };
  co_await engine::Until([&] {
    return !isInRoom() ||
           (KtSceneSystem::IsScene(SceneName::PvP_Room) && MatchNews().countdownBegan.Count() > 0);
  });
  if (isInRoom()) BeginCountdown();
}

void BeginReplay() {
  PvPWSExtension::ClearPvPDataState();
  State().stepCurrent = PvP5StateEnum::WatingReplay;
  // Fills up the health of the present lineup, so the new match does not begin with what the last
  // one left.
  MatchConfig().RefreshAndGetShipHPCurrent();
  // The routine goes on across the scene change that it makes itself.
  engine::Routines::Get().Start(CountDownFromLobby(), &State(), engine::Lasts::Program);
}

// A countdown after an ended game is a replay and goes by way of the lobby; any other begins at
// once. The phases from WaitingReady to EndPvP are just noted, and an offered replay changes no
// step yet.
void CommandChangeStateHandle(PvP5StateEnum phase) {
  using enum PvP5StateEnum;
  MatchState& state = State();
  if (phase == WaitingCountdown) {
    // Room data that was on its way may have taken a replay's phase back to EndPvP.
    state.stepCurrent == WatingReplay || state.isEndedGame ? BeginReplay() : BeginCountdown();
  } else if (phase >= WaitingReady && phase <= EndPvP) {
    state.stepCurrent = phase;
  } else if (phase == WatingReplay) {
    MatchNews().replayOffered.Raise();
  }
}

// Cuts the time left to 45 seconds but never lengthens it: 100 seconds become 45, while 20 stay
// 20. The old end and offset are read before SetLocalClock overwrites them.
void UserStartPenaltyResponseHandle() {
  if (!MatchNews().battle) return;
  const KtPvPConfig& config = MatchConfig();
  SetLocalClock(
      std::min(config.endTimePvP + config.offsetTimePvP, DeviceMilliseconds() + kPenaltyMilliseconds));
  MatchNews().penalty.Raise();
}

void ResultPvPResponseHandle(bool won) {
  // Only the first result counts. The flag also shuts out later cards and makes the next countdown
  // a replay.
  if (std::exchange(State().isEndedGame, true)) return;
  State().hasWon = won;
  PvPWSExtension::RaiseResult();
}

// --- The opponent, live ---

OtherUserPvPRuntimeData* OpponentInBattle(const std::string& id) {
  // An unknown id gives null as well, so live pushes about such a player are dropped.
  return MatchNews().battle ? MatchConfig().otherUserDataRuntimeDict.Find(id) : nullptr;
}

// The change is applied before the event is raised, so listeners find the new values in the table.
// Unlike RefreshOpponents, this never adds an opponent.
template <class Record, class Apply>
void ChangeOpponent(const Json& data, OpponentChange change, Apply apply) {
  const Record record = protocol::Read<Record>(data);
  OtherUserPvPRuntimeData* opponent = OpponentInBattle(record.k);
  if (!opponent) return;
  apply(*opponent, record);
  MatchNews().opponentChanged.Raise(record.k, change);
}

// Nothing is stored; the seconds travel only with the event.
void UserUsingSuperResponseHandle(const protocol::UsingSuperData& said) {
  if (OpponentInBattle(said.k)) MatchNews().opponentSuper.Raise(said.k, SuperSecondsInRange(said.du));
}

void UserAttackedResponseHandle(const std::string& card) {
  LogInfo("========================RECEIVED ATTACK " + ForLog(card));
  if (!MatchNews().battle || State().isEndedGame) return;
  const double now = engine::Time().realTime;
  std::vector<double>& times = State().cardTimes;
  // Cards older than the window are forgotten first, so the list holds just those taken in the
  // last 10 seconds.
  std::erase_if(times, [now](double then) { return now - then > kCardWindow; });
  // A refused card is not noted and so does not prolong the limit. After eight cards at seconds 0
  // to 7, one at 9 is dropped; one at 10.5 is taken, as the card of second 0 has gone.
  if (card.size() > kLongestCardText || times.size() >= kMostCardsAtOnce) return;
  times.push_back(now);
  LogInfo("Start handle card attack data: " + ForLog(card));
  MatchNews().attacked.Raise(card);
}

// --- The line ---

void HandlePing(bool wasDisconnected) {
  if (!wasDisconnected) return;
  LogInfo("===============DISCONNECT: START RECONNECT==========");
  PvPWSExtension::ReconnectPvP();
}

void HandleErrorLogic(protocol::PvPStatus status) {
  LogInfo("======================" + std::string(engine::NameOf(status)) + "===========================");
  if (status == protocol::PvPStatus::NOT_IN_WAITING_TIME) PvPWSExtension::TellJoinRefused();
  if (status == protocol::PvPStatus::NOT_IN_WAITING_REPLAY_TIME) MatchNews().opponentLeft.Raise();
}

// A push that cannot be read is logged and dropped. Each record is read before its handler runs,
// so a bad one leaves the match half changed in no case.
const OnPush<protocol::PvPPush> roomPushes([](const Json& data) {
  try {
    PvPWSExtension::OnHandleResponsePvP(data);
  } catch (const engine::JsonError& why) {
    LogUnreadable(protocol::PvPPush::kCode, why);
  }
});

}  // namespace

// Reads hasWon, which must be set before the call. A win triggers two events, the second one later
// by timer; a loss triggers one.
void PvPWSExtension::RaiseResult() {
  const bool won = State().hasWon;
  MatchNews().ended.Raise(won);
  GameEventManager::TriggerEvent(won ? "LevelWin" : "SEGUL");
  if (won) engine::Timers::Get().After(1, {&State(), [] { GameEventManager::TriggerEvent("SEGUW"); }});
}

void PvPWSExtension::OnHandleResponsePvP(const Json& data) {
  using namespace protocol;
  // Noted before the check for leaving, so pushes that are then ignored still count as a response.
  State().lastTimeResPvP = engine::Time().realTime;
  if (State().isLeaving) return;
  switch (Read<PvPPushHead>(data).c) {
    case PvPCode::Ping:
      return HandlePing(Read<PvPPingResData>(data).dc);
    case PvPCode::Error:
      // Clamped before the cast: numbers above INVALID become INVALID, and negative ones become 0.
      return HandleErrorLogic(static_cast<PvPStatus>(
          std::clamp(Read<PvPStatusData>(data).s, 0, static_cast<int>(PvPStatus::INVALID))));
    case PvPCode::Room:
      return RoomDetailResponseHandle(Read<RoomData>(data));
    case PvPCode::UserJoined:
      return OtherUserJoinRoomResponseHandle(Read<RoomData>(data));
    case PvPCode::UserReady:
      return ReadyOtherUserResponseHandle(Read<UserShipData>(data));
    case PvPCode::Phase:
      return CommandChangeStateHandle(Read<PvPTimeData>(data).st);
    case PvPCode::Start:
      return StartPvPGameplayResponseHandle();
    case PvPCode::Penalty:
      return UserStartPenaltyResponseHandle();
    case PvPCode::Result:
      return ResultPvPResponseHandle(Read<ResultPvPData>(data).wi);
    case PvPCode::UserDisconnected:
      LogInfo("================OTHER USER DISCONNECT===============");
      return MatchNews().opponentDisconnected.Raise(true);
    case PvPCode::UserReconnected:
      LogInfo("=============OTHER USER RECONNECT SUCCESS============");
      return MatchNews().opponentDisconnected.Raise(false);
    case PvPCode::UserWave:
      return ChangeOpponent<UserWaveData>(data, OpponentChange::Wave,
                                          [](auto& opponent, const auto& said) { opponent.wave = said.w; });
    case PvPCode::UserShip:
      return ChangeOpponent<UserShipData>(data, OpponentChange::Ship, [](auto& opponent, const auto& said) {
        SetHealth(opponent, said.sU, said.hp);
        opponent.power = PowerInRange(said.po);
      });
    case PvPCode::UserHealth:
      return ChangeOpponent<UserShipHPData>(
          data, OpponentChange::Health,
          [](auto& opponent, const auto& said) { SetHealth(opponent, said.sU, said.hp); });
    case PvPCode::UserPower:
      return ChangeOpponent<IncreasePowerData>(
          data, OpponentChange::Power,
          [](auto& opponent, const auto& said) { opponent.power = PowerInRange(said.po); });
    case PvPCode::UserDied:
      LogInfo("================OTHER USER DIED===============");
      // Empties every slot, not just that of the flying ship.
      return ChangeOpponent<BaseUser>(data, OpponentChange::Died,
                                      [](auto& opponent, const auto&) { opponent.shipHPCurrents = {}; });
    case PvPCode::UserSuper:
      return UserUsingSuperResponseHandle(Read<UsingSuperData>(data));
    case PvPCode::Attacked:
      return UserAttackedResponseHandle(Read<UserAttackData>(data).d);
    case PvPCode::UserLeft:
    case PvPCode::UserTimedOut:
      return MatchNews().opponentLeft.Raise();  // a match that still runs is ended by its result
    case PvPCode::Chat:
      return;
  }
}

}  // namespace game::pvp
