// Joining a room and leaving it again.
//
// Nothing answers that a player has left. So a ping follows, which is refused to a player who is in no room,
// and a new search goes out after that: what is still on its way from the last room can't be taken for the
// new one's. Both are repeated on the next connection, or once their answer must be lost. If they were
// sooner, the refusals that are left over would end a later leaving early, or the new room.
#include "engine/time/timers.h"
#include "engine/value/log.h"
#include "game/net/login/login.h"
#include "game/net/session/web_socket_manager.h"
#include "game/state/pvp/match/pvp_ws_extension.h"

namespace game::pvp {
namespace {

// In real seconds.
constexpr float kLongestJoin = 10;
constexpr double kLongestAnswer = 15;

engine::Routine TellOfLeaving(const MatchState& state) {
  static const std::string left = protocol::PvPFrame(protocol::PvPCommand{.c = "l"});
  WebSocketManager& session = WebSocketManager::Get();
  while (state.isLeaving) {
    session.LightSendMessage(left);
    PvPWSExtension::CreatePingPvP();
    const double due = engine::Time().realTime + kLongestAnswer;
    co_await engine::Until(
        [&] { return !state.isLeaving || !session.TakesOrders() || engine::Time().realTime >= due; });
  }
}

}  // namespace

MatchState::MatchState() {
  // A sleeping phone can't play. But whoever has made a private room may be telling a friend its number.
  engine::App().paused.Add(this, [this](bool away) {
    const bool isSearch = stepCurrent == PvP5StateEnum::None && PvPWSExtension::PrivateRoom().empty();
    if (away && isSearch && HasRoom()) Leave();
  });
  engine::App().quitting.Add(this, [this] {
    if (stepCurrent != PvP5StateEnum::None || !HasRoom()) return;
    engine::LogInfo("=====================FORCE LEFT ROOM: QUIT APP=======================");
    Leave();
  });
}

bool MatchState::HasRoom() const { return KtPvPConfig::Instance()->usingPvPPing || joining; }

void MatchState::Join(std::string message) {
  if (HasRoom()) Leave();
  nextJoin = std::move(message);
  if (!isLeaving) SendJoin();
  joining = WebSocketManager::Get().ShowWaiting();
  engine::Timers::Get().Cancel({this, &MatchState::GiveUpJoining});
  engine::Timers::Get().After(kLongestJoin, {this, &MatchState::GiveUpJoining}, engine::TimeKind::Real);
}

void MatchState::SendJoin() {
  if (!nextJoin.empty()) WebSocketManager::Get().LightSendMessage(std::exchange(nextJoin, {}));
}

void MatchState::GiveUpJoining() {
  if (!joining) return;
  Leave();
  SayOffline();
}

void MatchState::Leave() {
  KtPvPConfig::Instance()->usingPvPPing = false;
  joining.End();
  nextJoin.clear();
  if (!std::exchange(isLeaving, true))
    engine::Routines::Get().Start(TellOfLeaving(*this), this, engine::Lasts::Program);
}

void MatchState::HasLeft() {
  isLeaving = false;
  SendJoin();
}

}  // namespace game::pvp
