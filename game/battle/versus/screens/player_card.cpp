/*
 * Fills one player card, with two sources behind the same parts. The own card reads the account
 * and the current avatar, while the opponent's reads the user data in the match config. Both pass
 * name and country through Show and the picture through ShowAvatar.
 */
#include "game/battle/versus/screens/player_card.h"

#include "engine/ui/image.h"
#include "engine/value/format.h"
#include "game/data/account/account_information.h"
#include "game/state/pvp/match/pvp_config.h"
#include "game/state/social/avatars.h"
#include "game/state/social/flags.h"
#include "game/ui/kit/view.h"

namespace game::versus {

DESCRIBE(PlayerCard);

void PlayerCard::ShowOwn() {
  ShowAvatar(social::AvatarManager::GetAvatarCurrent());
  Show(AccountInfomation::Username(), AccountInfomation::Country());
}

void PlayerCard::ShowOpponent() {
  const pvp::UserInfoData* other = pvp::KtPvPConfig::Instance()->GetOtherUserData();
  if (!other) return;
  Show(other->n.value_or(""), other->cc.empty() ? "unknown" : other->cc);
  kit::View(object).Show("CombatPower", other->cp > 0);  // not every server knows it
  kit::View(object).SetText("CombatPower", engine::Wording::Key("versus-combat-power", other->cp));
  // The picture is handed to a callback, so name and flag do not wait for it.
  social::AvatarManager::GetAvatarOther(other->k, other->a, {this, &PlayerCard::ShowAvatar});
}

void PlayerCard::Show(const std::string& name, const std::string& country) {
  const kit::View parts(object);
  parts.SetText("Name", name);
  engine::Image& flag = parts.Get<engine::Image>("Flag");
  flag.picture = social::FlagManager::GetCountryFlag(country);
  // A country without a picture hides the flag instead of leaving the previous one.
  flag.object->SetActive(static_cast<bool>(flag.picture));
}

// An empty picture leaves the present avatar in place.
void PlayerCard::ShowAvatar(engine::PictureRef face) {
  if (face) kit::View(object).Get<engine::Image>("Avatar").picture = face;
}

}  // namespace game::versus
