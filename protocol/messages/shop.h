// Purchases and the daily shop.
#pragma once

#include "protocol/messages/item.h"

namespace protocol {

// A purchase was delivered.
struct RequestPushBuyIAP {
  std::string sku;  // the product's name
  REPORT("d2", kDataSmallId, sku);
};

struct ResponseDailyShop {
  std::vector<int> s;                  // times bought today, by slot
  int i0 = 0, i1 = 0, i3 = 0, i4 = 0;  // the recipes' types in these slots
  ItemRawData i2, i5;                  // the items in these slots
  FIELDS(s, i0, i1, i3, i4, i2, i5);
};
struct GetDailyShop {
  REQUEST("dsg", kFlat, ResponseDailyShop);
};

struct ResponseBuyDailyShop {
  int s = 0;         // not 0: nothing was bought
  int i = 0, c = 0;  // the slot, and its count now
  FIELDS(s, i, c);
};
struct RequestBuyDailyShop {
  int i = 0;  // the slot
  REQUEST("dsb", kFlat, ResponseBuyDailyShop, i);
  bool AnsweredBy(const ResponseBuyDailyShop& reply) const { return reply.s != 0 || reply.i == i; }
};

}  // namespace protocol
