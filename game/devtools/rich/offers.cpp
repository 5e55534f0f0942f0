// The rich account's offers: its piggy bank is full.
#include "game/devtools/rich/rich_account.h"
#include "game/state/shop/piggy/piggy_bank_manager.h"

namespace game {
namespace {

const RichShare fullPiggyBank([] { shop::PiggyBankManager::Instance()->EarnExp(10'000); });

}  // namespace
}  // namespace game
