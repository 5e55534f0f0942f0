// What the game says to its room.
#include "engine/object/scoped.h"
#include "engine/text/texts.h"
#include "engine/value/log.h"
#include "game/app/loading.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/kt_formulas.h"

namespace game::pvp {
namespace {

using protocol::PvPCommand;

engine::Scoped<MatchState> theMatchState(engine::Scope::Account);

// Sends in whatever step the match is. Commands of the battle go through SendInMatch, which drops
// them once the match has ended.
void SendCommand(const PvPCommand& command) {
  WebSocketManager::Get().LightSendMessage(protocol::PvPFrame(command));
}

bool SendInMatch(const PvPCommand& command) {
  if (theMatchState->stepCurrent == PvP5StateEnum::EndPvP) return false;
  SendCommand(command);
  return true;
}

// Empty if the config yields no level for the current range.
std::string DrawnLevel() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  return config.pvpDataConfig.GenerateLevelData(config.RangePvPIndex()).value_or("");
}

// In a season that is over a match would bring no points.
bool RefuseIfSeasonIsOver() {
  const PvPManager& arena = PvPManager::Get();
  if (arena.MayPlay()) return false;
  // A player who has finished a match may still be in its room, and has to leave it before the
  // lobby is loaded.
  if (KtPvPConfig::Instance()->usingPvPPing) PvPWSExtension::LeftRoomPvP();
  PvPWSExtension::TellJoinRefused("arena-claim-season-first");
  // A lobby that knows of the end shows the rewards by itself. Otherwise a new one is opened, which asks.
  if (arena.CheckSeasonEqual() || !KtSceneSystem::IsScene(SceneName::PvP_Room))
    WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
  return true;
}

// Join is the message type, JoinPvPRoom or CreatePvPRoom. The season is checked before anything is
// cleared, so a refusal keeps the data of the last match.
template <class Join>
void EnterRoom(std::optional<std::string> roomID) {
  if (RefuseIfSeasonIsOver()) return;
  // Also puts stepCurrent back to None, which MatchState takes for a search when the app is paused
  // or quits. The room itself isn't left here: Join does that if there is one.
  PvPWSExtension::ClearPvPDataState();
  KtPvPConfig& config = *KtPvPConfig::Instance();
  Join join;
  join.cp = config.TotalCPShipSelected();
  if (!roomID) join.m = 0;
  join.r = std::move(roomID);
  join.wD = DrawnLevel();
  for (int slot = 0; slot < kLineupSize; ++slot) join.sp[slot] = config.pvpShipUsings[slot].value;
  join.hp = config.RefreshAndGetShipHPCurrent();
  join.sk = config.pvpShipSkinUsings;
  // The first ship of the lineup starts, in line with shipCurrentIndex, which was just set to 0.
  join.po = KtFormulas::GetStartPower(config.pvpShipUsings[0]);
  // Goes out at once, or waits in the state until an earlier leaving is through.
  theMatchState->Join(protocol::PvPFrame(join));
}

// Slot and power begin with the config's values, and the battle then overwrites them by reference
// with what it knows.
OwnShip OwnShipNow() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  OwnShip own{.slot = config.shipCurrentIndex, .power = config.powerStart};
  MatchNews().battle(own);
  return own;
}

}  // namespace

