#include "game/meta/liveops/quests/quest_parts.h"

#include "game/app/loading.h"
#include "game/state/rewards/shop_choice.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/quests.h"

namespace game::liveops {

void ShowQuestStatus(kit::View row, int status) {
  using State = kit::ClaimButton::State;
  const State state = status == protocol::kQuestClaimed     ? State::Claimed
                      : status == protocol::kQuestClaimable ? State::Claim
                                                            : State::Go;
  row.SetPicture({}, kit::ClaimButton::CardFor(state));
  row.Get<kit::ClaimButton>("Action").Set(state);
}

engine::Vec2 MiddleOf(engine::SceneObject& part) { return part.Get<engine::Frame>()->WorldArea().Center(); }

void PointFlight::Fly(float seconds, float delay) const {
  engine::SceneObject& point = Clone(look, {.parent = &parent});
  point.SetActive(true);
  point.SetWorldPosition(from);
  engine::Tween(point).InWorld().MoveTo(MiddleOf(to), seconds).Delay(delay).OnEnd(&point, [&point] {
    Destroy(point);
  });
}

void GoToLevels(GamePlayMode mode) {
  GameManager::Instance()->modePlay = mode;
  WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel);
}

void GoToShop(int tab) { CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{tab}); }

}  // namespace game::liveops
