/*
 * Turns a posted form into a login reply. ReadForm splits the body into fields, and AnswerForm
 * runs one Visit over them, which picks the command, finds or makes the account and, except for a
 * deletion, ends in Welcome with a new token. A refusal is a GateStatus thrown from wherever it is
 * noticed. AnswerForm copies the accounts before the visit and puts the copy back when the visit
 * or the saving throws, so a command may change them step by step.
 */
#include "standin/server/gate.h"

#include <cstdio>

#include "engine/file/cipher.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

// The numbers go into the reply as they are, so an entry put in the middle would shift those after
// it. ActionInvalid is 8.
enum class GateStatus {
  Success,
  SystemError,
  UserNotFound,
  TokenInvalid,
  AuthenticationFail,
  UserExisted = 7,
  ActionInvalid
};
void Need(bool condition, GateStatus otherwise) {
  if (!condition) throw otherwise;
}

// Services whose word is taken for who somebody is: their login, how accounts are linked to them, and the
// number by which the game knows them.
struct Service {
  const char *login, *link, *idField;
  int connect;
};
constexpr int kGuest = 4, kPlayGames = 5;
// The login word is also the prefix under which a link is stored: syncFb with fbId 12 stores
// "loginFb 12", which loginFb with id 12 then finds.
constexpr Service kServices[] = {{"loginFb", "syncFb", "fbId", 1},
                                 {"loginGoogle", "syncGoogle", "googleId", 2},
                                 {"loginGPGS", "syncGPGS", "gId", kPlayGames}};

// Short, and text that the accounts file can hold.
bool IsName(const std::string& text) {
  constexpr size_t kLongest = 256;
  try {
    // The text must come back unchanged from being written as JSON and parsed again; if either
    // step throws, it is no name.
    return text.size() <= kLongest && Json::Parse(Json(text).Write()).Text() == text;
  } catch (const std::exception&) {
    return false;
  }
}

class Visit {
 public:
  Visit(const Form& form, const GateFacts& facts)
      : form(form), facts(facts), accounts(facts.server.accounts) {}

  Json Answer() {
    const std::string command = Field("command");
    // Here "id" is a login name that may be new; for "login" it is the id of an account that must
    // exist.
    if (command == "quickPlay") return Welcome(OfLogin("guest " + Name("id")), kGuest);
    if (command == "login") {
      Account& account = Existing();
      Need(accounts.IsToken(account, Field("token")), GateStatus::TokenInvalid);
      return Welcome(account, account.connect);
    }
    if (command == "reg") return Register();
    for (const Service& service : kServices) {
      const std::string prefix = std::string(service.login) + " ";
      if (command == service.login)
        return Welcome(OfLogin(prefix + Name("id", GateStatus::AuthenticationFail)), service.connect);
      if (command == service.link) return Link(prefix + Name(service.idField), service.connect);
    }
    // Without the first test, a form without a command would match an empty deletion word.
    Need(!command.empty() && command == facts.deletionWord, GateStatus::ActionInvalid);
    // Remove gets a copy of the id, not a reference into the account that it removes.
    accounts.Remove(std::string(Existing().id));
    return Json::Map{{"status", 0}};
  }

 private:
  std::string Field(const char* key) const {
    const std::string* value = form.Find(key);
    return value ? *value : std::string();
  }
  std::string Name(const char* key, GateStatus otherwise = GateStatus::ActionInvalid) const {
    const std::string name = Field(key);
    Need(!name.empty() && IsName(name), otherwise);
    return name;
  }
  Account& Existing() {
    Account* account = accounts.Find(Field("id"));
    Need(account, GateStatus::UserNotFound);
    return *account;
  }
  // Made if there is none.
  Account& OfLogin(const std::string& login) {
    if (Account* account = accounts.OfLogin(login)) return *account;
    Account& made = accounts.Make(login);
    // All set-up functions share one Context, so their changes are committed together. An account
    // found above skips them.
    Context context(facts.server, made.id, facts.now);
    for (const auto& setUp : Handlers::All().newAccount) setUp(context);
    context.Commit();
    return made;
  }

  // With the name and password of an account that exists, it logs in. Only a hash of them is kept.
  Json Register() {
    const std::string user = Name("user"), login = "user " + user;
    // The login is part of what is hashed, so two users with the same password get different
    // proofs. The proof is stored as one more login of the account, and checking a password means
    // looking it up.
    const std::string proof = "password " + engine::ToHex(engine::Sha256(login + '\n' + Field("pass")));
    if (Account* known = accounts.OfLogin(login)) {
      const Account* linking = accounts.Find(Field("id"));
      Need(!linking || linking == known, GateStatus::UserExisted);
      Need(accounts.OfLogin(proof) == known, GateStatus::AuthenticationFail);
      return Welcome(*known, known->connect);
    }
    // The user name is linked to the account that the form names before OfLogin looks for it, so
    // OfLogin finds that account and makes none.
    if (const Account* old = accounts.Find(Field("id"))) {
      Need(accounts.IsToken(*old, Field("token")), GateStatus::TokenInvalid);
      accounts.Link(login, old->id);
    }
    Account& account = OfLogin(login);
    accounts.Link(proof, account.id);
    if (account.name.empty()) account.name = user;  // who links an account keeps the name that others know
    return Welcome(account, account.connect);
  }

  Json Link(const std::string& login, int connect) {
    Account& account = Existing();
    Need(accounts.IsToken(account, Field("accountToken")), GateStatus::TokenInvalid);
    const Account* linked = accounts.OfLogin(login);
    Need(!linked || linked == &account, GateStatus::UserExisted);
    accounts.Link(login, account.id);
    // The game links Play Games after each login. If that is nothing new, the player keeps the picture of the
    // service by which he came.
    return Welcome(account, linked && connect == kPlayGames ? account.connect : connect);
  }

  Json Welcome(Account& account, int connect) {
    // Remembered because a later "login" by token replies with it.
    account.connect = connect;
    return Json::Map{{"status", 0},
                     {"data", Json::Map{{"id", account.id},
                                        {"token", accounts.NewToken(account)},
                                        {"wsUrls", Json::List{facts.socket}},
                                        {"aT", connect},
                                        {"name", account.name}}}};
  }

  const Form& form;
  const GateFacts& facts;
  Accounts& accounts;
};

}  // namespace

Form ReadForm(const std::string& body) {
  Form form;
  for (const std::string& field : engine::Split(body, "&")) {
    // The field is split before it is unescaped, so an escaped "&" or "=" stays in its value.
    // "a=b=c" gives a the value "b=c", a field without "=" gets an empty one, and of two equal
    // keys the later wins.
    const size_t equals = std::min(field.find('='), field.size());
    const std::string value = equals < field.size() ? field.substr(equals + 1) : "";
    form[engine::UrlUnescape(field.substr(0, equals))] = engine::UrlUnescape(value);
  }
  return form;
}

Json AnswerForm(const Form& form, const GateFacts& facts) {
  Accounts& accounts = facts.server.accounts;
  const Accounts before = accounts;
  // Stays so for a failure that is not a GateStatus.
  GateStatus status = GateStatus::SystemError;
  try {
    const Json reply = Visit(form, facts).Answer();
    accounts.Keep();
    return reply;
  } catch (GateStatus refusal) {
    status = refusal;
  } catch (const std::exception& e) {
    std::fprintf(stderr, "standin: %s\n", e.what());
  } catch (const Refusal&) {  // by a feature that sets up new accounts
  }
  accounts = before;
  return Json::Map{{"status", static_cast<int>(status)}};
}

}  // namespace standin
