/*
 * Draws reward cells and lays them out in rows. An ItemInfoIcon gets its picture and frame through
 * SetLook and its count through WriteCount, whichever kind of reward it is given. RewardRow keeps
 * its cells between shows: SetCount adds missing ones and switches off the rest, and PlaceCells
 * arranges them, also whenever the row's frame is resized.
 */
#include "game/ui/kit/cells/reward_cell.h"

#include "engine/object/game.h"
#include "engine/ui/mask.h"
#include "engine/value/log.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/rewards/reward_looks.h"

namespace game::kit {

using rewards::NewCurrency;

namespace {
SceneObject& NewRewardCell(SceneObject& parent) {
  return Clone(*engine::TemplateRef("kit/reward_cell"), {.parent = &parent});
}
}  // namespace

ItemInfoIcon& ItemInfoIcon::Make(SceneObject& parent, RewardItem kind) {
  ItemInfoIcon& cell = *NewRewardCell(parent).Get<ItemInfoIcon>();
  cell.object->name = engine::NameOf(kind);
  cell.SetKind(kind);
  return cell;
}

void ItemInfoIcon::Set(const rewards::RewardBonus& reward) {
  SetKind(reward.rewardItem);
  ShowNum(reward.rewardItem, true, reward.amount);
}

void ItemInfoIcon::Set(const rewards::NewReward& reward) {
  SetLook(rewards::IconOf(reward.reward), rewards::FrameOf(reward.reward));
  ShowNum(reward.reward, true, reward.amount);
}

void ItemInfoIcon::SetKind(RewardItem kind) {
  SetLook(rewards::IconOf(kind), rewards::FrameOf(kind));
  // The button is optional. Where there is one, its kind has to change with the picture.
  if (ItemInfoButton* button = Get<ItemInfoButton>()) button->rewardInfo = kind;
}

void ItemInfoIcon::SetLook(const engine::PictureRef& icon, const engine::PictureRef& frame) {
  childGob->Get<engine::Image>()->picture = icon;
  Get<engine::Image>()->picture = frame;
}

void ItemInfoIcon::ShowNum(NewCurrency kind, bool isShow, int num) {
  WriteCount(kind != NewCurrency::Gold && kind != NewCurrency::Exp, isShow, num);
}

void ItemInfoIcon::WriteCount(bool withX, bool isShow, int num) {
  if (!isShow) return labelNum->SetText("");
  // Zero is a valid count and is written as "x0" or "0". Only negative numbers go on to the
  // question marks and the error line.
  if (num >= 0) return labelNum->SetText(engine::Format(withX ? "x{0:N0}" : "{0:N0}", num));
  labelNum->SetText("<size=34>??? </size> ");
  engine::LogError(engine::Format("ItemInfoIcon --- {0} is no count: {1}", num, Describe()));
}

void ItemInfoIcon::Show() { UIExtension::ShowCanvas(&GetCG()); }
void ItemInfoIcon::FadeIn(float delay) {
  // Without this, a cell that was already visible would not start from nothing.
  GetCG().alpha = 0;
  UIExtension::ShowCanvas(&GetCG(), 0.2f, delay);
}
void ItemInfoIcon::Hide(bool isDisable) { UIExtension::HideCanvas(&GetCG(), 0.2f, 0, isDisable); }

void ItemInfoIcon::ShowFrame(bool on) {
  // The picture is itself an image below this object, so it is left out when the others are
  // switched off.
  for (engine::Image* image : object->AllBelow<engine::Image>(true))
    image->SetEnabled(on || childGob == image->object);
}

void ItemInfoIcon::SetMask(bool on) { object->GetOrAdd<engine::Mask>().SetEnabled(on); }

DESCRIBE(ItemInfoIcon, labelNum, childGob, SetKind);
DESCRIBE(ItemInfoButton, rewardInfo);

void ItemRewardContent::init(SceneObject& cell) {
  *this = {&cell, cell.Get<FadeGroup>(), cell.GetBelow<Label>(true), cell.Get<engine::Image>()};
}

// --- Row ---

void RewardRow::Created() { Get<Frame>()->resized.Add(this, &RewardRow::PlaceCells); }

void RewardRow::SetCount(size_t count) {
  shown = count;
  while (object->Children().size() < count) NewRewardCell(*object);
  for (size_t i = 0; SceneObject * cell : object->Children()) {
    cell->name = "Cell" + std::to_string(i);
    cell->SetActive(i++ < count);
  }
  PlaceCells();
}

void RewardRow::FadeIn() {
  for (size_t i = 0; i < shown; ++i) object->Children()[i]->Get<ItemInfoIcon>()->FadeIn();
}

void RewardRow::PlaceCells() {
  // Also keeps the division by shown below from dividing by zero.
  if (shown == 0) return;
  const engine::Vec2 room = Get<Frame>()->Size();
  // Each cell gets a square as high as the row, or narrower if they would not fit. For 3 cells in
  // a room of 400 by 100 the pitch is 100. The 100 left over, times an align of 0.5, puts the
  // first center at 50 - 200 + 50 = -100, and the others at 0 and 100.
  const float pitch = std::min(room.y, room.x / static_cast<float>(shown));
  float x = (room.x - pitch * static_cast<float>(shown)) * align - room.x / 2 + pitch / 2;
  for (SceneObject* cell : object->Children()) {
    Frame& frame = *cell->Get<Frame>();
    frame.SetAnchoredPosition({std::exchange(x, x + pitch), 0});
    const float scale = pitch / frame.Width();
    cell->SetScale(scale);
    // The label shrinks with its cell, so its smallest letter size is divided by the scale: at 0.5
    // the limit doubles and looks the same on screen.
    cell->Get<ItemInfoIcon>()->labelNum->smallest = engine::TextLook{}.smallest / scale;
  }
}

DESCRIBE(RewardRow, align);

void RewardItemEach::SetImgSize() {
  object->SetScale(1.1f);
  engine::TweensOf(*object).End();
  engine::Tween(object).ScaleTo(0.9f, 0.2f);
}

DESCRIBE(RewardItemEach, type, SetText, SetImgSize);

}  // namespace game::kit
