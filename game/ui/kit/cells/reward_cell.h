// The cell of one kind of reward, and a row of them. They show and grant nothing: claim_flow.h grants.
//
//   row.Get<ItemInfoIcon>("Reward").Set({RewardItem::Gem, 20});      "kit/reward_cell"
//   row.Get<RewardRow>("Prizes").Show(mail.rewards);                 "kit/reward_row"
#pragma once

#include "engine/object/template.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::kit {

// One template serves all kinds: Set gives it a kind's picture and frame.
class ItemInfoIcon : public engine::Component {
 public:
  engine::Ref<engine::Label> labelNum;
  engine::Ref<engine::SceneObject> childGob;  // the picture

  static ItemInfoIcon& Make(engine::SceneObject& parent, RewardItem kind);  // named after it, without a count

  void Set(const rewards::RewardBonus& reward);
  void Set(const rewards::NewReward& reward);
  void SetKind(RewardItem kind);
  void SetLook(const engine::PictureRef& icon, const engine::PictureRef& frame);

  // "x5"; gold and experience go without the x. A negative number is an error line.
  void ShowNum(RewardItem kind, bool isShow, int num) { WriteCount(kind != RewardItem::Gold, isShow, num); }
  void ShowNum(rewards::NewCurrency kind, bool isShow, int num);
  void SetText(const std::string& text) { labelNum->SetText("x" + text); }
  void SetTextScale(float scale) { labelNum->object->SetScale(scale); }
  void SetChildScale(float scale) { childGob->SetScale(scale); }

  void Show();
  void FadeIn(float delay = 0);  // from nothing
  void Hide(bool isDisable);
  engine::FadeGroup& GetCG() const { return object->GetOrAdd<engine::FadeGroup>(); }
  void ShowFrame(bool on);  // off: the bare picture
  void SetMask(bool on);    // cuts an enlarged picture off at the frame

 private:
  void WriteCount(bool withX, bool isShow, int num);
};

// Beside the button of a cell that can be touched: "kit/reward_cell#button". The button makes the click.
class ItemInfoButton : public engine::Component {
 public:
  RewardItem rewardInfo = RewardItem::Gold;
};

// The parts of a cell that a dialog keeps for its next show.
struct ItemRewardContent {
  engine::Ref<engine::SceneObject> gobItem;
  engine::Ref<engine::FadeGroup> cvasItem;
  engine::Ref<engine::Label> labelNum;
  engine::Ref<engine::Image> outLine;

  void init(engine::SceneObject& cell);
};

// Cells side by side, as high as its frame, or smaller where they would not fit. It uses its cells again, so
// it may lie in a list's row.
class RewardRow : public engine::Component {
 public:
  float align = 0.5f;  // 0: the cells begin at its left edge; 1: they end at its right one

  void Show(const rewards::Rewards& rewards) { ShowAll(rewards); }
  void Show(const std::vector<rewards::NewReward>& rewards) { ShowAll(rewards); }
  void FadeIn();

  void Created() override;

 private:
  void ShowAll(const auto& rewards) {
    SetCount(rewards.size());
    for (size_t i = 0; i < rewards.size(); ++i)
      object->Children()[i]->template Get<ItemInfoIcon>()->Set(rewards[i]);
  }
  void SetCount(size_t count);
  void PlaceCells();

  size_t shown = 0;
};

// A cell whose kind is fixed in its template, for screens that only write an amount.
class RewardItemEach : public engine::Component {
 public:
  RewardItem type = RewardItem::Gold;

  void SetText(std::string amount) { Get<ItemInfoIcon>()->labelNum->SetText(amount); }
  void SetImgSize();  // makes the cell pop
  RewardItem GetRewardItemType() const { return type; }

  void Created() override { Get<ItemInfoIcon>()->SetKind(type); }
};

}  // namespace game::kit
