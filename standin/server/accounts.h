// The server's accounts, kept in one file. Secrets are kept as sums only.
#pragma once

#include <string>

#include "engine/value/json.h"

namespace standin {

using engine::Json;

struct Account {
  std::string id = {}, name = {};
  int connect = 4;                                  // how the player logs in
  Json::Map numbers = {}, texts = {}, others = {};  // as the game reads them
  Json::List plays = {};                            // battles that were finished offline
  std::vector<int64_t> done = {};                   // numbers of the changes that were made, newest last
  std::vector<std::string> tokens = {};             // sums of those that are valid, newest last

  bool WasDone(int64_t tId) const;
  void Note(int64_t tId);
};

class Accounts {
 public:
  // Without a file nothing is kept; one that is only read stays as it is.
  explicit Accounts(std::string file, bool keeps = true);
  void Keep() const;

  Account* Find(const std::string& id);
  // Under a name that says how and who: "guest 3f2a", "user ada". Nullptr if there is none.
  Account* OfLogin(const std::string& login);
  Account& Make(const std::string& login);
  void Link(const std::string& login, const std::string& id) { logins[login] = id; }
  void Remove(const std::string& id);

  std::string NewToken(Account& account);
  bool IsToken(const Account& account, const std::string& token) const;

 private:
  const std::string file;
  const bool keeps;
  engine::OrderedMap<std::string, std::string> logins;  // to the account's id
  engine::OrderedMap<std::string, Account> accounts;    // by id
  int64_t last = 100000;
};

}  // namespace standin
