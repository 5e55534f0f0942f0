// Gift codes.
#pragma once

#include "protocol/message.h"

namespace protocol {

struct GiftElementReq {
  int v = 0;      // the amount
  std::string n;  // a kind, and for some a number: "Gold", "Stone-3"
  FIELDS(v, n);
};
struct GiftCodeReq {
  std::string c;  // the code
  int64_t t = 0;  // unused
  std::vector<GiftElementReq> g;
  FIELDS(c, t, g);
};
struct UseGiftCode {
  std::string c;  // as typed
  REQUEST("as", kData, GiftCodeReq, c);
};

}  // namespace protocol
