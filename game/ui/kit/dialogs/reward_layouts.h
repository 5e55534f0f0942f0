// The two ways in which dialogs lay out rewards: in two rows, or in a grid that scrolls.
#pragma once

#include "engine/ui/scroll_view.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game::kit {

// "kit/parts/reward_rows". Up to four cells lie in the upper row, of five or six only three; the lower row
// takes the others, and shrinks if they are many.
class RewardRows : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> trItemParentTop, trItemParentBot;
  engine::Ref<engine::SceneObject> trItemOrin;  // where kept cells wait

  void Prepare(size_t count);  // for so many cells
  engine::SceneObject& RowOf(size_t position) const {
    return *(position < inTop ? trItemParentTop : trItemParentBot);
  }

  // --- One kept cell for each kind, so that a show loads nothing ---
  void Init();
  // Places the cells in their rows, with their counts, not yet visible. Kinds without a picture are left out.
  std::vector<ItemRewardContent> Place(rewards::Rewards totals);
  void PutBack();
  static std::string CountText(const rewards::RewardBonus& reward);

 private:
  std::map<RewardItem, ItemRewardContent> dictRewardItem;
  size_t inTop = 0;
};

// "kit/parts/reward_grid". Cells are made below `content`, then Fit is called.
class RewardGrid : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> content;
  int columns = 4, fitting = 8;  // more cells than that scroll

  void Fit();
  void Clear();
  std::vector<engine::FadeGroup*> Cells() const;
};

}  // namespace game::kit
