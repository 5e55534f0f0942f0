/*
 * Draws one talent node from the tree's config and the player's progress. InitSub or InitMain
 * binds the node to a talent, then ShowState picks its badge, icon and colours. It asks
 * TalentManager afresh on each call, so the node keeps no unlock state of its own. Unlock plays
 * the change as a coroutine and ends in ShowState.
 */
#include "game/meta/chapter/talents/talent_button.h"

#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "game/core/constants.h"
#include "game/fx/sound_manager.h"
#include "game/ui/kit/view.h"

namespace game::chapter {

DESCRIBE(TalentButtonUINew, talentLine, talentParentLines, gobNoti, gobEffUnlocking, rawBorder, rawBackground,
         rawIcon);

constexpr engine::Color colorTalentMainLineActive{1, 1, 2 / 255.f};

static const TalentConfigAsset& TalentTree() { return TalentManager::Instance()->Config(); }

void TalentButtonUINew::InitSub(int index) {
  talentIndex = index;
  talentType = TalentTree().GetSubTalentConfig(index).talentType;
  rawBorder->picture = TalentTree().ttureBoderTalentSub;
  rawBackground->picture = TalentTree().ttureBGTalentSub;
  kit::View(object).SetText("Caption", TalentTree().GetEffect(talentType, index));
  ShowState();
}

// Takes a tree level, not an index as InitSub does; the config gives the index in the main track.
void TalentButtonUINew::InitMain(int treeLevel) {
  const MainTalentConfig talent = TalentTree().GetMainTalentConfigByLevel(treeLevel);
  talentIndex = talent.index;
  talentType = talent.talentType;
  // The line must reach down to the previous main node, at 600 units a level: from level 2 to
  // level 5 it is 3 * 600 = 1800 long.
  const int levels = treeLevel - TalentTree().GetTalentLevelMainPreviousNode(treeLevel);
  talentParentLines[0]->Get<engine::Frame>()->SetSize({70, 600.f * levels});
  rawBorder->picture = TalentTree().ttureBoderTalentMain;
  rawBackground->picture = TalentTree().ttureBGTalentMain;
  kit::View(object).SetText("Caption", TalentTree().GetTalentName(talentType));
  ShowState();
}

bool TalentButtonUINew::IsUnlocked() const {
  const TalentDynamicData& progress = TalentManager::Instance()->Data();
  return IsMain() ? progress.isTalentMainUnlocked(talentIndex) : progress.isSubTalentUnlocked(talentIndex);
}

void TalentButtonUINew::ShowState() {
  const TalentManager& talents = *TalentManager::Instance();
  const bool isAvailable =
      IsMain() ? talents.isTalentMainUnlockAvail(talentIndex) : talents.isTalentSubUnlockAvail(talentIndex);
  gobNoti->SetActive(isAvailable);
  rawIcon->picture =
      IsUnlocked() ? TalentTree().GetTalentIconOn(talentType) : TalentTree().GetTalentIconOff(talentType);
  // Tested before isAvailable, so an unlocked node gets its full colours whatever the availability
  // check says.
  if (IsUnlocked()) {
    Paint(IsMain() ? colorTalentMainLineActive : Const::colorTalentSubLineActive,
          Const::colorTalentSubLineActive);
  } else if (isAvailable) {
    Paint(IsMain() ? Const::colorTalentMainLinePartActive : Const::colorTalentSubLinePartActive,
          Const::colorTalentSubLinePartActive);
  } else {
    Paint(Const::colorTalentLineDeActive, Const::colorTalentLineDeActive);
  }
}

// Needs at least one parent line. The second exists just on nodes that the sub track also leads
// to, hence the size check.
void TalentButtonUINew::Paint(engine::Color own, engine::Color fromSubTrack) {
  rawBorder->color = talentParentLines[0]->color = own;
  if (talentParentLines.size() > 1) talentParentLines[1]->color = fromSubTrack;
}

engine::Routine TalentButtonUINew::Unlock() {
  SoundManager::PlaySound("upgrade");
  gobNoti->SetActive(false);
  rawIcon->picture = TalentTree().GetTalentIconOn(talentType);
  co_await engine::Tween(rawIcon->object).ScaleTo(1.5f, 0.1f);
  gobEffUnlocking->SetActive(true);
  co_await engine::Tween(rawIcon->object).ScaleTo(1, 0.2f);
  // Paints border and lines once the icon is back to size. Progress must already count the talent
  // as unlocked, or this would put the unlit icon back.
  ShowState();
}

}  // namespace game::chapter
