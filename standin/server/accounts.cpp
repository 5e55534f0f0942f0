#include "standin/server/accounts.h"

#include <algorithm>

#include "engine/file/cipher.h"
#include "engine/file/files.h"
#include "engine/value/text.h"

namespace standin {
namespace {

constexpr size_t kDoneKept = 20000, kTokensKept = 8;

std::string SumOf(const std::string& secret) { return engine::ToHex(engine::Sha256("starveil " + secret)); }

template <class T>
void Shorten(std::vector<T>& list, size_t most) {
  if (list.size() > most) list.erase(list.begin(), list.end() - static_cast<std::ptrdiff_t>(most));
}

template <class T>
Json ToList(const std::vector<T>& from) {
  return Json::List(from.begin(), from.end());
}

Json Write(const Account& from) {
  return Json::Map{{"name", from.name},         {"connect", from.connect},      {"numbers", from.numbers},
                   {"texts", from.texts},       {"others", from.others},        {"plays", from.plays},
                   {"done", ToList(from.done)}, {"tokens", ToList(from.tokens)}};
}
Account Read(const std::string& id, const Json& from) {
  Account to{.id = id, .name = from.At("name").Text(), .connect = from.At("connect").Int()};
  to.numbers = from.At("numbers").Members();
  to.texts = from.At("texts").Members();
  to.others = from.At("others").Members();
  to.plays = from.At("plays").Items();
  for (const Json& one : from.At("done").Items()) to.done.push_back(one.Whole());
  for (const Json& one : from.At("tokens").Items()) to.tokens.push_back(one.Text());
  return to;
}

}  // namespace

bool Account::WasDone(int64_t tId) const { return std::find(done.rbegin(), done.rend(), tId) != done.rend(); }
void Account::Note(int64_t tId) {
  done.push_back(tId);
  Shorten(done, kDoneKept);
}

Accounts::Accounts(std::string path, bool keeps) : file(std::move(path)), keeps(keeps) {
  const std::optional<std::string> text = file.empty() ? std::nullopt : engine::ReadFile(file);
  if (!text) return;
  const Json json = Json::Parse(*text, file);
  last = json.At("last").Whole();
  for (const auto& [login, id] : json.At("logins").Members()) logins[login] = id.Text();
  for (const auto& [id, account] : json.At("accounts").Members()) accounts[id] = Read(id, account);
}

void Accounts::Keep() const {
  if (file.empty() || !keeps) return;
  Json::Map all, ids;
  for (const auto& [id, account] : accounts) all[id] = Write(account);
  for (const auto& [login, id] : logins) ids[login] = id;
  const Json json = Json::Map{{"last", last}, {"logins", std::move(ids)}, {"accounts", std::move(all)}};
  const std::string failure = engine::WriteFile(file, json.Write());
  if (!failure.empty()) throw std::runtime_error(failure);
}

Account* Accounts::Find(const std::string& id) { return accounts.Find(id); }
Account* Accounts::OfLogin(const std::string& login) {
  const std::string* id = logins.Find(login);
  return id ? Find(*id) : nullptr;
}

Account& Accounts::Make(const std::string& login) {
  const std::string id = std::to_string(++last);
  logins[login] = id;
  return accounts[id] = {.id = id,
                         .numbers = {{"Level", 1}, {"Exp", 1}, {"gold", 0}, {"crystal", 0}, {"energy", 100}}};
}

void Accounts::Remove(const std::string& id) {
  accounts.Remove(id);
  std::vector<std::string> gone;
  for (const auto& [login, of] : logins) {
    if (of == id) gone.push_back(login);
  }
  for (const std::string& login : gone) logins.Remove(login);
}

std::string Accounts::NewToken(Account& account) {
  const std::string token = engine::ToHex(engine::RandomBytes(16));
  account.tokens.push_back(SumOf(token));
  Shorten(account.tokens, kTokensKept);
  return token;
}
bool Accounts::IsToken(const Account& account, const std::string& token) const {
  return std::find(account.tokens.begin(), account.tokens.end(), SumOf(token)) != account.tokens.end();
}

}  // namespace standin
