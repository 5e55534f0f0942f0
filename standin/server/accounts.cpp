/*
 * Keeps the accounts in memory and saves them as one text. A login key leads to an account id and
 * the id to the account, while a session proves itself with a token of which the account holds the
 * hash. Changes stay in memory until Keep writes them. The lists of transactions, replies and
 * tokens are cut to fixed lengths, oldest entries first.
 */
#include "standin/server/accounts.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "engine/file/cipher.h"
#include "engine/file/files.h"
#include "engine/value/text.h"

namespace standin {
namespace {

constexpr size_t kDoneKept = 20000, kRepliesKept = 100, kTokensKept = 16;

// The prefix is part of what is hashed, so changing it would make the saved tokens match nothing.
std::string HashOf(const std::string& secret) { return engine::ToHex(engine::Sha256("starveil " + secret)); }

// Games may still hold accounts of a file that was lost, so each file's ids begin elsewhere.
int64_t RandomStart() {
  constexpr int64_t kLeast = 100'000'000, kStarts = 900'000'000;
  int64_t drawn = 0;
  for (const unsigned char byte : engine::RandomBytes(6)) drawn = drawn * 256 + byte;
  // Six bytes stay below 2^48, so drawn can't overflow or turn negative. The start lies between
  // 100,000,000 and 999,999,999.
  return kLeast + drawn % kStarts;
}

template <class T>
void Shorten(std::vector<T>& list, size_t most) {
  if (list.size() > most) list.erase(list.begin(), list.end() - static_cast<std::ptrdiff_t>(most));
}

}  // namespace

bool Account::WasDone(int64_t tId) const { return std::find(done.rbegin(), done.rend(), tId) != done.rend(); }
void Account::Note(int64_t tId) {
  done.push_back(tId);
  Shorten(done, kDoneKept);
}

void Account::KeepReply(int64_t tId, const Json& reply) {
  replies[std::to_string(tId)] = reply;
  if (static_cast<size_t>(replies.Size()) > kRepliesKept) replies.Remove(replies.begin()->key);
}

Accounts::Accounts(const std::string& path) {
  if (path.empty()) return;
  if (!Load(path)) {
    Load(path + ".old");
    last = RandomStart();  // it may lack the newest accounts
  }
  // The id isn't among the saved FIELDS, so it is restored from the map's key.
  for (auto& [id, account] : accounts) account.id = id;
  // Set last, because Load assigns a whole new object over this one, its file included.
  file = path;
}

// False if there is none, or if it is damaged: then it is set aside.
bool Accounts::Load(const std::string& path) {
  const std::optional<std::string> text = engine::ReadFile(path);
  if (!text) return false;
  try {
    *this = protocol::Read<Accounts>(Json::Parse(*text, path));
    return true;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "standin: damaged accounts were set aside, and those before them count: %s\n",
                 e.what());
    std::filesystem::rename(path, path + ".damaged");
    return false;
  }
}

void Accounts::Keep() const {
  if (file.empty()) return;
  const std::string failure = engine::WriteFile(file, protocol::Write(*this).Write(), true);
  // The exception lets Context::Commit undo its changes in memory.
  if (!failure.empty()) throw std::runtime_error(failure);
}

Account* Accounts::OfLogin(const std::string& login) {
  const std::string* id = logins.Find(login);
  return id ? Find(*id) : nullptr;
}

Account& Accounts::Make(const std::string& login) {
  // last is saved too, so the id of a removed account isn't given out again.
  const std::string id = std::to_string(++last);
  logins[login] = id;
  return accounts[id] = {.id = id};
}

void Accounts::Remove(const std::string& id) {
  accounts.Remove(id);
  // Link can lead several logins to one account. They are gathered first, as removing them inside
  // the loop would disturb it.
  std::vector<std::string> gone;
  for (const auto& [login, of] : logins) {
    if (of == id) gone.push_back(login);
  }
  for (const std::string& login : gone) logins.Remove(login);
}

std::string Accounts::NewToken(Account& account) {
  const std::string token = engine::ToHex(engine::RandomBytes(16));
  account.tokens.push_back(HashOf(token));
  // A 17th token pushes out the oldest, which ends that session.
  Shorten(account.tokens, kTokensKept);
  return token;
}
bool Accounts::IsToken(const Account& account, const std::string& token) const {
  return std::find(account.tokens.begin(), account.tokens.end(), HashOf(token)) != account.tokens.end();
}

}  // namespace standin
