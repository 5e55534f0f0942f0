// A screen made of the kit, to copy from: assets/templates/popups/exampleQuests.json, `./play --popup
// exampleQuests`. A real one reads its quests from a state room and leaves the rules there.
#include "game/net/session/reports.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// ShowTab picks the quests of the day or the week and lets the list call Fill for its rows. A
// claim goes through ClaimFlow, and its callback changes the data first, then draws the list,
// chests and badges from it again.
class ExampleQuests : public BasePopupUI {
 public:
  using State = kit::ClaimButton::State;

  void Opened() override { Parts().Get<kit::Tabs>("Tabs").Choose(0); }
  // Index 0 is the day and 1 the week; it also indexes quests, so no other value may come in.
  void ShowTab(int index) {
    tab = index;
    // The server keeps them, so they end with its day or week.
    const engine::DateTime tomorrow = Reports::Today() + engine::TimeSpan::Days(1);
    Parts().Get<kit::Countdown>("Left").Until(tab == 0 ? tomorrow : Reports::EndOfWeek());
    Parts().Get<kit::List>("Quests").Show(quests[tab].size(), {this, &ExampleQuests::Fill});
    ShowProgress();
  }
  void OpenChest(int index) {
    // The chest counts as claimed only once the flow reports the rewards as taken. index is
    // captured by value, as the callback can outlive this call.
    const auto open = [this, index] { chests[index].isClaimed = true, ShowProgress(); };
    kit::ClaimFlow::Claim({.rewards = InChest(index), .taken = {this, open}});
  }
  void PeekInto(int index) {
    CanvasPopup::instance()->Show("ShowDialogRewardInfo", kit::RewardsShown{.rewards = InChest(index)});
  }

 private:
  struct Quest {
    const char* text;
    int done, goal;
    rewards::RewardBonus prize;
    bool isClaimed = false;
    // isClaimed is asked first, since a claimed quest still has done at or above its goal. With
    // 180 of 100 the answer is Claim, with 640 of 1000 it is Go.
    State Now() const { return isClaimed ? State::Claimed : done >= goal ? State::Claim : State::Go; }
  };
  // Repeats three kinds over twenty quests, harder with every round of three. For i = 4 and size 5
  // the kind is example-win and the factor (1 + 1) * 5 = 10, so the goal is 20 and the prize 100
  // gems; done stays 3.
  static std::vector<Quest> MadeUp(int size) {
    const Quest kinds[] = {{"example-destroy", 180, 100, {RewardItem::Gold, 500}},
                           {"example-win", 3, 2, {RewardItem::Gem, 10}},
                           {"example-collect", 640, 1000, {RewardItem::Energy, 5}}};
    std::vector<Quest> all;
    for (int i = 0; i < 20; ++i) {
      Quest& quest = all.emplace_back(kinds[i % 3]);
      quest.goal *= (i / 3 + 1) * size;
      quest.prize.amount *= (i / 3 + 1) * size;
    }
    return all;
  }
  // Both PeekInto and OpenChest ask here, so what is shown is what is given. The third chest,
  // index 2, holds 3000 gold, 10 gems and 2 stones.
  static rewards::Rewards InChest(int index) {
    return {
        {RewardItem::Gold, 1000 * (index + 1)}, {RewardItem::Gem, 5 * index}, {RewardItem::StoneRandom, 2}};
  }

  kit::View Parts() const { return object; }

  void Fill(kit::View row, int index) {
    const Quest& quest = quests[tab][index];
    row.SetPicture({}, kit::ClaimButton::CardFor(quest.Now()));
    row.Get<kit::ItemInfoIcon>("Reward").Set(quest.prize);
    row.SetText("Name", engine::Wording::Key(quest.text, quest.goal));
    row.Get<kit::ProgressBar>("Bar").Set(quest.done, quest.goal);
    row.Get<kit::ClaimButton>("Action").Set(quest.Now());
    // Keeps the index and looks the quest up at the click, in the tab that is open then.
    row.OnClick("Claim", {this, [this, index] { Claim(quests[tab][index]); }});
    row.OnClick("Go", {this, &BasePopupUI::CloseByBackSystem});
  }
  void Claim(Quest& quest) {
    // The callback holds a reference to the quest. That works because the vectors in quests are
    // never resized after they are made.
    kit::ClaimFlow::Claim({.rewards = {quest.prize}, .taken = {this, [&] { MarkAsTaken(quest); }}});
  }
  void MarkAsTaken(Quest& quest) {
    // Set before Refresh and ShowProgress, which read the state through Now.
    quest.isClaimed = true;
    stars += 15;
    Parts().Get<kit::List>("Quests").Refresh();
    ShowProgress();
  }
  // Counts the claimable quests of both tabs, so the closed one shows its badge too. At first that
  // is 2 for the day (180 of 100 and 3 of 2) and 0 for the week.
  void ShowProgress() {
    Parts().Get<kit::ChestRow>("Chests").Set(stars, chests);
    for (int i = 0; i < 2; ++i)
      Parts().Get<kit::Tabs>("Tabs").SetBadge(i, std::ranges::count(quests[i], State::Claim, &Quest::Now));
  }

  std::vector<Quest> quests[2] = {MadeUp(1), MadeUp(5)};
  std::vector<kit::ChestRow::Chest> chests = {{20, true}, {40}, {60}, {80}, {100}};
  int tab = 0, stars = 45;
};
DESCRIBE(ExampleQuests, ShowTab, OpenChest, PeekInto);

}  // namespace game
