// The steps from the home screen to a room: the arena's announcement, the cards of the modes, the choice of a
// public or a private room, and the overlay that waits for an opponent.
#include "engine/ui/input_field.h"
#include "engine/ui/properties.h"
#include "game/app/loading.h"
#include "game/net/login/login.h"
#include "game/pvp/lineup/pop_up_arena_1v1.h"
#include "game/pvp/lobby/pvp_room_ui.h"
#include "game/state/pvp/match/pvp_ws_extension.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/social/chat/chat_messages.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/second_tap.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::pvp {

// "popups/pvpNew"
class PvPNewPopUp : public BasePopupUI {
 public:
  // Both checks come before the close, so a refused player keeps this popup. With a lineup of
  // three, two unlocked ships are refused and three let the player into the lobby.
  void OnClick() {
    if (!RequireOnline()) return;
    if (ShipDataManager::GetTotalShipUnlock() < kLineupSize)
      return ToastManager::Refuse(engine::Texts::Of("arena-need-ships"), 0.75f);
    CloseByBackSystem();
    WaitScene::Instance()->LoadScene(SceneName::PvP_Room);
  }
};
DESCRIBE(PvPNewPopUp, OnClick);

// "arena/modes". Only the first card opens a mode.
class SelectPvPModePopUp : public engine::Component {
 public:
  std::vector<Ref<engine::Frame>> modes;

  // Each card's place is read before the card is moved out to x 1000, since the slide needs it as
  // its goal. The delays run 0, 0.25, 0.5 and so on while a slide takes 0.2 seconds, so one card
  // has landed before the next sets off.
  void Start() override {
    float delay = 0;
    for (const Ref<engine::Frame>& card : modes) {
      const engine::Vec2 rest = card->AnchoredPosition();
      card->SetAnchoredPosition({1000, rest.y});
      engine::Tween(card).To(engine::kAnchoredX, rest.x, 0.2f).Delay(delay);
      delay += 0.25f;
    }
  }

  // While the season counts as ended no room can be chosen; the toast sends the player to the
  // rewards first.
  void ShowSelectPrivateOrPublic() {
    if (PvPManager::Get().CheckSeasonEnd())
      return ToastManager::Refuse(engine::Texts::Of("arena-claim-season-first"));
    CanvasPopup::instance()->Show("ShowPvpRoomChoice");
  }
};
DESCRIBE(SelectPvPModePopUp, modes, ShowSelectPrivateOrPublic);

// "popups/pvpRoomChoice"
class SelectPublicOrPrivate1v1 : public BasePopupUI {
 public:
  void Opened() override {
    for (const char* button : {"Create", "Typed/Join"})
      kit::View(object).Get<kit::PriceButton>(button).SetPriceIfOwned(RewardItem::Energy, kEnergyOfMatch);
  }

  // The mode is set even when the player turns out to be offline. PopUpArena1v1::SetRoomId needs
  // it, as it shows an id only in a public match.
  void OnPublic1v1BtnClick() {
    KtPvPConfig::Instance()->modeCurrent = PvPSelectMode::Public;
    if (!RequireOnline()) return;
    CloseByBackSystem();
    CanvasPopup::instance()->Show("ShowPvpPopUp");
  }

  void OnCreatePrivate1v1BtnClick() {
    if (!MayPlayInPrivate()) return;
    PvPWSExtension::CreatePrivateRoomPvP();
    // UpdateRoomId of the finding overlay shows the room's id only in this mode, and the player
    // needs that id to invite someone.
    KtPvPConfig::Instance()->modeCurrent = PvPSelectMode::Private;
  }

  void OnJoinPrivate1v1BtnClick() {
    if (!MayPlayInPrivate()) return;
    engine::InputField& inputId = kit::View(object).Get<engine::InputField>();
    // Without an id nothing is sent; the tap puts the player into the input field instead.
    if (inputId.text.empty()) return inputId.Edit();
    PvPWSExtension::JoinPrivateRoomPvP(inputId.text);
  }

 private:
  // The private ways skip the lineup screen, so a lineup must exist already. Without one the
  // player is told to play in public first, where it is chosen. Offline is reported first, and
  // then the lineup is not looked at.
  static bool MayPlayInPrivate() {
    if (!RequireOnline()) return false;
    const bool hasLineup = KtPvPConfig::Instance()->HasLineup();
    if (!hasLineup) ToastManager::Refuse(engine::Texts::Of("arena-play-public-first"));
    return hasLineup;
  }
};
DESCRIBE(SelectPublicOrPrivate1v1, OnPublic1v1BtnClick, OnCreatePrivate1v1BtnClick, OnJoinPrivate1v1BtnClick);

// "popups/pvpFinding". The player who closes it leaves the room.
class FindingPlayerPopUp : public BasePopupUI {
 public:
  void SendPrivateRoomInvitation() {
    ExpectSecondTap();
    const bool isSent = social::ChatWSExtension::SendGlobalPrivateJoinPvPRoom(PvPWSExtension::PrivateRoom());
    isSent ? ToastManager::Show(engine::Texts::Of("invitation-sent")) : SayOffline("lbl-checkconnect");
  }

  void Created() override {
    const KtPvPConfig& match = *KtPvPConfig::Instance();
    kit::View(object).SetPicture("Ship", "rewards/ship_" + std::to_string(match.pvpShipUsings[0].value));
    KtPvPConfig::Instance()->updateIDRoom.Add(this, &FindingPlayerPopUp::UpdateRoomId);
    onCloseAction.Add(this, &FindingPlayerPopUp::OnCloseFakeLoading);
  }

  // It does not wait on in a room that is gone or has not answered.
  void Update() override {
    const bool hasRoom = PvPWSExtension::State().HasRoom();
    // Only the step from a room to none closes the overlay. Seen frame by frame, no, no, yes, yes,
    // no closes it at the last one, while the first two leave it open although there is no room
    // yet.
    if (std::exchange(hadRoom, hasRoom) && !hasRoom) ClosePopup();
  }

  void UpdateRoomId() {
    const KtPvPConfig& match = *KtPvPConfig::Instance();
    kit::View(object).Show("Room", match.modeCurrent == PvPSelectMode::Private && !match.roomID.empty());
    kit::View(object).SetText("Room/Id", match.roomID);
  }

  void OnCloseFakeLoading() {
    // Any other close ends here: no leave is sent, and the lineup screen keeps its id.
    if (closedBy != ClosedBy::Player) return;
    PvPWSExtension::LeftRoomPvP();
    // The lineup screen need not exist, since the private ways do not pass through it.
    if (PopUpArena1v1::Instance()) PopUpArena1v1::Instance()->SetRoomId("");
  }

 private:
  bool hadRoom = false;
};
DESCRIBE(FindingPlayerPopUp, SendPrivateRoomInvitation, UpdateRoomId, OnCloseFakeLoading);

}  // namespace game::pvp
