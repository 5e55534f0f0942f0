// What the server answers. A feature says so with static objects, in a file of its own in messages/:
//
//   const Answer<protocol::RequestBuyDailyShop> buy([](Context& c, const auto& asked) {
//     Require(asked.i >= 0 && asked.i < 6, Status::InvalidParam);
//     return protocol::ResponseBuyDailyShop{.i = asked.i, .c = ++c.Kept<Shop>().bought[asked.i]};
//   });                                                       one whose reply is not read returns nothing
//   const Section items("a8", [](Context& c) { return c.Kept<Inventory>().items; });
//   const NewAccount welcome([](Context& c) { c.account.numbers["energy"] = 100; });
//
// A request that can't be read is refused before its handler runs. See context.h for what a handler may do.
#pragma once

#include "standin/server/context.h"

namespace standin {

struct Handlers {
  using Reply = std::function<Json(Context&, const Json& frame)>;
  using Value = std::function<Json(Context&)>;
  struct Entry {
    Reply reply;
    std::string replyCode;
    bool isReport = false;  // the game reads no reply
  };
  std::map<std::string, Entry> answers;  // by code
  std::map<std::string, Value> sections, loginValues;
  std::vector<std::function<void(Context&)>> newAccount;
  std::multimap<std::string, std::function<void(Context&, const Json& frame)>> listeners;

  static Handlers& All();
  void Add(const char* code, Entry entry);
};

template <class Message>
concept HasReply = requires {
  typename Message::Reply;
};

template <class Message>
struct Answer {
  template <class Call>
  explicit Answer(Call call) {
    Handlers::Entry entry{.replyCode = Message::kCode, .isReport = !HasReply<Message>};
    if constexpr (requires { Message::kReplyCode; }) entry.replyCode = Message::kReplyCode;
    entry.reply = [call](Context& c, const Json& frame) -> Json {
      const Message message = protocol::FromFrame<Message>(frame);
      if constexpr (std::is_void_v<decltype(call(c, message))>) {
        return call(c, message), Json::Map();
      } else {
        return protocol::Write<typename Message::Reply>(call(c, message));
      }
    };
    Handlers::All().Add(Message::kCode, std::move(entry));
  }
};

// Hears a message that another feature has just answered, to count it for a quest or an event.
template <class Message>
struct Overhear {
  explicit Overhear(std::function<void(Context&, const Message&)> hear) {
    Handlers::All().listeners.emplace(Message::kCode, [hear](Context& c, const Json& frame) {
      hear(c, protocol::FromFrame<Message>(frame));
    });
  }
};

// One key of the read-all reply.
struct Section {
  template <class Call>
  Section(const char* key, Call call) {
    Handlers::All().sections[key] = [call](Context& c) { return protocol::Write(call(c)); };
  }
};
// One entry of its section "zz", which the game reads with VelmOther::GetAsset. An empty optional is left
// out.
struct LoginValue {
  template <class Call>
  LoginValue(const char* key, Call call) {
    Handlers::All().loginValues[key] = [call](Context& c) { return protocol::Write(call(c)); };
  }
};

struct NewAccount {
  explicit NewAccount(std::function<void(Context&)> setUp) {
    Handlers::All().newAccount.push_back(std::move(setUp));
  }
};

}  // namespace standin
