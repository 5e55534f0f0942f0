// One node of the talent tree, with the lines that lead to it: "chapter/parts/talent_node".
#pragma once

#include "engine/ui/image.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game::chapter {

enum class TalentLine { Main, Sub };
ENUM_NAMES(TalentLine, Main, Sub);

class TalentButtonUINew : public engine::Component {
 public:
  TalentLine talentLine = TalentLine::Sub;
  // They lead here from the node before it in its track, and to a main node also from the sub track.
  std::vector<engine::Ref<engine::Image>> talentParentLines;
  engine::Ref<engine::SceneObject> gobNoti, gobEffUnlocking;
  engine::Ref<engine::Image> rawBorder, rawBackground, rawIcon;

  void InitSub(int talentIndex);
  void InitMain(int treeLevel);
  void ShowState();  // locked, available or unlocked
  void PlayUnlock() { Run(Unlock()); }

  bool IsMain() const { return talentLine == TalentLine::Main; }
  TalentType Type() const { return talentType; }
  int Index() const { return talentIndex; }  // in its track
  bool IsUnlocked() const;

 private:
  engine::Routine Unlock();
  void Paint(engine::Color own, engine::Color fromSubTrack);

  TalentType talentType = TalentType::None;
  int talentIndex = 0;
};

}  // namespace game::chapter
