/*
 * Serves the game's gate over HTTP and its session over sockets, with simulated faults. A frame
 * goes from Said to Greet if it is a login, otherwise through RunOnce and Run to its handler and
 * listeners, which share one Context. What Commit returns goes out as pushes and the answer
 * through Reply, both by way of Delay. Delays and timers go by the clock of Now, which a test may
 * freeze.
 */
#include "standin/server/stand_in.h"

#include <chrono>
#include <cstdio>
#include <set>

#include "protocol/messages/session.h"
#include "standin/server/arena/rooms.h"
#include "standin/server/messages/players.h"

namespace standin {
namespace {

constexpr size_t kHeardKept = 100;    // frames of one code
constexpr float kTimerPause = 0.02f;  // seconds

void Complain(const std::string& what) { std::fprintf(stderr, "standin: %s\n", what.c_str()); }

// "d" is written also where it is null.
std::string TextOf(const protocol::ResBase& reply) {
  Json frame = protocol::Write(reply);
  frame["d"] = reply.d;
  return frame.Write();
}

// It may outlive the connection, and the line.
std::function<void()> Sender(std::weak_ptr<Talk> to, std::string text, int times) {
  return [=] {
    const std::shared_ptr<Talk> talk = to.lock();
    for (int i = 0; talk && i < times; ++i) talk->Send(text);
  };
}

struct Envelope {
  std::string c;
  int64_t tId = 0, tid = 0;
  FIELDS(c, tId, tid);

