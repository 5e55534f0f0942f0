// The three kinds of message between game and server. Each is one small type, in its feature's file in
// messages/; tests/protocol pins its text.
//
//   struct RequestBuyDailyShop {          the game asks and reads the reply
//     int i = 0;
//     REQUEST("dsb", kFlat, ResponseBuyDailyShop, i);
//     // Wherever a reply shows whose it is, so that a late one is not taken for a newer request's:
//     bool AnsweredBy(const ResponseBuyDailyShop& reply) const { return reply.i == i; }
//   };
//   struct ClaimDailyQuest {              the game tells what it has done already; no reply is read
//     int q = 0;
//     REPORT("dqq", kData, q);
//   };
//   struct NewMail {                      the server speaks unasked
//     PUSH("dc", Nothing);
//   };
//
// Of the layouts below, a new message that only reads takes kFlat. One that changes something takes kDataId:
// by its id the server knows a frame that comes twice, and the game sends it only once it is on the disk.
#pragma once

#include "protocol/record.h"

#define REPORT(Code, Form, ...)                       \
  static constexpr const char* kCode = Code;          \
  static constexpr ::protocol::Layout kLayout = Form; \
  FIELDS(__VA_ARGS__)
#define REQUEST(Code, Form, ReplyRecord, ...) \
  using Reply = ReplyRecord;                  \
  REPORT(Code, Form, __VA_ARGS__)
#define PUSH(Code, PayloadRecord)            \
  static constexpr const char* kCode = Code; \
  using Payload = PayloadRecord

namespace protocol {

// Where a frame has its fields and its request id. The session gives the id.
struct Layout {
  enum class Id {
    None,
    Zero,     // the key is there, always with 0
    Fresh,    // by which the server knows a request that it has done
    Tracked,  // the reply bears it too, and the request is sent again until that has come
  };
  bool inData = false;
  Id id = Id::None;
  bool idFirst = false;
  const char* idKey = "tId";

  bool TakesId() const { return id == Id::Fresh || id == Id::Tracked; }
};
inline constexpr Layout kFlat{},                           // {"c", fields}
    kFlatId{false, Layout::Id::Fresh},                     // {"c", fields, "tId"}
    kFlatSmallId{false, Layout::Id::Fresh, false, "tid"},  // {"c", fields, "tid"}
    kData{true},                                           // {"c", "d": {fields}}
    kDataId{true, Layout::Id::Fresh},                      // {"c", "d": {fields}, "tId"}
    kDataSmallId{true, Layout::Id::Fresh, false, "tid"},   // {"c", "d": {fields}, "tid"}
    kIdData{true, Layout::Id::Fresh, true},                // {"tId", "c", "d": {fields}}
    kZeroIdData{true, Layout::Id::Zero, true},             // the same with "tId" 0
    kTrackedFlat{false, Layout::Id::Tracked, true};        // {"tId", "c", fields}, and sent again

std::string WriteFrame(const char* code, const Layout& layout, Json fields, int64_t id);

// The text that the game sends.
template <class Message>
std::string Frame(const Message& message, int64_t id = 0) {
  return WriteFrame(Message::kCode, Message::kLayout, Write(message), id);
}
// What the server makes of it. Throws JsonError.
template <class Message>
Message FromFrame(const Json& frame) {
  const Json* fields = Message::kLayout.inData ? frame.Find("d") : &frame;
  return Read<Message>(fields ? *fields : Json());
}

enum class Status {
  Success,
  SystemError,
  LoginRequire,
  UserNotOnline,
  RestrictAction,
  InvalidParam,
  DuplicateTransaction,
  AuthError,
  PermissionDenied,
  RoomFailure,
};
// "Invalid param"
const char* TextOf(Status status);

// Every frame of the server.
struct ResBase {
  std::string c;  // the code that it answers
  Status s = Status::Success;
  std::string t;  // the server's words, if it refuses
  Json d;
  FIELDS(c, s, t, d);

  int64_t RequestId() const;  // "tId" of the payload; 0 if there is none
};

}  // namespace protocol
