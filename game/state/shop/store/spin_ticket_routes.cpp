// Packs sell tickets for the lucky spin; these routes keep them in the account.
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"

namespace game::shop {

static const RewardHandler spinTicketRoutes[] = {
    {RewardItem::SpinTicket, [](int value) { DataManager::SendChangeDataAsync("SpinTicket", value); }},
    {RewardItem::MythSpinTicket, [](int value) { DataManager::SendChangeDataAsync("MST", value); }}};

}  // namespace game::shop
