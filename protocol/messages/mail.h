// The mailbox.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct Gift {
  std::string n;
  int v = 0;
  FIELDS(n, v);
};
struct MailData {
  std::string id, t, m, st;
  bool ir = false, ic = false;  // is read, is claimed
  std::vector<Gift> g;
  std::string l;
  FIELDS(id, t, m, st, ir, ic, g, l);
};
struct MailRespond1 {
  std::vector<MailData> arr;
  FIELDS(arr);
};
struct Get100Mail {
  REQUEST("db", kFlat, MailRespond1);
};
struct NewMail {
  PUSH("dc", Nothing);
};

// Each names mails by their ids.
struct ReadMail {
  std::vector<std::string> arr;
  REPORT("dd", kData, arr);
};
struct ClaimMail {
  static constexpr bool kIsListed = true;
  std::vector<std::string> arr;
  REPORT("df", kData, arr);
};
struct DeleteMail {
  std::vector<std::string> arr;
  REPORT("dg", kData, arr);
};

}  // namespace protocol
