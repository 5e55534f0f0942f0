#include "game/net/session/web_socket_manager.h"

#include "engine/object/game.h"
#include "engine/value/log.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/account/server_data.h"
#include "game/net/login/login.h"
#include "protocol/messages/session.h"

namespace game {
namespace {

constexpr double kResendPause = 5, kPingPause = 5, kLongestSilence = 30, kLongestRead = 15;  // seconds
constexpr int kResends = 3;

double RealSecondsNow() { return engine::Time().realTime; }

}  // namespace

WebSocketManager& WebSocketManager::Get() {
  return Exists() ? Service::Get() : engine::App().Add<WebSocketManager>();
}

WebSocketManager::WebSocketManager() {
  socket.received.Add(this, &WebSocketManager::Hear);
  socket.closed.Add(this, &WebSocketManager::Closed);
  engine::App().On(engine::Phase::Jobs, {this, &WebSocketManager::Tick});  // after all that a tick may change
  engine::Routines::Get().Start(CountOnlineTime(), this, engine::Lasts::Program);
}

// A minute more at each whole minute of the clock, while the player is online.
engine::Routine WebSocketManager::CountOnlineTime() {
  co_await engine::Until([this] { return ConnectReady(); });
  for (int second = TimeFromToGoogle::Instance()->Now().Second();; ++second) {
    if (second % 60 == 0 && ConnectReady()) DataManager::SendChangeDataAsync("OLT", 60);
    co_await engine::RealSeconds(1);
  }
}

// --- Connecting ---

engine::Routine WebSocketManager::Connect(std::vector<std::string> urls, std::string id, std::string token,
                                          float limit) {
  Close();
  stage = Stage::Connecting;
  const double end = RealSecondsNow() + limit;
  for (int i = 0; i < kResends && stage == Stage::Connecting && RealSecondsNow() < end && !urls.empty();
       ++i) {
    const std::string& one = urls[engine::App().showRandom.Below(static_cast<int>(urls.size()))];
    const bool open = co_await socket.Connect(one, static_cast<float>(end - RealSecondsNow()));
    if (open) break;
    co_await engine::RealSeconds(0.5f);
  }
  if (stage != Stage::Connecting) co_return;
  if (!socket.IsOpen()) {
    stage = Stage::Closed;
    co_return;
  }
  stage = Stage::Greeting;
  lastHeard = RealSecondsNow();
  socket.Send(protocol::Frame(protocol::LoginReq{.k = id,
                                                 .n = AccountInfomation::Username(),
                                                 .i = token,
                                                 .cc = AccountInfomation::Country(),
                                                 .tz = AccountInfomation::Timezone()}));
  co_await engine::Until([&] { return stage != Stage::Greeting || RealSecondsNow() >= end; });
  if (stage == Stage::Greeting) Close();
}

void WebSocketManager::Greeted(const Json& d) {
  if (stage != Stage::Greeting) return;
  if (d.IsMap()) {
    if (const Json* name = d.Find("n"); name && name->IsText()) AccountInfomation::SetUsername(name->Text());
    if (const Json* playing = d.Find("iP"); playing && playing->IsBool())
      IsReconnectToPvPGameplay = playing->Bool();
  }
  stage = Stage::Settling;
  old.clear(), putOff.clear();
  for (const Change& change : AccountData::Now().changes.All()) old.insert(change.tId);
  onItsWay = 0;
  reading = false;
}

void WebSocketManager::AskForAll() {
  reading = true;
  readDue = RealSecondsNow() + kLongestRead;
  socket.Send(protocol::Frame(protocol::ReadAll{}));
}

void WebSocketManager::HearAll(const Json& d) {
  if (!reading) return;
  reading = false;
  try {
    ApplyReadAll(d);
  } catch (const std::exception& e) {
    engine::LogWarning("error when convert read data, " + ForLog(e.what()));
    return Closed();
  }
  if (stage == Stage::Ready) return;
  BeReady();
  OnLoginDoneOnceEvent.Raise();
  ReadAfterLogin();
}

void WebSocketManager::BeReady() {
  stage = Stage::Ready;
  pingDue = 0;
  AccountData::Now().applied = AccountData::Now().online = true;
  OnLoginDoneEvent.Raise();
}

void WebSocketManager::Close() {
  socket.Leave();
  const bool wasReady = std::exchange(stage, Stage::Closed) == Stage::Ready;
  if (wasReady) AccountData::Now().online = false;
  changeOverlay.End(), leaveOverlay.End();
  if (requests.Close()) AccountData::Now().fromServer = false;  // the next login reads what was done
}

void WebSocketManager::Closed() {
  if (stage == Stage::Connecting) return;  // another address may answer
  const bool wasReady = stage == Stage::Ready;
  Close();
  if (wasReady) Login::Get().Lost();
}

void WebSocketManager::AskToLeave() {
  leaveOverlay = ShowWaiting();
  socket.Send(protocol::Frame(protocol::Logout{}));
}

// --- Sending ---

engine::Token WebSocketManager::ShowWaiting() {
  isWaiting = true;
  waiting.Raise(true);
  return overlay.Ask();
}

bool WebSocketManager::LightSendMessage(const std::string& message) {
  if (!ConnectReady()) return false;
  if (isShowSendLog) engine::LogInfo("Send: " + message);
  return socket.Send(message);
}

void WebSocketManager::Tick() {
  if (changeOverlay && !AccountData::Now().changes.Find(onItsWay)) changeOverlay.End();
  if (!overlay.On() && std::exchange(isWaiting, false)) waiting.Raise(false);
  if (!socket.IsOpen() || stage < Stage::Settling) return;
  const double now = RealSecondsNow();
  if (now - lastHeard > kLongestSilence || (reading && now > readDue)) return Closed();
  SendChanges(now);
  if (stage != Stage::Ready) return;
  Ping(now);
  requests.Tick();
}

void WebSocketManager::Ping(double now) {
  if (now < pingDue) return;
  pingDue = now + kPingPause;
  socket.Send(protocol::Frame(protocol::Ping{}));
}

// One at a time, so that whatever the server answers is true for all that it was told.
void WebSocketManager::SendChanges(double now) {
  if (reading) return;
  std::deque<Change>& changes = AccountData::Now().changes.All();
  const auto next = std::find_if(changes.begin(), changes.end(), [&](const Change& change) {
    return !putOff.contains(change.tId) && (stage == Stage::Ready || old.contains(change.tId));
  });
  if (next == changes.end()) {
    if (stage != Stage::Settling) return;
    if (!AccountData::Now().fromServer) {
      stage = Stage::Reading;
      return AskForAll();
    }
    return BeReady();
  }
  if (onItsWay != next->tId) {
    onItsWay = next->tId;
    resends = 0;
  } else if (now < resendDue) {
    return;
  } else if (++resends > kResends) {
    return Closed();
  }
  resendDue = now + kResendPause;
  next->sent = true;
  changeOverlay = next->waits ? ShowWaiting() : engine::Token();
  if (isShowSendLog) engine::LogInfo("Send: " + next->Message());
  socket.Send(next->Message());
}

// --- Hearing ---

void WebSocketManager::Hear(std::string frame) {
  lastHeard = RealSecondsNow();
  protocol::ResBase reply;
  try {
    reply = protocol::Read<protocol::ResBase>(Json::Parse(frame));
  } catch (const std::exception& e) {
    return engine::LogWarning("A message of the server can't be read: " + ForLog(e.what()));
  }
  if (isShowSendLog) engine::LogInfo("Receive: " + frame);
  reply.s == protocol::Status::Success ? Handle(reply, frame) : Refused(reply, frame);
}

void WebSocketManager::Handle(const protocol::ResBase& reply, const std::string& frame) {
  const std::string& c = reply.c;
  if (c == "b") return requests.HearPing();
  if (c == "c") return Greeted(reply.d);
  if (c == "9") return HearAll(reply.d);
  if (c == "d") return Login::Get().Left({});
  if (c == "e") return Login::Get().Left("You have been logged out of the game");
  if (c == "s" || c == "u" || c == "v" || c == "as0") {
    // Before everything is read, single values of the server would not fit what the device has kept.
    ServerData::Confirm(reply.RequestId(), AccountData::Now().fromServer ? reply.d : Json());
    return;
  }
  if (!requests.Hear(reply, frame)) HearPush(reply);
}

void WebSocketManager::Refused(const protocol::ResBase& reply, const std::string& frame) {
  using protocol::Status;
  const Status status = reply.s;
  const int64_t number = reply.RequestId();
  if (status == Status::DuplicateTransaction) {  // it was done, only the answer was lost
    if (ServerData::Confirm(number)) return;
  } else {
    engine::LogWarning("Error get from Server: " + ForLog(reply.t) + " for " + ForLog(reply.c));
  }
  if (reply.c == "c" || reply.c == "w" || reply.c == "9") return Closed();
  if (status == Status::LoginRequire) return Login::Get().Left("You need to login first!");

  if (AccountData::Now().changes.Find(number)) {
    const bool later =
        status == Status::SystemError || status == Status::UserNotOnline || status == Status::AuthError;
    if (later) {
      putOff.insert(number);
      changeOverlay.End();
    } else {
      ServerData::Refuse(number);
      AccountData::Now().fromServer = false;  // what it changed here did not happen
      if (stage == Stage::Ready) AskForAll();
    }
    return;
  }
  requests.Hear(reply, frame);
  refused.Raise(reply);
}

}  // namespace game
