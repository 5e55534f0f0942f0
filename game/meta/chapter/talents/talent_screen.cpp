// The talents tab: a tall tree that grows upwards, a row for each tree level. A yellow bar shows how far the
// sub talents are unlocked, and a line how far the adventure level reaches.
#include "engine/ui/properties.h"
#include "engine/ui/scroll_view.h"
#include "game/app/menu_hub.h"
#include "game/meta/chapter/home/chapter_home_tab_ui.h"
#include "game/meta/chapter/talents/dialog_upgrade_talent.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/ui/kit/view.h"

namespace game::chapter {

class DialogTalentNew : public engine::Component {
 public:
  engine::TemplateRef gobTalentExample, mainNode;  // a row, and what some rows have besides
  Ref<engine::SceneObject> talentGroups;           // the rows' parent
  Ref<engine::Frame> rectUpgradeYellow, rectUpgradeLimitLine;
  Ref<engine::ScrollView> scrollTalent;
  Ref<DialogUpgradeTalent> dialogUpgradeTalent;

  void Start() override {
    ChapterVelmOther::Hubs().evtChangeTabHome.Add(this, &DialogTalentNew::TabChanged);
    Talents().talentUpgradedEvent.Add(this, &DialogTalentNew::TalentUpgraded);
    for (const CurrencyType currency : {CurrencyType::Gold, CurrencyType::TalentCore})
      ChapterCurrency::actChange(currency).Add(this, [this](int, int) { ShowNextTalents(); });
    ShowNextTalents();
  }

  // The tree is large, so it is made only once its tab begins to slide in.
  void Update() override {
    if (subNodes.empty() && object->Parent()->Get<engine::FadeGroup>()->alpha > 0) Show();
    if (subNodes.empty()) return;
    AnnounceNextMain();
    DrawLimitLine();
  }

  void Show() {
    if (subNodes.empty()) {
      MakeRows();
    } else {
      for (TalentButtonUINew* node : talentGroups->AllBelow<TalentButtonUINew>()) node->ShowState();
    }
    TalentScrollMoveToCurrent();
    GrowYellowBar();
  }

  void TalentScrollMoveToCurrent() {
    constexpr int kFirstScrolled = 3;
    if (Unlocked() < kFirstScrolled) return;
    scrollTalent->Stop();
    const float top = -scrollTalent->Furthest().y;
    engine::Tween(scrollTalent->content)
        .To(engine::kAnchoredY, std::max(290 - kStep * Unlocked(), top), 0.2f);
  }

  // A node high on the screen first moves down, to make room for the dialog.
  void ShowDialogUpgrade(const TalentButtonUINew& node) {
    scrollTalent->Stop();
    engine::Frame& content = *scrollTalent->content;
    if (const float above = node.object->WorldPosition().y - 1; above > 0)
      engine::Tween(content)
          .To(engine::kAnchoredY, content.AnchoredPosition().y - above * 100, 0.15f)
          .Ease(engine::Ease::InFlash);
    dialogUpgradeTalent->Show(node);
  }

  void GoToNextMain() {
    const int index = Talents().Data().dM;
    scrollTalent->Stop();
    engine::Tween(scrollTalent->content)
        .To(engine::kAnchoredY,
            kRowHeight * (1 - Talents().Config().GetMainTalentConfigMainByIndex(index).level), 0.4f);
  }

  void CloseDialogUpgrade() {
    if (dialogUpgradeTalent->IsOpen()) dialogUpgradeTalent->CloseByBackSystem();
  }

 private:
  static constexpr float kRowHeight = 600, kStep = kRowHeight / kSubTalentsPerLevel, kFirstRow = 375;

  static TalentManager& Talents() { return *TalentManager::Instance(); }
  static int Unlocked() { return Talents().GetTotalSubTalentUnlockLevel(); }

  void MakeRows() {
    subNodes.resize(kSubTalents);
    mainNodes.resize(Talents().Config().talentConfigsMain.size());
    // From the top, so that each node is drawn over the line that leaves it upwards.
    for (int level = kTreeLevels; level >= 1; --level) MakeRow(level);
  }

