// Gift codes. The game grants what the reply lists, once for each account. If it asks again, it has not heard
// the first reply.
#include "protocol/messages/gift_code.h"
#include "standin/server/handlers.h"

namespace standin {
namespace {

const std::map<std::string, std::vector<protocol::GiftElementReq>> kGiftCodes{
    {"STARVEIL", {{2000, "Gold"}, {50, "Gem"}, {3, "Stone-2"}}},
    {"LIFTOFF", {{20, "Energy"}, {2, "Power"}, {2, "Shield"}, {1, "Bomb"}}},
    {"WINGMATE", {{1, "UnlockShip-4"}}},
};

struct UsedGiftCodes {
  std::vector<std::string> codes;
  KEPT("giftCodes", codes);
};

const Answer<protocol::UseGiftCode> useGiftCode([](Context& c, const protocol::UseGiftCode& asked) {
  std::vector<std::string>& used = c.Kept<UsedGiftCodes>().codes;
  Require(kGiftCodes.contains(asked.c), Status::InvalidParam);
  if (!std::ranges::count(used, asked.c)) used.push_back(asked.c);
  return protocol::GiftCodeReq{.c = asked.c, .g = kGiftCodes.at(asked.c)};
});

}  // namespace
}  // namespace standin
