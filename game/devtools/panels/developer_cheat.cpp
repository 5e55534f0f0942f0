/*
 * Keeps one set of developer panels alive across scenes and decides whether they are visible. Each
 * loaded scene first resets the visibility and then tells the panels which scene it is. Unless
 * they are shown at once, they stay hidden until the connection is ready and the account's id is
 * found in the settings; a long press or a request from the home can repeat that check.
 */
#include "game/devtools/panels/developer_cheat.h"

#include "engine/ui/touch.h"
#include "engine/value/text.h"
#include "game/data/account/account_information.h"
#include "game/data/settings.h"
#include "game/devtools/panels/panel.h"
#include "game/net/session/session_waits.h"
#include "game/state/progress/home/home_hub.h"

namespace game::devtools {

using namespace engine;

void KeepPanels(Game& game, bool atOnce) {
  game.scenes.loaded.Add(&game, [atOnce](const std::string& scene) {
    auto* cheat = Objects().FindFirst<DeveloperCheat>();
    if (!cheat) {  // at the start, and after a restart
      SceneObject& panels = Clone(*TemplateRef("devtools/panels"));
      App().scenes.Keep(panels);
      cheat = panels.Get<DeveloperCheat>();
    }
    cheat->BeginScene(atOnce);
    for (Panel* panel : cheat->object->GetAll<Panel>()) panel->EnterScene(scene);
  });
}

void DeveloperCheat::Created() { home::DeveloperToolsAsked().Add(this, &DeveloperCheat::Show); }

void DeveloperCheat::BeginScene(bool atOnce) {
  // Ends a wait for the login left from the scene before, so that waits do not pile up.
  StopRoutines();
  SetShown(atOnce);
  if (!atOnce) Run(ShowAfterLogin());
}

Routine DeveloperCheat::ShowAfterLogin() {
  co_await WaitForSecondCache::GetWaitUntilConnectReady();
  Show(AccountInfomation::CurrentID());
}

void DeveloperCheat::Show(std::string id) {
  for (const std::string& listed : Split(TheSettings().developerIds, ",")) {
    // An unlisted id changes nothing, so this never hides the panels. Trimming lets "12, 15" match
    // "15", and the test for an empty id keeps an empty list entry from matching an account that
    // has no id yet.
    if (!id.empty() && Trim(listed) == id) SetShown(true);
  }
}

void DeveloperCheat::SetShown(bool on) {
  for (const Ref<SceneObject>& one : gobShow) one->SetActive(on);
}
DESCRIBE(DeveloperCheat, gobShow);

// An invisible button that asks for the panels when it is held.
class DeveloperBtnCheat : public Component, public Touchable {
 public:
  bool TakesPress() override { return true; }
  void Pressed(const Touch&) override { isPress = true; }
  void Released(const Touch&) override { isPress = false, time = 0; }
  void Cancelled(const Touch& touch) override { Released(touch); }

  void Update() override {
    if (isPress) time += Clock::kTick;
    // Repeats at each update until the button is released, which is harmless since Show only
    // switches on.
    if (time >= 7) DeveloperCheat::Instance()->Show(AccountInfomation::CurrentID());
  }

 private:
  float time = 0;
  bool isPress = false;
};
DESCRIBE(DeveloperBtnCheat);

}  // namespace game::devtools
