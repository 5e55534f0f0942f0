// The guided battle's hints, assets/templates/Tut/: one for moving, which holds the enemies back until the
// first touch, and spoken ones, which slow the battle down for five seconds. The one for moving also comes in
// stages and runs.
#pragma once

#include "engine/event/token.h"
#include "engine/object/template.h"
#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"
#include "game/state/progress/stages/tutorial_manager.h"

namespace game {

using progress::TutMode;

// The speech bubbles of the adviser and of the boss.
class TutorialGameplayPanel : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> canvasGroupAI, canvasGroupBoss;

  void SetTutTxt(TutMode mode);  // only healing has a text; for the others the battle just slows
  void SetTutTxtBoss();
  void HideCanvas();

 private:
  void Say(engine::FadeGroup& bubble, const std::string& text);
};

class TutorialGameplayController : public Singleton<TutorialGameplayController> {
 public:
  engine::Ref<engine::SceneObject> tutParent, btnSkipTut;
  engine::TemplateRef tutPrefab, healHint;
  engine::Event<> ResumeFromTut;
  TutMode currentTutMode = TutMode::Move;

  void PassInTutMode(TutMode mode);
  void PassInTutModeBoss();
  void SetPause(bool slow);
  void ForceResume();  // without raising ResumeFromTut
  void SkipTutorial();

  void Start() override;

 private:
  TutorialGameplayPanel& Panel();
  engine::Routine HintAtFirstHeart();
  engine::Routine ResumeLater();
  void Resume();

  engine::Ref<TutorialGameplayPanel> tut;
  engine::RunningRoutine delayResume;
  engine::Token slowed, asking, holdsFire;
};

// One hint, on the object that it is about. It shows once, and only before stage 1 is passed.
class TutorialGameplayObject : public engine::Component {
 public:
  TutMode tutMode = TutMode::Move;
  engine::Ref<engine::SceneObject> hand, tutTxt, tutPar;  // optional
  float glowValue = 1.2f, time = 0.5f;                    // the effect's pulse: its scale, and its seconds

  void Enabled() override;
  void Disabled() override;

 private:
  engine::Routine Teach();
  void ShowParts(bool shown);

  engine::Token shipStands, clockStands;
};

}  // namespace game
