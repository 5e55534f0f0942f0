// The home screen's top bar: the profile, and wallet counters that lead to where their currency is had.
#include "game/app/progress.h"
#include "game/net/login/login.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/settings.h"

namespace game::chapter {

class ChapterUIHomeTopBar : public engine::Component {
 public:
  void Start() override {
    ChapterVelmOther::Hubs().evtChangeTabHome.Add(this, &ChapterUIHomeTopBar::ListenerChangeTab);
    ChapterVelmOther::Hubs().evtChangeTabHome.Raise(kHomeTab);
  }
  void Update() override {
    const int exp = PlayerDataManager::Instance()->Data().totalExp;
    if (std::exchange(shownExp, exp) != exp) ShowProfile();
  }

  void ClickEnergy() { CanvasPopup::instance()->Show("ShowChapterDialogBuyEnergy"); }
  void ClickTalentCore() { ToastManager::Show(engine::Texts::Of("home-cores-hint")); }
  void ClickGold() { OpenShopAt(ShopGroup::Gold); }
  void ClickGem() { OpenShopAt(ShopGroup::Gem); }
  void ClickSettings() {
    // The service menu comes with the fleet's home, for which whoever is in the wrong account can't wait. And
    // it opens only online, where a player whose account is lost never is.
    const bool hasServiceMenu = CampaignProgress::Get().HasFleetHome() && !Login::Get().IsLost();
    const SettingsPlace here{.hasLogOut = !hasServiceMenu};
    CanvasPopup::instance()->Show("ShowSettingHome", here);
  }

 private:
  static void OpenShopAt(ShopGroup group) {
    ChapterVelmOther::Hubs().evtOpenTabByEvent.Raise(kShopTab);
    ChapterVelmOther::Hubs().evtOpenTabShopByEvent.Raise(group);
  }

  void ListenerChangeTab(int tab) {
    kit::View(object).Show("Cores", tab == kTalentsTab);
    kit::View(object).Show("Energy", tab != kTalentsTab);
  }

  void ShowProfile() {
    const PlayerDataManager& player = *PlayerDataManager::Instance();
    const PlayerDataManager::Profile profile = player.GetProfile(0);
    const auto [level, exp] = player.GetLevelAndExp();
    const kit::View parts(object);
    parts.Get<engine::Image>("Profile/Avatar").picture = profile.avatar;
    parts.SetText("Profile/Name", profile.name);
    parts.SetText("Profile/Level", engine::Wording::Key("home-level", level));
    // The bar is full where the level ends, so it takes the row by which levels advance.
    const float share = static_cast<float>(exp) / static_cast<float>(player.GetExpTarget(level));
    engine::Tween(parts.Get<kit::ProgressBar>("Profile/Exp"))
        .Roll(0.f, share, 0.15f, &kit::ProgressBar::SetShare);
  }

  int shownExp = -1;
};
DESCRIBE(ChapterUIHomeTopBar, ClickEnergy, ClickTalentCore, ClickGold, ClickGem, ClickSettings);

}  // namespace game::chapter
