// The server's accounts, saved in one file. Secrets are stored only as hashes. If the file is damaged, the
// one before it counts.
#pragma once

#include <string>

#include "protocol/record.h"

namespace standin {

using engine::Json;

struct Account {
  std::string id, name;
  int connect = 4;  // how the player logs in
  std::string country;
  int zone = 0;  // UTC offset in hours
  engine::OrderedMap<std::string, double> numbers;
  engine::OrderedMap<std::string, std::string> texts;
  Json::Map others;           // the read-all's section "zz", beside what features add to it
  Json::Map features;         // per-feature state, see Context::Kept
  Json::List plays;           // battles that were finished offline
  std::vector<int64_t> done;  // transaction ids of applied requests, newest last
  engine::OrderedMap<std::string, Json> replies;  // to the latest of them that have one, by id
  std::vector<std::string> tokens;                // hashes of the valid session tokens, newest last
  FIELDS(name, connect, country, zone, numbers, texts, others, features, plays, done, replies, tokens);
  bool operator==(const Account&) const = default;

  bool WasDone(int64_t tId) const;
  void Note(int64_t tId);
  void KeepReply(int64_t tId, const Json& reply);
};

class Accounts {
 public:
  explicit Accounts(const std::string& file = {});  // without a file nothing is saved
  void Keep() const;                                // saves; throws if the file can't be written

  Account* Find(const std::string& id) { return accounts.Find(id); }
  const Account* Find(const std::string& id) const { return accounts.Find(id); }
  const engine::OrderedMap<std::string, Account>& All() const { return accounts; }  // by id, oldest first
  // The account of a login key like "guest 3f2a" or "user ada"; nullptr if there is none.
  Account* OfLogin(const std::string& login);
  Account& Make(const std::string& login);
  void Link(const std::string& login, const std::string& id) { logins[login] = id; }
  void Remove(const std::string& id);

  std::string NewToken(Account& account);
  bool IsToken(const Account& account, const std::string& token) const;

  Json::Map shared;  // feature state shared by all accounts, see Context::Shared
  FIELDS(last, logins, accounts, shared);

 private:
  bool Load(const std::string& path);

  std::string file;
  engine::OrderedMap<std::string, std::string> logins;  // to the account's id
  engine::OrderedMap<std::string, Account> accounts;    // by id
  int64_t last = 100000;
};

}  // namespace standin
