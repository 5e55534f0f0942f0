// The mailbox.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct Gift {
  std::string n;  // a reward's name
  int v = 0;      // the amount
  FIELDS(n, v);
};
struct MailData {
  std::string id, t;            // the mail's id; a line with the header, and perhaps one with the title
  std::string m, st;            // the text; when it was sent, in Unix milliseconds
  bool ir = false, ic = false;  // is read, is claimed
  std::vector<Gift> g;
  std::string l;  // a link to open, or nothing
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
