/*
 * Builds one child per tab from a template and keeps exactly one index chosen. That index ties
 * together the tab's data, its lock and its child object, so their order must stay the same.
 * Touches and outside callers both go through Choose, which checks the lock, redraws and then
 * raises onChange.
 */
#include "game/ui/kit/widgets/tabs.h"

#include "engine/object/game.h"
#include "engine/ui/label.h"
#include "game/ui/kit/view.h"
#include "game/ui/kit/widgets/marks.h"
#include "game/ui/notices/toasts.h"

namespace game::kit {

void Tabs::Created() {
  // SetLock writes into this list, so it needs its full size before the loop.
  locks.resize(tabs.size());
  for (int index = 0; const Tab& tab : tabs) {
    engine::SceneObject& made = Clone(*look, {.parent = object});
    made.name = tab.name;
    const View view(&made);
    view.SetText("Text", tab.caption);
    SetLock(index, {});
    view.OnClick({}, {this, [this, index] {
                        if (index != chosen) Choose(index);
                      }});
    ++index;
  }
  ShowChosen();
}

void Tabs::Choose(int index) {
  // A refused choice leaves the chosen tab as it was and raises nothing.
  if (const auto& reason = locks.at(index)) return ToastManager::Refuse(reason->Now());
  chosen = index;
  ShowChosen();
  onChange.Raise(index);
}

void Tabs::ShowChosen() {
  for (int index = 0; const Tab& tab : tabs) {
    const View view(&TabAt(index));
    const bool isChosen = index++ == chosen;
    view.Show("Chosen", isChosen);
    view.Get<engine::Label>("Text").color = engine::Palette::Of(isChosen ? "text" : "soft");
    view.Find("Text").SetScale(isChosen ? chosenScale : 1);
    // Pages are compared, not indexes: when two tabs share a page, the one not chosen must not
    // hide it.
    if (tab.page) tab.page->SetActive(tab.page == tabs[chosen].page);
  }
}

void Tabs::SetBadge(int index, int count) { View(&TabAt(index)).Get<Badge>("Badge").SetCount(count); }

void Tabs::SetLock(int index, std::optional<engine::Wording> reason) {
  const View view(&TabAt(index));
  // The lock takes the place of the tab's own icon, which comes back when the reason is cleared.
  const std::string icon = reason ? "icons/lock" : tabs[index].icon;
  view.Show("Icon", !icon.empty());
  if (!icon.empty()) view.SetPicture("Icon", icon);
  locks[index] = std::move(reason);
}

DESCRIBE(Tabs::Tab, name, caption, icon, page);
DESCRIBE(Tabs, tabs, look, chosenScale, onChange, Choose);

}  // namespace game::kit
