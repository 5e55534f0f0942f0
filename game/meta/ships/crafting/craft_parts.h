// The parts of the crafting screen: a slot, the list of options to tick, and the animator of its glow.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/math/ease.h"
#include "engine/particles/effect.h"
#include "engine/ui/fade_group.h"
#include "game/meta/ships/equipment/element_inventory_ui.h"

namespace game::ships {

class CraftSlotUI : public engine::Component {
 public:
  engine::Ref<ElementInventoryUI> element;
  engine::Ref<engine::Effect> fillEff, lightSuccessEff;
  std::vector<engine::Ref<engine::Effect>> lightEffs;  // one for each pass of the lightning
  engine::Ref<Item> itemConnect;
  engine::Event<> onChanged;  // filled with an item, or emptied

  void Fill(Item& item);
  void Fill(engine::SceneObject& stone, float scale);  // a child of the slot
  void SetEmpty();
  bool CanFill() const { return !element->object->IsActive(); }
  void OnClick() {
    if (!CanFill()) SetEmpty();
  }

  void ShowEffectByLevel(int level);
  void SetLightSuccessEffect(bool isShow, ItemRarity rarity = ItemRarity::Common);
  void TurnOffAllLightEffect();  // they burn out
  void HideAllLightEffect();

 private:
  void Punch();
};

class KtDropdown : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> selectionCG;
  std::vector<engine::Ref<engine::SceneObject>> selectedGOs;  // the ticks
  engine::Ref<engine::SceneObject> arrow;
  std::vector<engine::Callback<bool>> SelectionActions;

  void Clear();  // closes it and removes the ticks, without telling anybody
  void SetSelectionCG() { ShowOptions(!isShowSelectionCG); }
  void SetSelected(int index);

 private:
  void ShowOptions(bool show);

  bool isShowSelectionCG = false;
};

// Tweens one number of a drawer's material.
class KtTriggerShaderParams : public engine::Component {
 public:
  struct ShaderData {
    engine::Name Name;
    float Duration = 1;
    engine::Vec2 Range;
    engine::Ease EaseTransfer = engine::Ease::Linear;
  };
  engine::Ref<engine::Drawer> target;
  ShaderData datas;

  // Both return the seconds that they run.
  float Trigger() { return Sweep(datas.Range.x, datas.Range.y, datas.Duration); }
  float TriggerReverse(float duration) {
    return Sweep(datas.Range.y, datas.Range.x, duration == 0 ? datas.Duration : duration);
  }
  void SetValue(float value, float time);

 private:
  float Sweep(float from, float to, float time);
};

}  // namespace game::ships
