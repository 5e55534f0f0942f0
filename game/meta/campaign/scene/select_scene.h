// The scene "NEW_SelectLevel": four groups side by side on a sliding layer, and the tab bar that chooses one.
// Each group is a template of its own, which is active only while it is on show.
#pragma once

#include "engine/ui/frame.h"
#include "game/core/singletons.h"

namespace game::campaign {

class BottomSelectUI : public Singleton<BottomSelectUI> {
 public:
  enum class Group { Null, Campaign, Boss, Heroic, DailyChallenge };

  engine::Ref<engine::Frame> layer;         // its children are the groups, in their order
  engine::Ref<engine::SceneObject> tabBar;  // has a child of each group's name
  engine::Ref<engine::SceneObject> requireDownloadAssetPopup;
  Group currentGroup = Group::Null;

  void ShowCampaignGroup();
  void ShowBossGroup() { Visit(Group::Boss); }
  void ShowHeroicGroup() { Visit(Group::Heroic); }
  void ShowDailyChallengeGroup() { openingChallenges = Run(OpenChallenges()); }
  void ShowGroup(Group group);
  // What their tabs do while they are locked.
  void OnClickLockBossMode();
  void OnClickLockHeroic();
  engine::Routine CheckAssetDependencyAsync();  // offers the next world's download, if it is due
  void DownloadMoreAssetAsync();

  void Start() override;

 private:
  engine::Routine OpenChallenges();
  void Visit(Group group);
  engine::Routine Welcome(Group group);
  void SlideTo(engine::SceneObject& page, bool isFurther);

  static constexpr float kPageWidth = 720;
  float firstPage = 0, lastPage = -kPageWidth;  // where on the layer the groups on show begin and end
  engine::RunningRoutine openingChallenges;
  std::string downloadDataLabel;
  int64_t downloadSize = 0;
};
ENUM_NAMES(BottomSelectUI::Group, Null, Campaign, Boss, Heroic, DailyChallenge);

}  // namespace game::campaign
