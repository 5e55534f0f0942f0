// What a handler works with. All that it changes through its Context is saved together before the reply goes
// out; if it refuses or fails, nothing is changed and nothing pushed.
//
//   struct Mailbox {                      what a feature keeps of each account, or once for all
//     std::vector<protocol::MailData> mails;
//     KEPT("mailbox", mails);
//   };
//   c.Kept<Mailbox>().mails.clear();
//   c.Kept<Mailbox>(friendId).mails.push_back(gift);
//   c.Push<protocol::NewMail>(friendId, {});
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "engine/math/random.h"
#include "engine/value/date_time.h"
#include "protocol/message.h"
#include "standin/server/accounts.h"
#include "standin/server/tables.h"

#define KEPT(Name, ...)                      \
  static constexpr const char* kName = Name; \
  FIELDS(__VA_ARGS__)

namespace standin {

using engine::DateTime;
using engine::TimeSpan;
using protocol::Status;

// Thrown by a handler; the game gets the status.
struct Refusal {
  Status status;
};
inline void Require(bool condition, Status otherwise = Status::RestrictAction) {
  if (!condition) throw Refusal{otherwise};
}

class Context;

// What the server holds only while it runs.
struct Memory {
  struct Timer {
    std::string id;
    std::function<void(Context&)> call;
  };
  std::multimap<int64_t, Timer> timers;  // by the ticks at which they are due
  std::map<std::type_index, std::any> records;
};

class Context {
 public:
  // What all handlers share.
  struct Server {
    Accounts& accounts;
    Tables& tables;
    engine::Random& random;
    std::function<bool(const std::string& id)> isOnline;
    Memory& memory;
  };
  Context(const Server& server, const std::string& id, DateTime now);

 private:
  const Server& server;
  std::map<std::string, Account> changed;  // copies, by id

 public:
  Account& account;  // of whoever asks
  engine::Random& random;
  const DateTime now;          // universal time
  DateTime made = LocalNow();  // when the player did what is asked or told, on his clock

  DateTime LocalNow() const { return now + TimeSpan::Hours(account.zone); }  // on the player's clock
  // Day 0 is a Monday. The player's last day goes on where a flight west has brought back the one before.
  int DayOf(const Account& player) const;
  int Today() const { return DayOf(account); }

  // assets/config/NAME.json, of which T names the fields that it wants.
  template <class T>
  const T& Table(const std::string& name) const {
    return server.tables.Get<T>(name);
  }

  // To be changed. A record begins with its defaults.
  template <class T>
  T& Kept() {
    return Kept<T>(account.id);
  }
  template <class T>
  T& Kept(const std::string& id) {
    return Open<T>(Other(id).features);
  }
  template <class T>
  T& Shared() {  // one for the whole server
    if (!shared) shared = server.accounts.shared;
    return Open<T>(*shared);
  }

  // One for the whole server that is not saved, and that a refusal does not take back.
  template <class T>
  T& Live() {
    std::any& record = server.memory.records[typeid(T)];
    return record.has_value() ? std::any_cast<T&>(record) : record.emplace<T>();
  }
  // Runs like a handler of that account when the server's clock has gone so far, and sees that time also if
  // the clock has jumped. Lost when the server stops.
  void Later(const std::string& id, TimeSpan delay, std::function<void(Context&)> call) {
    server.memory.timers.emplace((now + delay).ticks, Memory::Timer{id, std::move(call)});
  }

  Account& Other(const std::string& id);  // to be changed; refuses the request if there is none
  const Accounts& Everybody() const { return server.accounts; }  // as they were before this request
  template <class T>
  static T Peek(const Account& of) {
    const Json* kept = of.features.Find(T::kName);
    return kept ? protocol::Read<T>(*kept) : T{};
  }

  bool IsOnline(const std::string& id) const { return server.isOnline(id); }
  // Goes out after the reply, if that player is online.
  template <class Message>
  void Push(const std::string& id, const typename Message::Payload& payload) {
    pushes.push_back({id, {.c = Message::kCode, .d = protocol::Write(payload)}});
  }

  // --- For the server ---
  struct Pushed {
    std::string id;
    protocol::ResBase frame;
  };
  std::vector<Pushed> Commit();  // throws, and has changed nothing, if it can't be saved

 private:
  struct Record {
    std::shared_ptr<void> value;
    std::function<void()> store;
  };
  template <class T>
  T& Open(Json::Map& from) {
    Record& record = records[{&from, T::kName}];
    if (!record.value) {
      const Json* kept = from.Find(T::kName);
      const auto value = std::make_shared<T>(kept ? protocol::Read<T>(*kept) : T{});
      record = {value, [value, &from] { from[T::kName] = protocol::Write(*value); }};
    }
    return *static_cast<T*>(record.value.get());
  }

  std::optional<Json::Map> shared;
  std::map<std::pair<const Json::Map*, std::string>, Record> records;
  std::vector<Pushed> pushes;
};

}  // namespace standin
