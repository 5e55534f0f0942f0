/*
 * Asks for a player's profile and opens it when the reply comes, unless the one who asked has
 * moved on meanwhile.
 */
#include "game/ui/kit/profile/open_profile.h"

#include "engine/text/texts.h"
#include "game/data/account/account_information.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/social/profile/player_profile.h"
#include "game/ui/kit/still_here.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::social {
namespace {
engine::Routine OpenProfileOnReply(std::string userId, Asked<protocol::ReadProfileReq> asked) {
  // Has to exist before the wait, because it records the place that is compared after the reply.
  const kit::StillHere stillHere(std::move(userId));
  co_await asked;
  if (asked.End() == RequestEnd::Refused && stillHere())
    co_return ToastManager::Refuse(engine::Texts::Of("friends-not-found"));
  // If there was no answer, this call says so itself and returns false, so the reply is read only
  // when there is one.
  if (stillHere(bool(asked))) CanvasPopup::instance()->Show("ShowProfile", ProfileFrom(*asked));
}
}  // namespace

void CreateRequestReadProfile(const std::string& userId) {
  CanvasPopup::instance()->Run(
      OpenProfileOnReply(userId, Ask(protocol::ReadProfileReq{userId}, Overlay::Shown)));
  // Another player's equipment is requested only if it isn't held yet.
  if (userId != AccountInfomation::CurrentID() &&
      !ships::ItemEquippedDataManager::GetItemEquippedOnOtherUser(userId))
    ships::EquipmentWSExtension::CreateFetchItemEquipReq(userId);
}

}  // namespace game::social
