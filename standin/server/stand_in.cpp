#include "standin/server/stand_in.h"

#include <cstdio>

#include "engine/value/text.h"

namespace standin {
namespace {

using Form = engine::OrderedMap<std::string, std::string>;

Form ReadForm(const std::string& body) {
  Form form;
  for (const std::string& field : engine::Split(body, "&")) {
    const size_t equals = std::min(field.find('='), field.size());
    const std::string value = equals < field.size() ? field.substr(equals + 1) : "";
    form[engine::UrlUnescape(field.substr(0, equals))] = engine::UrlUnescape(value);
  }
  return form;
}
std::string Field(const Form& form, const char* name) {
  const std::string* value = form.Find(name);
  return value ? *value : std::string();
}

Json Status(int status) { return Json::Map{{"status", status}}; }
constexpr int kUserNotFound = 2, kTokenInvalid = 3, kAuthenticationFail = 4, kUserExisted = 7,
              kActionInvalid = 8;

// Services whose word is taken for who somebody is: their login, how accounts are linked to them, and the
// number by which the game knows them.
struct Service {
  const char *login, *link, *idField;
  int connect;
};
constexpr Service kServices[] = {{"loginFb", "syncFb", "fbId", 1},
                                 {"loginGoogle", "syncGoogle", "googleId", 2},
                                 {"loginGPGS", "syncGPGS", "gId", 5}};

Json MakeReply(const std::string& c, int s, const std::string& t, Json d) {
  return Json::Map{{"c", c}, {"s", s}, {"t", t}, {"d", std::move(d)}};
}

}  // namespace

StandIn::StandIn(Options options)
    : accounts(options.accounts, options.keeps),
      random(options.seed),
      line(options.port, {.posted = [this](const auto& path, const auto& body) { return Posted(path, body); },
                          .said = [this](const auto& talk, const auto& text) { Said(talk, text); },
                          .left = [this](const auto& talk) { talks.erase(talk); }}) {}

void StandIn::Behave(Behaviour now) {
  line.Do([&] { behaviour = now; });
}
void StandIn::Cut() {
  line.Do([&] {
    for (const auto& [talk, id] : std::exchange(talks, {})) talk->Cut();
  });
}
void StandIn::With(const std::function<void(Accounts&)>& call) {
  line.Do([&] { call(accounts); });
}

// --- The gate ---

std::string StandIn::Posted(const std::string& path, const std::string& body) {
  const Form form = ReadForm(body);
  if (path == "/behave") {
    for (const auto& [name, part] :
         {std::pair("seconds", &Behaviour::seconds), std::pair("drop", &Behaviour::drop),
          std::pair("twice", &Behaviour::twice), std::pair("late", &Behaviour::late),
          std::pair("status", &Behaviour::status)}) {
      behaviour.*part = static_cast<float>(engine::NumberIn(Field(form, name), behaviour.*part));
    }
    return "ok\n";
  }
  if (path != "/r1/gate/res") return {};
  const int refusal = static_cast<int>(behaviour.status);
  const Json reply = refusal ? Status(refusal) : Login(form);
  accounts.Keep();
  return reply.Write();
}

Json StandIn::Login(const Form& form) {
  const std::string command = Field(form, "command"), id = Field(form, "id"), token = Field(form, "token");
  const auto getOrMake = [&](const std::string& login) -> Account& {
    Account* account = accounts.OfLogin(login);
    return account ? *account : accounts.Make(login);
  };
  if (command == "quickPlay")
    return id.empty() ? Status(kActionInvalid) : Welcome(getOrMake("guest " + id), 4);
  if (command == "login") {
    Account* account = accounts.Find(id);
    if (!account) return Status(kUserNotFound);
    return accounts.IsToken(*account, token) ? Welcome(*account, account->connect) : Status(kTokenInvalid);
  }
  if (command == "reg") {
    const std::string login = "user " + Field(form, "user");
    if (accounts.OfLogin(login)) return Status(kUserExisted);
    Account* old = accounts.Find(id);
    if (old && !accounts.IsToken(*old, token)) return Status(kTokenInvalid);
    if (old) accounts.Link(login, id);
    Account& account = old ? *old : accounts.Make(login);
    account.name = Field(form, "user");
    return Welcome(account, 4);
  }
  for (const Service& service : kServices) {
    const std::string prefix = std::string(service.login) + " ";
    if (command == service.login)
      return id.empty() ? Status(kAuthenticationFail) : Welcome(getOrMake(prefix + id), service.connect);
    if (command != service.link) continue;
    Account* account = accounts.Find(id);
    const std::string login = prefix + Field(form, service.idField);
    if (!account) return Status(kUserNotFound);
    if (accounts.OfLogin(login)) return Status(kUserExisted);
    accounts.Link(login, id);
    return Welcome(*account, service.connect);
  }
  if (command.starts_with("delAccUser")) {
    accounts.Remove(id);
    return Status(0);
  }
  return Status(kActionInvalid);
}

Json StandIn::Welcome(Account& account, int connect) {
  account.connect = connect;
  return Json::Map{
      {"status", 0},
      {"data", Json::Map{{"id", account.id},
                         {"token", accounts.NewToken(account)},
                         {"wsUrls", Json::List{"ws://127.0.0.1:" + std::to_string(line.Port()) + "/"}},
                         {"aT", connect},
                         {"name", account.name}}}};
}

// --- The session ---

void StandIn::Said(const std::shared_ptr<Talk>& talk, const std::string& text) {
  if (Happens(behaviour.drop)) return;
  Json reply;
  try {
    reply = Answer(talk, Json::Parse(text));
  } catch (const std::exception& e) {
    std::fprintf(stderr, "standin: %s\n", e.what());
    reply = MakeReply("", 5, "Invalid param", {});
  }
  Reply(talk, reply.Write());
}

void StandIn::Reply(const std::shared_ptr<Talk>& talk, const std::string& text) {
  if (Happens(behaviour.drop)) return;
  const int times = Happens(behaviour.twice) ? 2 : 1;
  const float seconds = behaviour.seconds + (Happens(behaviour.late) ? behaviour.seconds * 3 + 0.05f : 0);
  for (int i = 0; i < times; ++i) {
    if (seconds <= 0)
      talk->Send(text);
    else
      line.After(seconds, [talk, text] { talk->Send(text); });
  }
}

Json StandIn::Answer(const std::shared_ptr<Talk>& talk, const Json& message) {
  const std::string& c = message.At("c").Text();
  if (c == "c") return Greet(talk, message);
  const int64_t tId = message.WholeOr("tId", 0);
  const Json number = tId ? Json(Json::Map{{"tId", tId}}) : Json();
  const auto known = talks.find(talk);
  Account* account = known == talks.end() ? nullptr : accounts.Find(known->second);
  if (!account) return MakeReply(c, 2, "Login require", number);
  if (tId && account->WasDone(tId)) return MakeReply(c, 6, "Duplicate transaction", number);
  const Message* answers = Message::Of(c);
  if (!answers) return MakeReply(c, 5, "Invalid param", number);
  try {
    const Json* d = message.Find("d");
    Json reply = answers->answer(*account, d ? *d : Json());
    if (tId) {
      reply["tId"] = tId;
      account->Note(tId);
      accounts.Keep();
    }
    return MakeReply(answers->replyCode, 0, "", std::move(reply));
  } catch (const Refusal& refusal) {
    return MakeReply(c, refusal.status, refusal.text, number);
  }
}

Json StandIn::Greet(const std::shared_ptr<Talk>& talk, const Json& message) {
  Account* account = accounts.Find(message.At("k").Text());
  if (!account || !accounts.IsToken(*account, message.At("i").Text()))
    return MakeReply("c", 7, "Auth error", {});
  for (auto& [other, id] : talks) {
    if (id != account->id || other == talk) continue;
    other->Send(MakeReply("e", 0, "", {}).Write());  // an account plays in one place
    id.clear();
  }
  talks[talk] = account->id;
  return MakeReply("c", 0, "", Json::Map{{"n", account->name}});
}

}  // namespace standin
