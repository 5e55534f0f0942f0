#include "game/net/session/web_socket_manager.h"

#include "engine/object/game.h"
#include "engine/text/texts.h"
#include "engine/value/log.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/account/daily_values.h"
#include "game/data/account/server_data.h"
#include "game/data/settings.h"
#include "game/net/app_facts.h"
#include "game/net/login/login.h"
#include "game/net/pellar_log.h"
#include "game/net/session/match_room.h"
#include "game/net/session/orders.h"
#include "game/net/session/reports.h"
#include "protocol/messages/session.h"

namespace game {
namespace {

constexpr double kResendPause = 5, kPingPause = 5, kLongestSilence = 30, kLongestRead = 15;  // seconds
constexpr double kLongestOpening = 20, kLongestCountryWait = 2;
constexpr double kRetryPause = 30;      // until changes that were put off are sent again
constexpr double kLongestSettling = 7;  // that a login waits for the answer to an old change
constexpr int kResends = 3;

// In ticks, since a phone stops the game behind an ad or another app, and nothing is heard meanwhile.
double SecondsNow() { return engine::Time().tick * double{engine::Clock::kTick}; }

}  // namespace

WebSocketManager& WebSocketManager::Get() {
  return Exists() ? Service::Get() : engine::App().Add<WebSocketManager>();
}

WebSocketManager::WebSocketManager() {
  socket.received.Add(this, &WebSocketManager::Hear);
  socket.failed.Add(this, [](const std::string& why) { engine::LogError("OnError: " + ForLog(why)); });
  socket.closed.Add(this, [](int, const std::string&) { PellarLog::Log("OnClose ws"); });
  socket.closed.Add(this, &WebSocketManager::Cut);
  engine::App().On(engine::Phase::Jobs, {this, &WebSocketManager::Tick});  // after all that a tick may change
  engine::Routines::Get().Start(CountOnlineTime(), this, engine::Lasts::Program);
}

// A minute more at each whole minute of the clock, from the first login on; also without a connection.
engine::Routine WebSocketManager::CountOnlineTime() {
  co_await engine::Until([this] { return ConnectReady(); });
  for (int second = TimeFromToGoogle::Instance()->Now().Second();; ++second) {
    if (second % 60 == 0 && Login::Get().Type() != LoginType::None)
      DataManager::SendChangeDataAsync("OLT", 60);
    co_await engine::RealSeconds(1);
  }
}

// --- Connecting ---

engine::Routine WebSocketManager::Connect(std::vector<std::string> urls, std::string id, std::string token) {
  engine::LogInfo("setup connect");
  if (socket.IsOpen()) engine::LogInfo("===================CLOSE WS: FORCE CLOSE 1==================");
  CloseLoginClient();
  stage = Stage::Connecting;
  whyClosed = kCutOff;
  for (int i = 0; i < kResends && stage == Stage::Connecting && !urls.empty(); ++i) {
    const std::string& one = urls[engine::App().showRandom.Below(static_cast<int>(urls.size()))];
    engine::LogInfo("=================================" +
                    ForLog(one.substr(0, one.find('?'))));  // a query may be secret
    const bool open = co_await socket.Connect(one, kLongestOpening);
    if (open) {
      Login::Get().Connected();
      break;
    }
    co_await engine::RealSeconds(0.5f);
  }
  if (socket.IsOpen() && AccountInfomation::Country().empty()) {  // the login frame carries it
    const engine::Outcome lookup = AccountInfomation::GetAndSetCountryAndTimezone();
    const double due = SecondsNow() + kLongestCountryWait;
    co_await engine::Until([&] { return lookup.Ended() || !socket.IsOpen() || SecondsNow() > due; });
  }
  if (stage != Stage::Connecting) co_return;
  if (!socket.IsOpen()) {
    stage = Stage::Closed;
    co_return;
  }
  engine::LogInfo("Connect ws success!");
  opened.Raise();
  stage = Stage::Greeting;
  heardAt = SecondsNow();
  socket.Send(protocol::Frame(protocol::LoginReq{.k = id,
                                                 .n = AccountInfomation::Username(),
                                                 .i = token,
                                                 .cc = AccountInfomation::Country(),
                                                 .tz = AccountInfomation::Timezone()}));
  co_await engine::Until([&] { return stage != Stage::Greeting; });
}

void WebSocketManager::Greeted(const Json& d) {
  if (stage != Stage::Greeting) return;
  if (d.IsMap()) {
    if (const Json* name = d.Find("n"); name && name->IsText()) AccountInfomation::SetUsername(name->Text());
    const Json* playing = d.Find("iP");
    IsReconnectToPvPGameplay = playing && *playing == Json(true) && theApp.isPvPMode();
  }
  AccountData::Now().IsNobodys() ? AskForAll() : Settle();
}

// What was played here before becomes the first guest's, unless he has an account already.
void WebSocketManager::HearOfFirstGuest(const Json& d) {
  const Json* numbers = d.Find("w");
  const Json* known = numbers && numbers->IsMap() ? numbers->Find(DBF::FIRST_LOGIN) : nullptr;
  if (!known || *known == Json(0)) {
    AccountData::Now().BecomeFirstGuests();
    return Settle();
  }
  if (theApp.isBattleOpen()) return Closed();  // the next login comes after it
  const engine::Files::Together set;           // a killed game must not find his account empty
  Login::Get().OpenOwnAccount();
  if (!Apply(d)) return;
  AccountData::Now().Keep();
  Settle();
}

void WebSocketManager::Settle() {
  stage = Stage::Settling;
  old.clear(), putOff.clear();
  for (const Change& change : AccountData::Now().changes.All()) old.insert(change.tId);
  Orders::GoOn();
  Reports::GoOn();
  settleDue = SecondsNow() + kLongestSettling;
  onItsWay = 0;
  reading = false;
}

void WebSocketManager::AskForAll() {
  reading = true;
  readDue = SecondsNow() + kLongestRead;
  socket.Send(protocol::Frame(protocol::ReadAll{}));
}

void WebSocketManager::ReadAgain() {
  if (stage == Stage::Ready && !reading) AskForAll();
}

bool WebSocketManager::Apply(const Json& d) {
  try {
    ApplyReadAll(d);
    return true;
  } catch (const std::exception& e) {
    engine::LogError("error when convert read data, " + ForLog(e.what()));
    return LoggedOut(kUnreadable), false;
  }
}

void WebSocketManager::HearAll(const Json& d) {
  if (!reading && stage != Stage::Ready) return;
  if (stage == Stage::Greeting) return HearOfFirstGuest(d);
  reading = false;
  if (!Apply(d)) return;
  unsure.clear();
  for (const Change& change : AccountData::Now().changes.All()) {
    if (change.sent) unsure.insert(change.tId);
  }
  if (stage == Stage::Ready) return;
  stage = Stage::Ready;
  pingDue = 0;
  AccountData::Now().online = true;
  Login::Get().TryLoginDone();
  OnLoginDoneEvent.Raise();
  PellarLog::LogSuccess("Login success!");
  ReadAfterLogin();
}

void WebSocketManager::CloseLoginClient() {
  if (stage == Stage::Connecting) {  // the login is no longer wanted
    engine::LogInfo("===================CLOSE WS: FORCE CLOSE 2================== Force close webSocket");
  }
  socket.Leave();
  const bool wasReady = std::exchange(stage, Stage::Closed) == Stage::Ready;
  if (wasReady) AccountData::Now().online = false;
  requests.Close();
}

void WebSocketManager::Closed(const char* why) {
  if (stage == Stage::Connecting) return;  // another address may answer
  const bool wasReady = stage == Stage::Ready;
  whyClosed = why;
  CloseLoginClient();
  if (wasReady) Login::Get().LostConnectHandle();
}

// Only a player who is online is sent back to the login screen; a login just fails.
void WebSocketManager::LoggedOut(const char* why) {
  engine::LogInfo("===================CLOSE WS: BY LOGOUT 2================== " + std::string(why));
  if (stage != Stage::Ready) return Closed(why);
  engine::LogInfo("Force logout");
  Login::Get().Left(why);
}

void WebSocketManager::AskToLeave() { socket.Send(protocol::Frame(protocol::Logout{})); }

// --- Sending ---

engine::Token WebSocketManager::ShowWaiting() {
  isWaiting = true;
  waiting.Raise(true);
  return overlay.Ask();
}

namespace {
engine::Routine KeepWaitingShown(std::function<bool()> isBusy) {
  constexpr double kLongest = 4;  // real seconds
  const engine::Token waiting = WebSocketManager::Get().ShowWaiting();
  const double end = engine::Time().realTime + kLongest;
  co_await engine::Until([&] { return !isBusy() || engine::Time().realTime > end; });
}
}  // namespace

void WebSocketManager::ShowWaitingWhile(std::function<bool()> isBusy) {
  engine::Routines::Get().Start(KeepWaitingShown(std::move(isBusy)), &AccountData::Now(),
                                engine::Lasts::Program);
}

bool WebSocketManager::IsInitWebSocket() const { return Login::Get().IsOnline(); }

bool WebSocketManager::LightSendMessage(const std::string& message) {
  if (!TakesOrders()) return false;
  if (isShowSendLog) engine::LogInfo("<color=#47A8CA>Light-Send: " + message + "</color>");
  return Transmit(message);
}

void WebSocketManager::SendMessage(const std::string& message) {
  if (isShowSendLog) engine::LogInfo("<color=#47A8CA> Send: " + message + "</color>");
  if (Transmit(message) || !IsLogined() || theApp.isInBattle()) return;
  engine::LogInfo("not sent: " + ForLog(message));
  engine::App().HandOver([] { Login::Get().connectFailed.Raise(0); });  // after the socket's own news
}

// The connection may have ended since the caller looked: the socket tells that only in the next tick.
bool WebSocketManager::Transmit(const std::string& frame) {
  if (socket.Send(frame)) return true;
  engine::LogError("Error when send message: " + ForLog(frame));
  return false;
}

bool WebSocketManager::IsSilent() const {
  const bool isInRoom = IsLogined() && theMatchRoom.isActive();
  return !isInRoom && SecondsNow() - heardAt > kLongestSilence;
}

void WebSocketManager::Tick() {
  if (!overlay.On() && std::exchange(isWaiting, false)) waiting.Raise(false);
  if (!socket.IsOpen() || stage < Stage::Settling) return;
  const double now = SecondsNow();
  // A stage goes on: what it reports is kept for the next login, since the session is not ready.
  if ((IsSilent() && !theApp.mayServerBeSilent()) || (reading && now > readDue)) return Closed();
  SendChanges(now);
  requests.Tick();
  Reports::Send();
  if (!IsLogined()) return;
  if (theMatchRoom.isActive())
    theMatchRoom.tick();
  else if (now >= pingDue)
    CreatePing();
}

void WebSocketManager::CreatePing() {
  pingDue = SecondsNow() + kPingPause;
  socket.Send(protocol::Frame(protocol::Ping{}));
}

// A change that was put off holds up all later ones of the same values, or it would undo them in the end.
// What was counted on a day waits until it is known whether that day is over. What is on hold or owed has
// surely not reached the server.
Change* WebSocketManager::NextChange() {
  std::vector<const Change*> held;
  for (Change& change : AccountData::Now().changes.All()) {
    if (change.heldFor || change.isOwed) continue;
    if (stage != Stage::Ready && !old.contains(change.tId)) continue;
    const bool isSet = change.c == protocol::kSetNumbers || change.c == protocol::kSetTexts;
    const bool mustWait =
        putOff.contains(change.tId) || (stage != Stage::Ready && (isSet || IsDaily(change)));
    const auto holdsUp = [&](const Change* earlier) { return earlier->SharesValueWith(change); };
    if (!mustWait && std::none_of(held.begin(), held.end(), holdsUp)) return &change;
    held.push_back(&change);
  }
  for (Change& change : AccountData::Now().changes.All()) {
    if (!change.isOwed || !held.empty() || !AccountData::Now().CanPay(change)) continue;
    change.isOwed = false;
    return &change;
  }
  return nullptr;
}

void WebSocketManager::PutOff(int64_t tId) {
  putOff.insert(tId);
  retryDue = SecondsNow() + kRetryPause;
  if (onItsWay == tId) onItsWay = 0;
}

// One at a time, so that whatever the server answers is true for all that it was told.
void WebSocketManager::SendChanges(double now) {
  if (reading) return;
  if (stage == Stage::Settling && now > settleDue) {
    for (const int64_t tId : old) PutOff(tId);
  }
  const Change* next = NextChange();
  if (!next) {
    if (stage == Stage::Ready) {
      if (now > retryDue) putOff.clear();
    } else if ((!Orders::AreAnyWithId() && !Reports::AreAnyDue()) || now >= settleDue) {
      stage = Stage::Reading;
      AskForAll();
    }
    return;
  }
  if (onItsWay != next->tId) {
    AccountData& data = AccountData::Now();
    if (!next->sent) {  // one write for all that wait
      for (Change& waiting : data.changes.All()) waiting.sent |= !waiting.heldFor;
      data.Changed();
      data.changesNoted.reset();
    }
    if (!data.IsOnDisk(data.changesNoted)) return;
    onItsWay = next->tId;
    resends = 0;
    settleDue = now + kLongestSettling;
  } else if (now < resendDue) {
    return;
  } else if (++resends > kResends) {
    return PutOff(onItsWay);
  }
  resendDue = now + kResendPause;
  SendMessage(next->Message());
}

// --- Hearing ---

void WebSocketManager::Hear(std::string frame) {
  heardAt = SecondsNow();
  protocol::ResBase reply;
  try {
    reply = protocol::Read<protocol::ResBase>(WithoutNulls(Json::Parse(frame)));
  } catch (const std::exception& e) {
    return engine::LogError("A message of the server can't be read: " + ForLog(e.what()));
  }
  if (isShowSendLog) {
    const std::string label = theApp.isInBattle() ? "Receive InGameplay: " : "Receive: ";
    engine::LogInfo("<color=#78E59C> " + label + frame + "</color>");
  }
  reply.s == protocol::Status::Success ? Handle(reply, frame) : Refused(reply, frame);
}

void WebSocketManager::Handle(const protocol::ResBase& reply, const std::string& frame) {
  const std::string& c = reply.c;
  if (c == protocol::Ping::kCode) return requests.HearPing();
  if (c == protocol::LoginReq::kCode) return Greeted(reply.d);
  if (c == protocol::ReadAll::kReplyCode) return HearAll(reply.d);
  if (c == protocol::Logout::kCode) {
    engine::LogInfo("===================CLOSE WS: BY LOGOUT================== logout");
    return Login::Get().Left({});
  }
  if (c == protocol::ForceLogout::kCode) return LoggedOut("login-logged-out");
  if (AccountData::Now().changes.Find(reply.RequestId())) {
    // Before everything is read, single values of the server would not fit what the device has kept.
    ServerData::Confirm(reply.RequestId(), IsLogined() && !reading ? reply.d : Json());
    return;
  }
  if (!requests.Hear(reply, frame)) HearPush(reply);
}

void WebSocketManager::Refused(const protocol::ResBase& reply, const std::string& frame) {
  using enum protocol::Status;
  // Ordinary play leads to both: a match whose room is gone, and a change that was sent twice.
  const bool isOrdinary = reply.s == RoomFailure || reply.s == DuplicateTransaction;
  const auto log = isOrdinary ? &engine::LogInfo : &engine::LogError;
  const std::string status = protocol::TextOf(reply.s), said = reply.t == status ? "" : " " + ForLog(reply.t);
  log("Error get from Server: " + status + "!" + said + " for " + ForLog(reply.c));
  if (reply.c == protocol::LoginReq::kCode) engine::LogInfo("Login failed");
  if (reply.c == protocol::Logout::kCode) engine::LogInfo("Logout failed");
  if (reply.c == protocol::ForceLogout::kCode) engine::LogInfo("Force Logout failed");
  if (reply.c == protocol::LoginReq::kCode) {
    Login::Get().connectFailed.Raise(1);
    return Closed("login-failed");
  }
  if (reply.c == protocol::ReadAll::kCode || reply.c == protocol::ReadAll::kReplyCode) return Closed();
  if (!reply.c.empty() && reply.c == TheSettings().deletionWord)
    Login::Get().told.Raise({LoginNews::Kind::Toast, engine::Texts::Of("login-not-cleared")});
  if (AccountData::Now().changes.Find(reply.RequestId())) {
    ChangeRefused(reply);
  } else {
    requests.Hear(reply, frame);
    refused.Raise(reply);
  }
  if (reply.s == LoginRequire) LoggedOut("login-needed");
}

void WebSocketManager::ChangeRefused(const protocol::ResBase& reply) {
  using enum protocol::Status;
  const int64_t tId = reply.RequestId();
  if (reply.s == DuplicateTransaction) {  // it was done, only the answer was lost
    ServerData::Confirm(tId);
    if (unsure.erase(tId)) ReadAgain();  // it may count twice here
  } else if (reply.s == SystemError || reply.s == LoginRequire || reply.s == UserNotOnline ||
             reply.s == AuthError) {
    PutOff(tId);
  } else if (reply.s == RestrictAction && AccountData::Now().changes.Find(tId)->IsCost()) {
    AccountData::Now().changes.Find(tId)->isOwed = true;
    ReadAgain();
  } else {
    ServerData::Refuse(tId);
    ReadAgain();  // what it changed here did not happen
  }
}

}  // namespace game