namespace PvPWSExtension {

MatchState& State() { return *theMatchState; }

// Empty in a public room and outside of a room. MatchState relies on this to keep a private room
// open while the phone sleeps.
std::string PrivateRoom() {
  const KtPvPConfig& config = *KtPvPConfig::Instance();
  return config.usingPvPPing && State().isPrivateMode ? config.roomID : "";
}

void JoinPublicRoomPvP() { EnterRoom<protocol::JoinPvPRoom>({}); }
void JoinPrivateRoomPvP(const std::string& roomID) { EnterRoom<protocol::JoinPvPRoom>(roomID); }
void CreatePrivateRoomPvP() { EnterRoom<protocol::CreatePvPRoom>({}); }

// Resets the match but not the membership: usingPvPPing, the room's number and a leaving under way
// stay as they are. That lets ReturnToMatch call it before it asks for the running match.
void ClearPvPDataState() {
  MatchState& state = State();
  state.isReadyPlayPvP = state.isEndedGame = false;
  state.stepCurrent = PvP5StateEnum::None;
  state.reportedHealth = {};
  state.cardTimes.clear();
  KtPvPConfig& config = *KtPvPConfig::Instance();
  config.otherUserDataRuntimeDict.Clear();
  config.otherUserBaseInfoDataDict.Clear();
  config.waveStartIndex = config.shipCurrentIndex = config.powerStart = 0;
  config.offsetTimePvP = config.currentTimePvP = config.endTimePvP = 0;
  config.pvpLevelRuntimeDatas.reset();
}

void ReadStatePvP() { SendCommand({.c = "u", .t = 1}); }

void CreatePingPvP() {
  static const std::string PING_MSG = protocol::PvPFrame(PvPCommand{.c = "i"});
  WebSocketManager::Get().LightSendMessage(PING_MSG);
}

void ReplayPvP() {
  if (RefuseIfSeasonIsOver()) return;
  // Sent directly, since SendInMatch would drop it at EndPvP. The new step afterwards lets the
  // battle's commands pass again.
  SendCommand({.c = "rp", .elo = 0, .cp = 0, .pW = 20, .pL = -10, .m = 0, .wD = DrawnLevel()});
  State().stepCurrent = PvP5StateEnum::WatingReplay;
}

void ReconnectPvP() {
  SendCommand({.c = "rc"});
  WebSocketManager::Get().IsReconnectToPvPGameplay = false;
  // Without a battle on screen, as when the app has just been started, there is no ship to report
  // and the first command is enough. Otherwise the ship and the wave follow it.
  if (!MatchNews().battle) return;
  SetShipDataPvP();
  NextWavePvP(OwnShipNow().wave);
}

void SetShipDataPvP() {
  const OwnShip own = OwnShipNow();
  MatchState& state = State();
  // Kept before sending, so that the stored health is exactly what the command carries. It is
  // stored even if the match has ended and the command is dropped.
  state.reportedHealth = KtPvPConfig::Instance()->GetHpCurrents();
  state.lastHealthReport = engine::Time().realTime;
  SendInMatch({.c = "ss", .hp = state.reportedHealth, .sU = own.slot, .po = own.power});
}

void NextWavePvP(int waveCurrent) { SendInMatch({.c = "w", .w = waveCurrent}); }
void ChangeShipPvP(int ship) { SendInMatch({.c = "s", .sU = ship}); }
void SetPowerPvP(int power) { SendInMatch({.c = "p", .po = power}); }
// The fraction is cut off: 3.7 is sent as 3.
void UsingSuperPvP(float du) { SendInMatch({.c = "sp", .du = static_cast<int>(du)}); }
void UserDiePvP() { SendInMatch({.c = "d"}); }

void UserAttack(int type, const std::string& detail, std::optional<std::string> tK) {
  // Logged only if it was sent, not when the match had already ended.
  if (SendInMatch({.c = "a", .t = type, .d = detail, .tK = std::move(tK)}))
    engine::LogInfo("========================SEND ATTACK " + detail);
}

void TellJoinRefused(const char* toldKey) {
  // The waiting ends first, and the player is told before joinRefused is raised, as its listeners
  // may count on that.
  State().joining.End();
  MatchNews().told.Raise({engine::Texts::Of(toldKey), true});
  MatchNews().joinRefused.Raise();
}

void ForceLeftRoom(const std::string& why, const char* toldKey) {
  engine::LogWarning("=====================FORCE LEFT ROOM: " + why + "=======================");
  // The room is left in any case. The notice and the change of scene are skipped in the lobby, and
  // after a match that has ended, whose result stays on screen.
  LeftRoomPvP();
  if (KtSceneSystem::IsScene(SceneName::PvP_Room) || State().isEndedGame) return;
  MatchNews().told.Raise({engine::Texts::Of(toldKey)});
  KtPvPConfig::Instance()->HidePvpDetail();
  WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
}

}  // namespace PvPWSExtension
}  // namespace game::pvp
