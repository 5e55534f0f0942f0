// A local stand-in for the game's server: gate, login, session, the account's data. It listens on localhost
// only.
//
//   standin::StandIn server({.accounts = "/tmp/accounts.json"});
//   TheSettings().gate = server.Gate();
//   server.Behave({.seconds = 0.1f, .drop = 0.2f});
//
// Its behavior can also be set over HTTP while it runs:
//
//   curl -d 'drop=0.2&seconds=0.1' http://127.0.0.1:8137/behave
//
// The handlers of session messages are in messages/, see handlers.h.
#pragma once

#include <atomic>
#include <deque>

#include "standin/server/gate.h"
#include "standin/server/handlers.h"
#include "standin/server/line.h"

namespace standin {

// Simulated network faults. Shares are probabilities for each message, from 0 to 1.
struct Behaviour {
  float seconds = 0;  // latency of a reply
  float drop = 0;     // messages and replies that are lost
  float twice = 0;    // replies that come twice
  float late = 0;     // replies that are overtaken by later ones
  float status = 0;   // with which the gate refuses everybody: 5 too old, 6 banned, 9 maintenance

  float* Find(std::string_view name);  // nullptr if there is no such field
};

// How one frame of the session fares, for tests.
struct Passage {
  bool arrives = true, isAnswered = true;
  int copies = 1;     // of the reply
  float seconds = 0;  // that the reply takes beside the latency
};

class StandIn {
 public:
  struct Options {
    std::string accounts = {};  // the save file; without one accounts are not saved
    int port = 0;               // 0: any free one
    uint64_t seed = 1;
    std::string assets = "assets";
    std::string deletionWord = {};  // the gate's command that deletes an account; without one none is deleted
  };
  explicit StandIn(Options options);
  ~StandIn() { Cut(); }

  std::string Gate() const { return "http://127.0.0.1:" + std::to_string(line.Port()) + "/r1/gate/res"; }
  void Behave(Behaviour behaviour);
  void Cut();  // drops all connections; clients may reconnect

  // --- For tests ---
  void SetTime(DateTime utc) { setTime = utc.ticks; }  // freezes its clock at this time
  void With(const std::function<void(Accounts&)>& call);
  void As(const std::string& id,
          const std::function<void(Context&)>& call);         // like a handler of that account
  void Say(const std::string& id, const std::string& frame);  // sends a raw frame to that player
  // Stops or resumes answering requests of this code, so that a test can answer them with Say.
  void Ignore(const std::string& code, bool ignores = true);
  // Asks for each frame of the session how it fares, on the server's thread.
  void Guide(std::function<Passage(const std::string& code)> guide);
  // Without them a request that comes twice is refused as a duplicate, as another server might.
  void KeepReplies(bool keeps);
  // The latest received frames of that code, oldest first.
  std::vector<std::string> Heard(const std::string& code);

 private:
  DateTime Now() const;
  std::string Posted(const std::string& path, const std::string& body);
  void Said(const std::shared_ptr<Talk>& talk, const std::string& text);
  Json Greet(const std::shared_ptr<Talk>& talk, const Json& frame);
  Json Run(Context& context, const Handlers::Entry& answer, const Json& frame);
  Json RunOnce(Context& context, const Handlers::Entry& answer, const Json& frame, int64_t id);
  void Left(const std::shared_ptr<Talk>& talk);
  void RunAs(const std::string& id, DateTime now, const std::function<void(Context&)>& call);
  void RunTimers();
  void Delay(float seconds, std::function<void()> send);
  void Deliver(const std::vector<Context::Pushed>& pushes);
  void Reply(const std::shared_ptr<Talk>& talk, const std::string& text, const Passage& passage);
  std::shared_ptr<Talk> TalkOf(const std::string& id) const;
  bool Happens(float share) { return share > 0 && mishaps.Chance(share); }

  Accounts accounts;
  Tables tables;
  Memory memory;
  std::multimap<int64_t, std::function<void()>> delayed;  // frames on a slow line, by when they arrive
  bool watchesTimers = false, keepsReplies = true;
  Behaviour behaviour;
  engine::Random random, mishaps;  // for handlers, and for network faults, which thus never change a roll
  const Context::Server shared;
  const std::string deletionWord;
  std::atomic<int64_t> setTime = 0;
  std::map<std::shared_ptr<Talk>, std::string> talks;  // with the account's id
  std::map<std::string, std::deque<std::string>> heard;
  std::map<std::string, bool> ignored;
  std::function<Passage(const std::string& code)> guide;
  Line line;  // declared last: its thread starts at once
};

}  // namespace standin
