// Tickets for the two wheels are numbers of the account.
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"

namespace game::rewards {
namespace {

const RewardHandler spinTickets(RewardItem::SpinTicket,
                                [](int value) { DataManager::SendChangeDataAsync("SpinTicket", value); });
const RewardHandler mythSpinTickets(RewardItem::MythSpinTicket,
                                    [](int value) { DataManager::SendChangeDataAsync("MST", value); });

}  // namespace
}  // namespace game::rewards