  // Zero means that the frame has no id, and then RunOnce runs it each time that it comes.
  int64_t Id() const { return tId ? tId : tid; }
};

}  // namespace

float* Behaviour::Find(std::string_view name) {
  for (const auto& [known, field] :
       {std::pair("seconds", &seconds), std::pair("drop", &drop), std::pair("twice", &twice),
        std::pair("late", &late), std::pair("status", &status)}) {
    if (name == known) return field;
  }
  return nullptr;
}

StandIn::StandIn(Options options)
    : accounts(options.accounts),
      tables(options.assets),
      random(options.seed),
      mishaps(options.seed),
      shared{accounts, tables, random, [this](const std::string& id) { return TalkOf(id) != nullptr; },
             memory},
      deletionWord(options.deletionWord),
      line(options.port, {.posted = [this](const auto& path, const auto& body) { return Posted(path, body); },
                          .said = [this](const auto& talk, const auto& text) { Said(talk, text); },
                          .left = [this](const auto& talk) { Left(talk); },
                          .date = [this] { return Now().Text(engine::kHttpDate); }}) {}

DateTime StandIn::Now() const {
  // Zero stands for a running clock. The value is read once, since another thread may set it
  // between the check and the use.
  if (const int64_t ticks = setTime) return {ticks, DateTime::Zone::Utc};
  const std::chrono::duration<double> sinceEpoch = std::chrono::system_clock::now().time_since_epoch();
  return DateTime::FromUnix(0) + TimeSpan::Seconds(sinceEpoch.count());
}

// --- Timers ---

void StandIn::RunAs(const std::string& id, DateTime now, const std::function<void(Context&)>& call) {
  Context context(shared, id, now);
  call(context);
  Deliver(context.Commit());
}

// A test may set the clock at any time, so it is watched for as long as a timer waits.
void StandIn::RunTimers() {
  // An entry is taken out before it runs, and the loops look at the first entry and the clock anew
  // each time. So a timer that a callback adds for a moment already past still runs in this pass.
  while (!delayed.empty() && delayed.begin()->first <= Now().ticks)
    delayed.extract(delayed.begin()).mapped()();
  while (!memory.timers.empty() && memory.timers.begin()->first <= Now().ticks) {
    const auto due = memory.timers.extract(memory.timers.begin());
    try {
      // The call sees the moment for which the timer was set: one due at 10:00 that is found at
      // 10:05 runs with 10:00 as its time.
      RunAs(due.mapped().id, {due.key(), DateTime::Zone::Utc}, due.mapped().call);
    } catch (const Refusal&) {  // the account is gone
    } catch (const std::exception& e) {
      Complain(std::string("a timer failed: ") + e.what());
    }
  }
  // The exchange raises the flag and tells whether it was up already, so that many calls of
  // RunTimers leave one pending watch. The callback lowers it first, or no further watch could
  // start.
  if ((memory.timers.empty() && delayed.empty()) || std::exchange(watchesTimers, true)) return;
  line.After(kTimerPause, [this] {
    watchesTimers = false;
    RunTimers();
  });
}

// A clock that a test has set also times the network, so that the machine's speed plays no part.
void StandIn::Delay(float seconds, std::function<void()> send) {
  // On a frozen clock the frame lies in delayed until RunTimers finds its time reached: sent at
  // 12:00:00 with 0.5 seconds, it stays until a test moves the clock on by that much.
  if (seconds <= 0 || !setTime) return line.After(seconds, std::move(send));
  delayed.emplace((Now() + TimeSpan::Seconds(seconds)).ticks, std::move(send));
}

// --- From other threads ---

void StandIn::Behave(Behaviour now) {
  // The lambdas here capture locals by reference, so they count on Do to return only after they
  // have run.
  line.Do([&] { behaviour = now; });
}
void StandIn::Cut() {
  line.Do([&] {
    // The loop goes over a copy, because Left takes the entry out of talks.
    for (const auto& [talk, id] : std::map(talks)) {
      talk->Cut();
      Left(talk);
    }
  });
}
void StandIn::With(const std::function<void(Accounts&)>& call) {
  line.Do([&] {
    RunTimers();
    call(accounts);
  });
}
void StandIn::As(const std::string& id, const std::function<void(Context&)>& call) {
  line.Do([&] {
    RunTimers();
    RunAs(id, Now(), call);
    // Once more for timers that the call has set: those due run now, the others need the watch.
    RunTimers();
  });
}
void StandIn::Say(const std::string& id, const std::string& frame) {
  line.Do([&] {
    if (const std::shared_ptr<Talk> talk = TalkOf(id)) talk->Send(frame);
  });
}
void StandIn::Ignore(const std::string& code, bool ignores) {
  line.Do([&] { ignored[code] = ignores; });
}
void StandIn::Guide(std::function<Passage(const std::string& code)> now) {
  line.Do([&] { guide = std::move(now); });
}
void StandIn::KeepReplies(bool keeps) {
  line.Do([&] { keepsReplies = keeps; });
}
std::vector<std::string> StandIn::Heard(const std::string& code) {
  std::vector<std::string> frames;
  line.Do([&] { frames.assign(heard[code].begin(), heard[code].end()); });
  return frames;
}

// --- The gate ---

std::string StandIn::Posted(const std::string& path, const std::string& body) {
  const Form form = ReadForm(body);
  // Handled before the status below, so that a gate that refuses everybody can still be told to
  // stop. Unknown names are passed over.
  if (path == "/behave") {
    for (const auto& [name, value] : form) {
      if (float* field = behaviour.Find(name)) *field = static_cast<float>(engine::NumberIn(value, *field));
    }
    return "ok\n";
  }
  if (path != "/r1/gate/res") return {};
  if (behaviour.status > 0) return Json(Json::Map{{"status", static_cast<int>(behaviour.status)}}).Write();
  const std::string socket = "ws://127.0.0.1:" + std::to_string(line.Port()) + "/";
  return AnswerForm(form, {shared, Now(), socket, deletionWord}).Write();
}

// --- The session ---

void StandIn::Said(const std::shared_ptr<Talk>& talk, const std::string& text) {
  // A request lost here leaves no trace: its id isn't noted, so the same request sent again counts
  // as new. When Reply loses the answer, the work is already done.
  if (Happens(behaviour.drop)) return;
  RunTimers();
  Envelope envelope;
  protocol::ResBase reply;
  std::vector<Context::Pushed> pushes;
  Passage passage;
  try {
    const Json frame = Json::Parse(text);
    reply.c = frame.At("c").Text();
    envelope = protocol::Read<Envelope>(frame);
    if (envelope.c == protocol::LoginReq::kCode) {
      reply.d = Greet(talk, frame);
    } else {
      const auto known = talks.find(talk);
      Require(known != talks.end() && accounts.Find(known->second), Status::LoginRequire);
      if (guide) passage = guide(envelope.c);
      // A frame that doesn't arrive isn't heard either, while an ignored one is, so that a test
      // can read it and answer with Say.
      if (!passage.arrives) return;
      std::deque<std::string>& frames = heard[envelope.c];
      frames.push_back(text);
      if (frames.size() > kHeardKept) frames.pop_front();
      if (ignored.contains(envelope.c) && ignored[envelope.c]) return;

      const auto answer = Handlers::All().answers.find(envelope.c);
      if (answer == Handlers::All().answers.end()) throw engine::JsonError(0, 0, "there is no such message");
      Context context(shared, known->second, Now());
      // If RunOnce throws, neither the assignment nor Commit takes place: reply keeps the
      // request's code and pushes stay empty.
      reply = {.c = answer->second.replyCode, .d = RunOnce(context, answer->second, frame, envelope.Id())};
      pushes = context.Commit();
    }
  } catch (const Refusal& refusal) {
    reply.s = refusal.status;
  } catch (const std::exception& e) {
    Complain("'" + engine::UrlEscape(reply.c.substr(0, 8)) + "' is refused: " + e.what());
    // A JsonError means that the frame doesn't fit. Tables::Get turns its own into a
    // runtime_error, so a broken table ends as SystemError.
    reply.s = dynamic_cast<const engine::JsonError*>(&e) ? Status::InvalidParam : Status::SystemError;
  }
  reply.t = protocol::TextOf(reply.s);
  if (envelope.tId && (reply.d.IsMap() || reply.d.IsNull())) reply.d["tId"] = envelope.tId;
  Reply(talk, TextOf(reply), passage);
  Deliver(pushes);
  RunTimers();
}

// A request that comes again gets the reply that it got first. But the account's values may have changed
// since.
Json StandIn::RunOnce(Context& context, const Handlers::Entry& answer, const Json& frame, int64_t id) {
  if (id == 0) return Run(context, answer, frame);
  context.made = {id};  // it may have waited for a connection since
  const Json* first = context.account.replies.Find(std::to_string(id));
  // For id 7 the first request is noted and run, and its payload kept; the second gets that
  // payload without running the handler. Where no payload was kept, or keepsReplies is off,
  // WasDone refuses the second.
  if (first && keepsReplies) return *first;
  Require(!context.account.WasDone(id), Status::DuplicateTransaction);
  context.account.Note(id);
  const Json payload = Run(context, answer, frame);
  static const std::set<std::string> writes{protocol::ChangeAsset2Req::kCode, protocol::SetAsset2Req::kCode,
                                            protocol::SetAsset4Req::kCode};
  // Asset writes keep no payload, so their repeat is refused above instead of telling old values.
  if (!writes.contains(answer.replyCode)) context.account.KeepReply(id, payload);
  return payload;
}

void StandIn::Left(const std::shared_ptr<Talk>& talk) {
  // Cut calls this itself, and if the same end is reported again, no entry is found. An empty id
  // belongs to a connection that Greet has logged out, so its end is no loss for the account.
  const auto known = talks.extract(talk);
  if (!known || known.mapped().empty()) return;
  memory.timers.emplace(Now().ticks, Memory::Timer{known.mapped(), &arena::LoseConnection});
  RunTimers();
}

Json StandIn::Run(Context& context, const Handlers::Entry& answer, const Json& frame) {
  // The handler answers before the listeners hear of the request. They share its Context and come
  // before Commit, so a throw from one of them refuses the request too.
  Json payload = answer.reply(context, frame);
  for (auto [at, end] = Handlers::All().listeners.equal_range(frame.At("c").Text()); at != end; ++at)
    at->second(context, frame);
  return payload;
}

Json StandIn::Greet(const std::shared_ptr<Talk>& talk, const Json& frame) {
  const auto login = protocol::FromFrame<protocol::LoginReq>(frame);
  const Account* account = accounts.Find(login.k);
  Require(account && accounts.IsToken(*account, login.i), Status::AuthError);
  Context context(shared, login.k, Now());
  context.account.zone = std::clamp(login.tz, -12, 14);
  context.account.country = login.cc.size() == 2 ? login.cc : "";
  if (context.account.name.empty()) context.account.name = FirstCharacters(login.n, kLongestPublicName);
  arena::LoseConnection(context);  // of the session before, whose end may not have been noticed
  Deliver(context.Commit());
  // The older connection stays in talks with an empty id, which TalkOf passes over. It is cleared
  // before the new entry is made, so that one connection at most stands for an id.
  if (const std::shared_ptr<Talk> other = TalkOf(login.k); other && other != talk) {
    other->Send(TextOf({.c = protocol::ForceLogout::kCode}));  // an account plays in one place
    talks[other].clear();
  }
  talks[talk] = login.k;
  protocol::LoginRes greeting{.n = LoginName(*account)};
  if (arena::IsInBattle(context)) greeting.iP = true;
  return protocol::Write(greeting);
}

std::shared_ptr<Talk> StandIn::TalkOf(const std::string& id) const {
  for (const auto& [talk, of] : talks) {
    if (of == id && !id.empty()) return talk;
  }
  return nullptr;
}

// A push is as slow as a reply, but is never lost or doubled: nobody could ask for it again.
void StandIn::Deliver(const std::vector<Context::Pushed>& pushes) {
  for (const Context::Pushed& push : pushes) {
    if (const std::shared_ptr<Talk> talk = TalkOf(push.id))
      Delay(behaviour.seconds, Sender(talk, TextOf(push.frame), 1));
  }
}

void StandIn::Reply(const std::shared_ptr<Talk>& talk, const std::string& text, const Passage& passage) {
  // Drop is rolled for the request and again for the reply: at 0.2 about 0.8 * 0.8 = 0.64 of the
  // exchanges get through.
  if (!passage.isAnswered || Happens(behaviour.drop)) return;
  const int times = passage.copies + Happens(behaviour.twice);
  // With 0.1 seconds of latency a late reply takes 0.1 + 0.3 + 0.05 = 0.45 seconds. The fixed part
  // delays it even without latency.
  const float seconds =
      behaviour.seconds + passage.seconds + (Happens(behaviour.late) ? behaviour.seconds * 3 + 0.05f : 0);
  Delay(seconds, Sender(talk, text, times));
}

}  // namespace standin
