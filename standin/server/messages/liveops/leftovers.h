// What a player has reached in an event or a season, and not collected when it ends, comes by mail.
//
//   MailLeftovers(c, "event-purchase", Leftovers(c, "RewardEventPurchase", record.claimed, reached));
#pragma once

#include "protocol/messages/mail.h"
#include "standin/server/context.h"

namespace standin {

using Gifts = std::vector<protocol::Gift>;

// Of the first `reached` entries of a reward table, claims those that are left and returns their rewards.
Gifts Leftovers(Context& c, const std::string& table, std::vector<int>& claimed, int reached);
// `event` is the text with its name. Without gifts there is no mail.
void MailLeftovers(Context& c, const std::string& event, const Gifts& gifts);

}  // namespace standin
