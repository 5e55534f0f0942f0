/*
 * Pins the text of redeeming a gift code and of the reply with its gifts.
 */
#include "protocol/messages/gift_code.h"

#include "tests/protocol/pinned.h"

namespace protocol {

TEST(Messages, OfGiftCodes) {
  // The outer c names the message, the c inside d carries the player's code.
  Pin(UseGiftCode{"X"}, R"({"c":"as","d":{"c":"X"}})", R"({"c":"X","t":1,"g":[{"v":2,"n":"Stone-3"}]})");
}

}  // namespace protocol
