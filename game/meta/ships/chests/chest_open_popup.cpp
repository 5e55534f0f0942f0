// The show of one chest: it bursts open, its rewards spin to their places, and the item is revealed last.
#include "engine/draw/properties.h"
#include "engine/particles/effect.h"
#include "engine/skeleton/skeleton.h"
#include "game/fx/sound_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

// PlayOpening runs the show and ends in CompleteOpenChest. A skip stops that routine, jumps the
// animations to their end and calls the same method, so both ways finish alike.
class ChestOpenPopUp : public PopUpBase, public Takes<ChestShow> {
 public:
  Ref<engine::Skeleton> normalChest, mythChest;
  Ref<engine::SceneObject> startPos, tapPanel, tapSkipPanel;
  std::array<Ref<engine::SceneObject>, 6> allDesPos;  // the item's place first
  engine::Name openAnim, openEndedAnim;
  std::array<engine::Name, protocol::kRarities> skins;
  std::array<engine::Color, protocol::kRarities> rareColors;
  Ref<engine::Label> chestCountTxt;
  Ref<engine::Image> effectImg, rotationImg;
  Ref<engine::Effect> gathering, burst, reveal;
  float effectDur = 1;

  void SetUp(const ChestShow& show) override {
    mainReward = show.mainReward;
    unseen = {show.secondaryRewards, {mainReward.id}};
    chest = show.isNormalChest ? normalChest : mythChest;
    OpenPopup(0, 0);
    chest->object->SetActive(true);
    // Items of TierSS and above get the last skin whatever their rarity; the others use their
    // rarity as the index.
    chest->SetSkin(mainReward.tier >= ItemTier::TierSS ? skins.back() : skins.at(Grade()));
    // The burst follows the animation's own event and not a timer. Any event of the skeleton sets
    // it off, since its content is not looked at.
    chest->happened.Add(this, [this](const engine::SkeletonEvent&) { Burst(); });
    // Number 3 shows 3/10; zero or less leaves the label empty.
    chestCountTxt->SetText(show.number > 0 ? engine::Format("{0}/10", show.number) : "");
    SoundManager::PlaySoundUI(show.isNormalChest ? "OpenRareChest" : "OpenMythicalChest");

    mainRewardComp = &kit::EquipmentUiInfo::Make(*startPos, mainReward);
    mainRewardComp->HideAlpha();
    // The item has to come first, because PlayOpening pairs this list with allDesPos by index.
    // With six places, at most five secondary rewards fit before at() throws.
    allRewardGob = {mainRewardComp->object};
    for (const auto& [kind, amount] : show.secondaryRewards) {
      kit::ItemInfoIcon& icon = kit::ItemInfoIcon::Make(*startPos, kind);
      icon.ShowNum(kind, true, amount);
      allRewardGob.push_back(icon.object);
    }
    opening = Run(PlayOpening());
  }

  // Of the rays and the glow behind the item. None hides them.
  void SetColor(ItemRarity rarity) {
    effectImg->color = rotationImg->color =
        rarity == ItemRarity::None ? engine::Color{1, 1, 1, 0} : rareColors.at(static_cast<size_t>(rarity));
  }

  void OnSkipBtnClick() {
    // PlayOpening adds its flights before its first wait, so completing them puts the rewards in
    // their final places.
    for (engine::RunningTween& flight : flights) flight.Complete();
    tapSkipPanel->SetActive(false);
    opening.Stop();
    // Has to come before CompleteOpenChest, whose closing sound it would otherwise cut off.
    SoundManager::StopSoundUI();
    gathering->Clear();
    chest->Play(openEndedAnim, {.loop = true});
    CompleteOpenChest();
  }

  void CompleteOpenChest() {
    // Only the first call goes on, so the rewards are removed and the reveal is played once.
    if (std::exchange(isComplete, true)) return;
    rewards::Arrivals::Remove(unseen);
    mainRewardComp->ShowAlpha(0.2f);
    // Gives both images the rarity's colour. The tween below then fades effectImg out, while
    // rotationImg keeps its colour.
    SetColor(mainReward.rarity);
    engine::Tween(effectImg).To(engine::kSpriteAlpha, 0, effectDur).Ease(engine::Ease::Linear);
    reveal->SetColor(rareColors.at(Grade()));
    reveal->Play();

    // The tap panels change over half a second after the reveal, not together with it.
    After(0.5f, &ChestOpenPopUp::OfferClose);
    SoundManager::PlaySoundUI("OpenChest_End");
    ChestManager::Get().onChestRevealed.Raise();
  }

 private:
  int Grade() const { return static_cast<int>(mainReward.rarity); }

  engine::Routine PlayOpening() {
    using engine::Tween;
    chest->Play(openAnim);
    chest->Queue(openEndedAnim, {.loop = true});
    gathering->SetColor(rareColors.at(Grade()));
    gathering->Play();
    const float length = chest->Length(openAnim);
    const int count = static_cast<int>(allRewardGob.size());
    for (int k = count - 1; k >= 0; --k) {
      engine::SceneObject& reward = *allRewardGob[k];
      // The last reward starts first and the item last. With four rewards, number 3 leaves 0.2
      // seconds before the opening animation ends and the item 0.1 seconds after it.
      const float delay = length + 0.1f - 0.1f * k, seconds = k == 0 ? 1 : 0.5f;
      // The item makes 14 turns in three seconds, the others 8 in one. The sign makes places 4 and
      // 5 spin the other way.
      const float spin = 360.f * (k == 0 ? 14 : 8) * (k < 4 ? -1 : 1);
      // At scale 0 a reward stays unseen at the start until its delay has passed.
      reward.SetScale(0);
      flights.push_back(Tween(reward).ScaleTo(k == 0 ? 1.55f : 1, seconds).Delay(delay));
      // The rewards are children of startPos, so the target's world position is turned into its
      // local space.
      flights.push_back(
          Tween(reward).MoveTo(startPos->ToLocal(allDesPos.at(k)->WorldPosition()), seconds).Delay(delay));
      flights.push_back(Tween(reward)
                            .TurnBy(engine::Vec3{0, spin, 0}, k == 0 ? 3 : 1)
                            .Ease(engine::Ease::OutQuint)
                            .Delay(delay));
    }
    // With four rewards this waits 2.4 seconds beyond the animation. The item has landed by then
    // but turns slowly until 3.1, so the reveal begins during the end of its spin.
    co_await engine::Seconds(length + 0.1f * count + 2);
    CompleteOpenChest();
  }

  void Burst() {
    burst->SetColor(rareColors.at(Grade()));
    burst->Play();
    engine::Tween(chest->object).ShakePosition(0.14f, 0.4f);
  }

  void OfferClose() {
    tapPanel->SetActive(true);
    tapSkipPanel->SetActive(false);
  }

  ItemData mainReward;
  rewards::Claimed unseen;  // until the chest is open: whoever closes it earlier is shown this by the shop
  Ref<engine::Skeleton> chest;
  Ref<kit::EquipmentUiInfo> mainRewardComp;
  std::vector<Ref<engine::SceneObject>> allRewardGob;
  std::vector<engine::RunningTween> flights;
  engine::RunningRoutine opening;
  bool isComplete = false;
};
DESCRIBE(ChestOpenPopUp, normalChest, mythChest, startPos, tapPanel, tapSkipPanel, allDesPos, openAnim,
         openEndedAnim, skins, rareColors, chestCountTxt, effectImg, rotationImg, gathering, burst, reveal,
         effectDur, OnSkipBtnClick);

}  // namespace game::ships
