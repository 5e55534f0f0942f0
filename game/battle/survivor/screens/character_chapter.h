// Shows beside the ship what the run gains: a new level, and experience from a pickup.
#pragma once

#include "engine/object/template.h"
#include "engine/ui/label.h"
#include "game/fx/sound_fx.h"

namespace game {

class CharacterChapter : public engine::Component {
 public:
  engine::TemplateRef levelUpParticle, selectedParticle;
  engine::TemplateRef levelUpParticle2;         // comes with the banner
  engine::Ref<engine::Label> characterLevelUp;  // the banner
  engine::TemplateRef luckyTrain;               // also for experience from a pickup
  engine::Ref<engine::Label> plusExpTxt;
  engine::TemplateRef plusExp;  // stored only
  SoundFxToPlay sfxLevelUp;

  void Created() override;
  void LateUpdate() override;

 private:
  void StartLevelUp();
  void LeveledUp();
  void ShowPicked();
  void LuckyTrainPar();
  void PlusExp();
  void HidePlusExp() { plusExpTxt->object->SetActive(false); }
  engine::Routine ShowBanner();
  engine::RunningRoutine showing;
};

}  // namespace game
