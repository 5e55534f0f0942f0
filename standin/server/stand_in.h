// The game's server, stood in for: gate, login, session, the account's data. It listens on this machine only.
//
//   standin::StandIn server({.accounts = "/tmp/accounts.json"});
//   TheSettings().gate = server.Gate();
//   server.Behave({.drop = 0.2f, .seconds = 0.1f});
//
// While it runs it can also be told over HTTP: curl -d 'drop=0.2&seconds=0.1' http://127.0.0.1:8137/behave
#pragma once

#include <map>

#include "engine/math/random.h"
#include "standin/server/line.h"
#include "standin/server/message.h"

namespace standin {

// Shares are of all messages, from 0 to 1.
struct Behaviour {
  float seconds = 0;  // until a reply goes out
  float drop = 0;     // messages and replies that are lost
  float twice = 0;    // replies that come twice
  float late = 0;     // replies that are overtaken by later ones
  float status = 0;   // with which the gate refuses everybody: 5 too old, 6 banned, 9 maintenance
};

class StandIn {
 public:
  struct Options {
    std::string accounts = {};  // a file; without one all is forgotten in the end
    bool keeps = true;          // else the file is only read
    int port = 0;               // 0: any free one
    uint64_t seed = 1;
  };
  explicit StandIn(Options options);
  ~StandIn() { Cut(); }

  std::string Gate() const { return "http://127.0.0.1:" + std::to_string(line.Port()) + "/r1/gate/res"; }
  void Behave(Behaviour behaviour);
  void Cut();  // breaks all sockets; they may come again
  // For tests: looks at the accounts, or changes them.
  void With(const std::function<void(Accounts&)>& call);

 private:
  std::string Posted(const std::string& path, const std::string& body);
  Json Login(const engine::OrderedMap<std::string, std::string>& form);
  Json Welcome(Account& account, int connect);
  void Said(const std::shared_ptr<Talk>& talk, const std::string& text);
  Json Answer(const std::shared_ptr<Talk>& talk, const Json& message);
  Json Greet(const std::shared_ptr<Talk>& talk, const Json& message);
  void Reply(const std::shared_ptr<Talk>& talk, const std::string& text);
  bool Happens(float share) { return share > 0 && random.Chance(share); }

  Accounts accounts;
  Behaviour behaviour;
  engine::Random random;
  std::map<std::shared_ptr<Talk>, std::string> talks;  // with the account's id
  Line line;                                           // last: it begins at once
};

}  // namespace standin