  void MakeRow(int level) {
    Clone(*gobTalentExample, {.parent = talentGroups.Get()});
    engine::SceneObject& row = *talentGroups->Children().back();
    row.name = "G" + std::to_string(level);
    row.Get<engine::Frame>()->SetAnchoredPosition({0, kFirstRow + kRowHeight * (level - 1)});
    const kit::View parts(&row);
    parts.SetText("Level", std::to_string(level));
    for (int place = 0; place < kSubTalentsPerLevel; ++place) {
      auto& node = parts.Get<TalentButtonUINew>("Sub" + std::to_string(place));
      node.InitSub(kSubTalentsPerLevel * (level - 1) + place);
      Adopt(node);
    }
    if (!Talents().Config().isMainTalentByTalentLevel(level)) return;
    Clone(*mainNode, {.parent = &parts.Find("Main")});
    auto& node = parts.Get<TalentButtonUINew>("Main");
    node.InitMain(level);
    Adopt(node);
  }

  void Adopt(TalentButtonUINew& node) {
    (node.IsMain() ? mainNodes : subNodes).at(node.Index()) = &node;
    kit::View(node.object).OnClick("Face", {this, [this, tapped = Ref<TalentButtonUINew>(&node)] {
                                              ShowDialogUpgrade(*tapped);
                                            }});
  }

  // Main talents are far apart. While the next one is above the screen, a card says what it is and where.
  void AnnounceNextMain() {
    constexpr float kUpperEdge = 4.6f;
    const int index = Talents().Data().dM;
    const kit::View card(&kit::View(object).Find("NextMain"));
    const bool isAbove =
        index < std::ssize(mainNodes) && mainNodes[index]->object->WorldPosition().y > kUpperEdge;
    card.Show({}, isAbove);
    if (!isAbove || std::exchange(announced, index) == index) return;
    const MainTalentConfig& talent = Talents().Config().GetMainTalentConfigMainByIndex(index);
    card.Get<engine::Image>("Icon").picture = Talents().Config().GetTalentIconOn(talent.talentType);
    card.SetText("Name", Talents().Config().GetTalentName(talent.talentType));
    card.SetText("Level", engine::Wording::Key("home-level", talent.level));
  }

  void DrawLimitLine() {
    const int level = PlayerDataManager::Instance()->GetLevelAndExp().level;
    if (std::exchange(shownLevel, level) == level) return;
    rectUpgradeLimitLine->SetAnchoredPosition({0, kRowHeight * level + 25});
    kit::View(rectUpgradeLimitLine->object).SetText("Level", engine::Wording::Key("home-level", level));
  }

  void GrowYellowBar() {
    const float height = Unlocked() < 1 ? 0 : kStep * Unlocked() + 515;
    engine::Tween(rectUpgradeYellow).To(engine::kSize, {rectUpgradeYellow->Width(), height}, 0.2f);
  }

  void TabChanged(int tab) {
    if (tab == kTalentsTab) return TalentScrollMoveToCurrent();
    CloseDialogUpgrade();
  }

  void TalentUpgraded(TalentType type, int index) {
    if (!subNodes.empty())
      (Talents().Config().isTalentMain(type) ? mainNodes : subNodes).at(index)->PlayUnlock();
    GrowYellowBar();
    ShowNextTalents();
  }

  // Only the next talent of each track can become available.
  void ShowNextTalents() {
    const TalentDynamicData& progress = Talents().Data();
    if (progress.dS < std::ssize(subNodes)) subNodes[progress.dS]->ShowState();
    if (progress.dM < std::ssize(mainNodes)) mainNodes[progress.dM]->ShowState();
    const bool isAvailable = Talents().isNoti();
    object->GetAbove<ChapterHomeTabUI>()->SetBadge(kTalentsTab, isAvailable);
    VelmOther::Instance()->onHandleShowNotiTalent.Raise({isAvailable});
  }

  std::vector<Ref<TalentButtonUINew>> subNodes, mainNodes;  // by index
  int announced = -1;                                       // the main talent that the card names
  int shownLevel = 0;                                       // where the limit line is
};
DESCRIBE(DialogTalentNew, gobTalentExample, mainNode, talentGroups, rectUpgradeYellow, rectUpgradeLimitLine,
         scrollTalent, dialogUpgradeTalent, Show, TalentScrollMoveToCurrent, GoToNextMain,
         CloseDialogUpgrade);

}  // namespace game::chapter
