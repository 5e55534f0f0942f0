/*
 * Offers skills after a level-up and applies the one that is picked. Each LevelUp event puts the
 * popup into the shared queue; in its turn Show checks that the run is still on, and RealShow
 * draws the skills, fills the cards and opens the offer. The flag waitsForAnswer guards the rest:
 * a pick, the gold or the healing takes it down through Answer and starts Hide, while a reroll
 * takes it down and goes back to RealShow. The holds on time and movement last until Hide.
 */
#include "game/battle/survivor/offers/select_skill_popup.h"

#include "engine/particles/effect.h"
#include "engine/tween/tween.h"
#include "game/battle/field/holds.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/core/game_event_manager.h"
#include "game/core/ui/ui_extension.h"
#include "game/services/ads/chapter_ads_manager.h"
#include "game/state/chapter/talents/talent_manager.h"

namespace game {

using engine::Ease;
using engine::RealSeconds;
using engine::Tween;

DESCRIBE(SkillStarControl, on);
DESCRIBE(EachSelectSkill, selectSkillPopUp, startHeight, endHeight, type, starControl, PickedSkill);
DESCRIBE(SelectSkillPopUp, uiController, mainCg, skillCg, goldAndHealCg, skillPanel, startHeight, endHeight,
         eachSelect, goldReward, healReward, sfxShow, sfxPick, TakeGold, TakeHeal, OnRollBtnClick,
         OnVideRollBtnClick);

namespace {

ShipSurvivorSkillManager& Build() { return *ShipSurvivorSkillManager::Instance(); }

Tween GrowFrame(engine::Frame& frame, float height, float seconds) {
  return Tween(frame).Roll(frame.Height(), height, seconds, &engine::Frame::SetHeight).InRealTime();
}

}  // namespace

// --- A card ---

void SkillStarControl::SetStar(int lastIndex) {
  // Needs at least one star, since the clamp's upper bound is the last index. With five stars, an
  // index of 5 makes the fifth blink.
  const int last = std::clamp(lastIndex, 0, static_cast<int>(on.size()) - 1);
  for (int i = 0; i < std::ssize(on); ++i) on[i]->object->SetActive(i <= last);
  // This tween loops until ClearStar ends it.
  Tween(on.at(last))
      .To(&Image::color, engine::Color(1, 1, 1, 0), 0.75f)
      .Ease(Ease::Linear)
      .Loop()
      .InRealTime();
}

void SkillStarControl::ClearStar() {
  for (const Ref<Image>& star : on) {
    // The blink has to end before the color is reset, or it would go on writing its own. Cards are
    // used again for later offers, so Setup clears the stars before it sets new ones.
    engine::TweensOf(*star).End();
    star->color = {};
  }
}

void SkillStarControl::SetImage(const std::string& star) {
  for (const Ref<Image>& one : on) one->SetPicture(star);
}

void EachSelectSkill::Setup(const Skill& offered) {
  // Only the address is kept: the skill has to live at least until the card is picked, when Pick
  // reads it through Offered().
  skill = &offered;
  // The card shows the skill as it will be after the pick: level 2 is shown as 3, and a skill at
  // the top level stays there.
  const int level =
      std::clamp(Build().GetSkillLevel(offered) + 1, 1, ActiveSkill::MAX_LEVEL);  // that it gives
  const SkillLook& look = SkillLook::Of(offered, level);
  const kit::View card = object;
  object->SetActive(true);
  // From here to the effects the card is put back to its folded state, since an earlier offer may
  // have left it grown and dimmed.
  Get<engine::Frame>()->SetHeight(startHeight);
  Get<FadeGroup>()->Show(true);
  HideDetail();
  card.Get<engine::Effect>("Sparkle").Clear();
  card.Get<engine::Effect>("Picked").SetColor(look.color);

  card.SetPicture({}, look.frame);
  card.SetPicture("Kind", look.badge);
  card.Get<Image>("Icon").picture = offered.IconAt(level);
  card.SetText("Name", offered.name);
  card.Get<engine::Label>("Name").outlineColor = look.color;
  card.SetText("Description", offered.GetSkillLevelDescription(level));
  card.Show("New", !Build().Owns(offered));
  card.Show("Evolution", Build().IsMaxLevel(offered));
  ShowEvolveHint(card);

  starControl.ClearStar();
  starControl.SetImage(look.star);
  // The level held now serves as the index of the star to be gained: at level 2, stars 0 and 1
  // shine and star 2 blinks.
  starControl.SetStar(Build().GetSkillLevel(offered));
}

// A passive shows the skills that it lets evolve; weapons and drones only if they are owned.
void EachSelectSkill::ShowEvolveHint(kit::View card) const {
  // Stays empty for anything but a passive, which hides the hint.
  std::vector<const ActiveSkill*> helped;
  if (const auto* passive = dynamic_cast<const PassiveSkill*>(skill))
    helped = Build().skillLibrary->GetActiveSkillsCanEvolved(*passive);
  // A passive that helps a single weapon gives no hint, even if the weapon is owned. The test
  // comes before the filter below, so a longer list that shrinks to one weapon still shows it.
  if (helped.size() == 1 && helped[0]->IsWeaponSkill()) helped.clear();
  std::erase_if(helped, [](const ActiveSkill* one) {
    return one->Type() != Skill::SkillType::ACTIVE && !Build().Owns(*one);
  });
  card.Show("Hint", !helped.empty());
  size_t index = 0;
  for (SceneObject* icon : card.Find("Helped").Children()) {
    icon->SetActive(index < helped.size());
    if (index < helped.size()) icon->Get<Image>()->picture = helped[index++]->icon;
  }
}

// The flash takes 0.25 seconds and the growth 0.2, so the card is done within the half second that
// RealShow waits before it accepts clicks.
Routine EachSelectSkill::Reveal() {
  co_await Tween(kit::View(object).Get<Image>("Icon"))
      .To(&Image::flash, 0, 0.25f)
      .From(1.f)
      .Ease(Ease::Linear)
      .InRealTime();
  co_await ShowDetail();
}

Routine EachSelectSkill::ShowDetail() {
  kit::View(object).Show("Details", true);
  co_await GrowFrame(*Get<engine::Frame>(), endHeight, 0.2f).Ease(Ease::InOutBack);
  kit::View(object).Get<engine::Effect>("Sparkle").Play();
}

void EachSelectSkill::HideDetail() { kit::View(object).Show("Details", false); }

Routine EachSelectSkill::RandomSkillImg() {
  const double until = engine::Time().realTime + 0.5;
  for (int tick = 1; !type.empty() && engine::Time().realTime < until; ++tick) {
    if (tick % 5 == 0) kit::View(object).Get<Image>("Icon").picture = engine::App().showRandom.Pick(type);
    co_await engine::NextTick();
  }
}

void EachSelectSkill::PickedSkill() { selectSkillPopUp->Pick(*this); }

void EachSelectSkill::DisableWhenPickedSkill(const EachSelectSkill& picked) {
  const kit::View card = object;
  Get<FadeGroup>()->interactable = false;
  card.Get<engine::Effect>("Sparkle").Stop();
  // Cards are told apart by address, so just the picked one plays its effect and the others fade
  // to 0.3.
  if (&picked == this) return card.Get<engine::Effect>("Picked").Play();
  Tween(Get<FadeGroup>()).To(&FadeGroup::alpha, 0.3f, 0.15f).InRealTime();
}

// --- The offer ---

void SelectSkillPopUp::Created() {
  GameEventManager::StartListening(EventString::LevelUp, this, &SelectSkillPopUp::Register);
  UIExtension::HideImmedialyCanvas(mainCg.Get());
}

void SelectSkillPopUp::Start() {
  using chapter::TalentManager;
  // The comparison becomes 1 or 0, so the talent gives one free reroll for the run.
  freeRollNumber = TalentManager::Instance()->GetTalentValue(chapter::TalentType::AnotherChance) ==
                   TalentManager::kUnlocked;
}

void SelectSkillPopUp::Register() {
  if (ShipSurvivorSkillManager::IsExistInstance()) uiController->RegisterToQueue(*this);
}

Routine SelectSkillPopUp::Show() {
  // Clicks are held off during the delay too, which is why the early exit below has to end this
  // hold itself.
  noClicks = PreventClick().Ask();
  co_await RealSeconds(1);
  if (ChapterGameplayManager::Instance()->State != GameplayState::Playing) {
    noClicks.End();
    co_return uiController->DeregisterFromQueue(*this);
  }
  // The buttons are set here and not in RealShow, so after a reroll they stay hidden until the
  // next offer.
  ShowRerollButtons(Build().GetSkillLeftToPick() > 0);
  co_await RealShow();
}

Routine SelectSkillPopUp::RealShow() {
  // Asked for again because a reroll comes in after the clicks were freed.
  noClicks = PreventClick().Ask();
  still = engine::Time().scale.Ask(0);
  shipStands = DisableMove().Ask();
  GameEventManager::TriggerEvent(EventString::ShowSkills);
  sfxShow.PlaySound();
  UIExtension::ShowCanvas(mainCg.Get());
  skillPanel->SetHeight(startHeight);
  UIExtension::HideImmedialyCanvas(skillCg.Get());
  UIExtension::HideImmedialyCanvas(goldAndHealCg.Get());
  ShipSurvivorSkillManager::Skills offered = Build().RandomThreeSkill();
  // With three cards and two skills left, the third draw is cut off. With none left the list is
  // empty, and the gold and healing open in place of the cards.
  offered.resize(std::min<size_t>(eachSelect.size(), Build().GetSkillLeftToPick()));  // the rest are repeats
  kit::View(object).SetText("Headline/Title",
                            engine::Wording::Key(offered.empty() ? "run-choose-reward" : "run-choose-skill"));
  co_await GrowFrame(*skillPanel, endHeight, 0.3f).Ease(Ease::Linear);

  UIExtension::ShowCanvas(offered.empty() ? goldAndHealCg.Get() : skillCg.Get());
  for (size_t i = 0; i < eachSelect.size(); ++i) {
    // Setup switches a card on again, so those without a skill stay hidden.
    eachSelect[i]->object->SetActive(false);
    if (i >= offered.size()) continue;
    eachSelect[i]->Setup(*offered[i]);
    eachSelect[i]->StartRandom();
  }
  co_await RealSeconds(offered.empty() ? 0.2f : 0.5f);
  noClicks.End();
  // Set last: until the cards are revealed neither an answer nor a reroll gets through.
  waitsForAnswer = true;
}

bool SelectSkillPopUp::Answer() {
  // The first answer takes the flag, so a second click on this or another reward gains nothing.
  if (!std::exchange(waitsForAnswer, false)) return false;
  sfxPick.PlaySound();
  // Hide begins with a wait of half a second, so the caller applies the reward and starts its
  // effect before the popup closes.
  Run(Hide());
  return true;
}

void SelectSkillPopUp::Pick(EachSelectSkill& card) {
  if (!Answer()) return;
  for (const Ref<EachSelectSkill>& each : eachSelect) each->DisableWhenPickedSkill(card);
  Build().LevelUpSkill(*card.Offered());
}

void SelectSkillPopUp::TakeGold() {
  if (!Answer()) return;
  kit::View(object).Get<engine::Effect>("Gold/Picked").Play();
  GameEventManager::TriggerIntEvent(EventString::Gold, goldReward);
  GameEventManager::TriggerEvent(EventString::GoldCounted);
}

void SelectSkillPopUp::TakeHeal() {
  if (!Answer()) return;
  kit::View(object).Get<engine::Effect>("Heal/Picked").Play();
  // Without a living ship the offer still closes, but nothing is healed.
  if (IShipPowers* ship = ShipPowers(); ship && !Ship()->IsDead())
    ship->ChangeHealthCurrentByRatio(RunStats()->HealAmount(healReward));
}

Routine SelectSkillPopUp::Hide() {
  co_await RealSeconds(0.5f);
  still.End();
  shipStands.End();
  UIExtension::HideCanvas(mainCg.Get());
  GameEventManager::TriggerEvent(EventString::HideSkills);
  // The gameplay manager counts its unanswered level-ups down on this event, so it has to be
  // raised once for each offer that was answered.
  GameEventManager::TriggerEvent(EventString::SkillPicked);
  uiController->DeregisterFromQueue(*this);
}

// --- Rerolls: one in an offer ---

SelectSkillPopUp::RerollState SelectSkillPopUp::RollState() const {
  // The free reroll goes first; videos are offered once it is spent.
  return freeRollNumber > 0 ? RerollState::Free : vidRollNumber > 0 ? RerollState::Video : RerollState::None;
}

void SelectSkillPopUp::ShowRerollButtons(bool offered) {
  const kit::View parts = object;
  parts.Show("Reroll", offered && RollState() == RerollState::Free);
  parts.Show("RerollVideo", offered && RollState() == RerollState::Video &&
                                ChapterGameplayManager::Instance()->Level >= kVideoRerollFromLevel);
  parts.SetText("Remaining", engine::Format("{0}/{1}", vidRollNumber, kVideoRerolls));
}

void SelectSkillPopUp::OnRollBtnClick() {
  if (!waitsForAnswer) return;
  --freeRollNumber;
  Reroll();
}

void SelectSkillPopUp::OnVideRollBtnClick() {
  if (!waitsForAnswer) return;
  // The count goes down in VideoWatched and not here, so a video that doesn't report back costs no
  // reroll.
  services::ChapterAdsManager::Instance()->ShowVideoAds(services::VideoPos::RerollSkill,
                                                        {this, &SelectSkillPopUp::VideoWatched});
}

void SelectSkillPopUp::VideoWatched() {
  // Asked again because the offer may have been answered while the video was on; then the reroll
  // isn't spent.
  if (!waitsForAnswer) return;
  --vidRollNumber;
  Reroll();
}

void SelectSkillPopUp::Reroll() {
  // Closed before the new draw starts, so no pick can land on a card that is about to be filled
  // anew.
  waitsForAnswer = false;
  ShowRerollButtons(false);
  Run(RealShow());
}

}  // namespace game
