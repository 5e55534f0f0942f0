// A row of tabs, of which one is chosen: "kit/tabs".
//
//   "Tabs": { "extends": "kit/tabs", "onChange": "^Quests.ShowTab",
//             "tabs": [{ "name": "Daily", "caption": { "key": "quests-daily" } }, ...] }
//
// Each tab is a child of its name. A tab with a `page` shows that object while it is chosen.
#pragma once

#include "engine/object/template.h"
#include "engine/text/texts.h"

namespace game::kit {

class Tabs : public engine::Component {
 public:
  struct Tab {
    std::string name;
    engine::Wording caption;
    std::string icon;  // none if empty
    engine::Ref<engine::SceneObject> page;
  };
  std::vector<Tab> tabs;
  engine::TemplateRef look;
  float chosenScale = 1;  // of the chosen tab's caption
  engine::Event<int> onChange;

  int Chosen() const { return chosen; }
  void Choose(int index);  // as a touch does, and tells onChange even if it was chosen before
  void SetBadge(int index, int count);
  // A locked tab can't be chosen; a touch shows the reason as a toast. No reason opens it.
  void SetLock(int index, std::optional<engine::Wording> reason);

  void Created() override;

 private:
  engine::SceneObject& TabAt(int index) const { return *object->Children().at(index); }
  void ShowChosen();

  int chosen = 0;
  std::vector<std::optional<engine::Wording>> locks;
};

}  // namespace game::kit
