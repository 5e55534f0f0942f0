// A screen made of the kit, to copy from: assets/templates/popups/exampleQuests.json, `./play --popup
// exampleQuests`. A real one reads its quests from a state room and leaves the rules there.
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/base_popup.h"

namespace game {

class ExampleQuests : public BasePopupUI {
 public:
  using State = kit::ClaimButton::State;

  void Opened() override {
    Parts().Get<kit::Countdown>("Left").UntilMidnight();
    Parts().Get<kit::Tabs>("Tabs").Choose(0);
  }
  void ShowTab(int index) {
    tab = index;
    Parts().Get<kit::List>("Quests").Show(quests[tab].size(), {this, &ExampleQuests::Fill});
    ShowProgress();
  }
  void OpenChest(int index) {
    chests[index].isClaimed = true;
    ShowProgress();
  }

 private:
  struct Quest {
    const char *text, *icon;
    int done, goal, prize;
    bool isClaimed = false;
    State Now() const { return isClaimed ? State::Claimed : done >= goal ? State::Claim : State::Go; }
  };
  static std::vector<Quest> MadeUp(int size) {
    const Quest kinds[] = {{"example-destroy", "icons/coin", 180, 100, 500},
                           {"example-win", "icons/gem", 3, 2, 10},
                           {"example-collect", "icons/energy", 640, 1000, 5}};
    std::vector<Quest> all;
    for (int i = 0; i < 20; ++i) {
      Quest& quest = all.emplace_back(kinds[i % 3]);
      quest.goal *= (i / 3 + 1) * size;
      quest.prize *= (i / 3 + 1) * size;
    }
    return all;
  }

  kit::View Parts() const { return object; }

  void Fill(kit::View row, int index) {
    const Quest& quest = quests[tab][index];
    row.SetPicture({}, kit::ClaimButton::CardFor(quest.Now()));
    row.SetPicture("Reward/Icon", quest.icon);
    row.SetText("Amount", std::to_string(quest.prize));
    row.SetText("Name", engine::Wording::Key(quest.text, quest.goal));
    row.Get<kit::ProgressBar>("Bar").Set(quest.done, quest.goal);
    row.Get<kit::ClaimButton>("Action").Set(quest.Now());
    row.OnClick("Claim", {this, [this, index] { Claim(index); }});
    row.OnClick("Go", {this, &BasePopupUI::CloseByBackSystem});
  }
  void Claim(int index) {
    quests[tab][index].isClaimed = true;
    stars += 15;
    Parts().Get<kit::List>("Quests").Refresh();
    ShowProgress();
  }
  void ShowProgress() {
    Parts().Get<kit::ChestRow>("Chests").Set(stars, chests);
    for (int i = 0; i < 2; ++i)
      Parts().Get<kit::Tabs>("Tabs").SetBadge(i, std::ranges::count(quests[i], State::Claim, &Quest::Now));
  }

  std::vector<Quest> quests[2] = {MadeUp(1), MadeUp(5)};
  std::vector<kit::ChestRow::Chest> chests = {{20, true}, {40}, {60}, {80}, {100}};
  int tab = 0, stars = 45;
};
DESCRIBE(ExampleQuests, ShowTab, OpenChest);

}  // namespace game
