#include "game/net/session/web_socket_manager.h"

#include "engine/object/game.h"
#include "engine/value/log.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/account_data.h"
#include "game/data/account/account_information.h"
#include "game/data/account/server_data.h"
#include "game/net/login/login.h"

namespace game {
namespace {

constexpr double kResendPause = 5, kPingPause = 5, kLongestSilence = 30, kLongestRead = 15;  // seconds
constexpr int kResends = 3;

double RealSecondsNow() { return engine::Time().realTime; }

int64_t NumberIn(const Json& d) {
  const Json* number = d.IsMap() ? d.Find(DBF::TID) : nullptr;
  return number && number->IsWhole() ? number->Whole() : 0;
}

Json CommandReq(const std::string& code) { return Json::Map{{"c", code}}; }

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
  socket.Send(Json(Json::Map{{"c", "c"},
                             {"k", id},
                             {"n", AccountInfomation::Username()},
                             {"a", 1},
                             {"i", token},
                             {"cc", AccountInfomation::Country()},
                             {"tz", AccountInfomation::Timezone()}})
                  .Write());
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
  socket.Send(CommandReq("w").Write());
}

void WebSocketManager::HearAll(const Json& d) {
  if (!reading) return;
  reading = false;
  try {
    ServerData::SetAll(d);
  } catch (const std::exception& e) {
    engine::LogWarning(std::string("error when convert read data, ") + e.what());
    return Closed();
  }
  if (stage == Stage::Ready) return;
  BeReady();
  OnLoginDoneOnceEvent.Raise();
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
  ShowWaiting(false);
  for (auto& [id, request] : std::exchange(tracked, {})) request.fail();
}

void WebSocketManager::Closed() {
  if (stage == Stage::Connecting) return;  // another address may answer
  const bool wasReady = stage == Stage::Ready;
  Close();
  if (wasReady) Login::Get().Lost();
}

void WebSocketManager::AskToLeave() {
  ShowWaiting(true);
  socket.Send(CommandReq("d").Write());
}

// --- Sending ---

void WebSocketManager::ShowWaiting(bool on) {
  if (std::exchange(isWaiting, on) != on) waiting.Raise(on);
}

bool WebSocketManager::Request(const std::string& code, Json d, bool isShowWaiting) {
  Json message = CommandReq(code);
  if (!d.IsNull()) message["d"] = std::move(d);
  if (!LightSendMessage(message.Write())) return false;
  if (isShowWaiting) ShowWaiting(true);
  return true;
}

bool WebSocketManager::LightSendMessage(const std::string& message) {
  if (!ConnectReady()) return false;
  if (isShowSendLog) engine::LogInfo("Send: " + message);
  return socket.Send(message);
}

void WebSocketManager::SendMessage(int64_t tId, const std::string& message, bool isShowWaiting,
                                   engine::Callback<const Json&> done, engine::Callback<> fail) {
  if (!LightSendMessage(message)) return fail();
  tracked[tId] = {message, std::move(done), std::move(fail), kResends, RealSecondsNow() + kResendPause};
  if (isShowWaiting) ShowWaiting(true);
}

void WebSocketManager::Tick() {
  if (!socket.IsOpen() || stage < Stage::Settling) return;
  const double now = RealSecondsNow();
  if (now - lastHeard > kLongestSilence || (reading && now > readDue)) return Closed();
  SendChanges(now);
  if (stage != Stage::Ready) return;
  Ping(now);
  Resend(now);
}

void WebSocketManager::Ping(double now) {
  if (now < pingDue) return;
  pingDue = now + kPingPause;
  socket.Send(CommandReq("b").Write());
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
  if (next->waits) ShowWaiting(true);
  if (isShowSendLog) engine::LogInfo("Send: " + next->Message());
  socket.Send(next->Message());
}

void WebSocketManager::Resend(double now) {
  std::vector<int64_t> over;
  for (auto& [id, request] : tracked) {
    if (now < request.due) continue;
    request.due = now + kResendPause;
    if (request.resends-- > 0)
      socket.Send(request.message);
    else
      over.push_back(id);
  }
  for (const int64_t id : over) {
    const engine::Callback<> fail = tracked.Find(id)->fail;
    tracked.Remove(id);
    fail();
  }
}

// --- Hearing ---

void WebSocketManager::Hear(std::string frame) {
  lastHeard = RealSecondsNow();
  ServerReply reply;
  try {
    const Json json = Json::Parse(frame);
    reply = {json.At("c").Text(), json.IntOr("s", 0), json.TextOr("t", ""),
             json.Find("d") ? json.At("d") : Json()};
  } catch (const std::exception& e) {
    return engine::LogWarning(std::string("A message of the server can't be read: ") + e.what());
  }
  if (isShowSendLog) engine::LogInfo("Receive: " + frame);
  if (reply.c != "b") ShowWaiting(false);
  reply.s == 0 ? Handle(reply) : Refused(reply);
}

void WebSocketManager::Handle(const ServerReply& reply) {
  const std::string& c = reply.c;
  const int64_t number = NumberIn(reply.d);
  if (c == "c") return Greeted(reply.d);
  if (c == "9") return HearAll(reply.d);
  if (c == "d") return Login::Get().Left({});
  if (c == "e") return Login::Get().Left("You have been logged out of the game");
  if (c == "s" || c == "u" || c == "v" || c == "as0") {
    // Before everything is read, single values of the server would not fit what the device has kept.
    ServerData::Confirm(number, AccountData::Now().fromServer ? reply.d : Json());
    return;
  }
  Finish(number, reply.d);
  if (const ReplyHandler* handler = ReplyHandler::Of(c)) handler->hear(reply.d);
}

bool WebSocketManager::Finish(int64_t tId, const Json& d) {
  const Tracked* request = tracked.Find(tId);
  if (!request) return false;
  const engine::Callback<const Json&> done = request->done;
  tracked.Remove(tId);
  done(d);
  return true;
}

void WebSocketManager::Refused(const ServerReply& reply) {
  const ReplyStatus status = static_cast<ReplyStatus>(reply.s);
  const int64_t number = NumberIn(reply.d);
  if (status == ReplyStatus::DuplicateTransaction) {  // it was done, only the answer was lost
    if (ServerData::Confirm(number) || Finish(number, reply.d)) return;
  } else {
    engine::LogWarning("Error get from Server: " + reply.t + " for " + reply.c);
  }
  if (reply.c == "c" || reply.c == "w" || reply.c == "9") return Closed();
  if (status == ReplyStatus::LoginRequire) return Login::Get().Left("You need to login first!");

  if (AccountData::Now().changes.Find(number)) {
    const bool later = status == ReplyStatus::SystemError || status == ReplyStatus::UserNotOnline ||
                       status == ReplyStatus::AuthError;
    if (later) {
      putOff.insert(number);
    } else {
      ServerData::Refuse(number);
      AccountData::Now().fromServer = false;  // what it changed here did not happen
      if (stage == Stage::Ready) AskForAll();
    }
    return;
  }
  if (const Tracked* request = tracked.Find(number)) {
    const engine::Callback<> fail = request->fail;
    tracked.Remove(number);
    fail();
  }
  const ReplyHandler* handler = ReplyHandler::Of(reply.c);
  if (handler && handler->refused) handler->refused(reply);
}

}  // namespace game
