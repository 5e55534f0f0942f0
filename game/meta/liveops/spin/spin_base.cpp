/*
 * Builds a prize wheel, turns it onto a given slot and animates its pointer and lamps. Fill has to
 * run before a spin, since it makes the slots that ShowWinner looks up. Spin then drives one turn:
 * BeginTurn prepares it, a tween feeds TurnTo with degrees, and ShowWinner celebrates the slot.
 * TurnTo and ShowWinner only raise flick and excitement; Update lets both fade and draws from
 * them.
 */
#include "game/meta/liveops/spin/spin_base.h"

#include "engine/draw/properties.h"
#include "game/fx/sound_manager.h"
#include "game/net/session/ask.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"
#include "protocol/messages/reports.h"

namespace game::liveops {

void PrizeWheel::Fill(const rewards::Rewards& gifts) {
  for (int index = 0; index < kWheelSlots; ++index) {
    // A cell is cloned only while the list is short, so filling again reuses the cells. There must
    // be a gift for each slot, or at() throws.
    if (index == std::ssize(slots)) {
      engine::SceneObject& cell = Clone(*slotLook, {.parent = disc.Get(), .angle = -index * kSlotAngle});
      cell.name = engine::Name("Slot" + std::to_string(index));
      // Slot 0 lies at 90 degrees and the next ones follow at falling angles: with fourteen slots,
      // slot 1 is at about 64.3.
      cell.Get<engine::Frame>()->SetAnchoredPosition(engine::Direction(90 - index * kSlotAngle) * slotRadius);
      slots.emplace_back(&cell);
    }
    const kit::View cell(&Slot(index));
    cell.Get<kit::ItemInfoIcon>().Set(gifts.at(index));
    cell.OnClick("", {this, [kind = gifts[index].rewardItem] {
                        CanvasPopup::instance()->Show("ShowDialogItemInfo", kit::ItemInfoChoice{kind});
                      }});
  }
}

void PrizeWheel::BeginTurn() {
  // TurnTo counts pegs in unwrapped degrees, while the next turn starts from the wrapped angle.
  // After six rounds onto slot 3 the peg is 87; resetting it to 3 avoids a false tick at the
  // start.
  peg = static_cast<int>(std::lround(angle / kSlotAngle));
  engine::Tween(winLight).To(engine::kSpriteAlpha, 0, 0.2f).InRealTime();
}

void PrizeWheel::TurnTo(float degrees) {
  angle = std::fmod(degrees, 360.f);
  disc->SetAngle(angle);
  const int nearest = static_cast<int>(std::lround(degrees / kSlotAngle));
  // Stores the new peg and compares the old one, so several pegs passed in one step give a single
  // tick.
  if (std::exchange(peg, nearest) == nearest) return;
  flick = excitement = 1;
  SoundManager::PlaySoundUI("wheel_tick", false, true, 0.04f);
}

void PrizeWheel::ShowWinner(int slot) {
  excitement = 1.5f;
  burst->Play();
  engine::Tween(winLight).From(1.f).To(engine::kSpriteAlpha, 0.35f, 0.14f).BackAndForth(5).InRealTime();
  engine::Tween(Slot(slot)).PunchScale(0.4f, 0.5f, 4).InRealTime();
}

void PrizeWheel::Update() {
  const float seconds = engine::Clock::kTick;
  // The flick fades exponentially: a pointer thrown to 26 degrees is at about 6.4 after a tenth of
  // a second.
  flick *= std::exp(-14 * seconds);
  pointer->SetAngle(-26 * flick);
  excitement = std::max(0.f, excitement - seconds);
  lampPhase = std::fmod(lampPhase + seconds * (200 + 800 * excitement), 360.f);
  // The wave swings past both limits and is clamped, so the lamps hold fully lit or dark for a
  // while instead of only touching the extremes.
  evenLamps->color.a = engine::Clamp01(0.5f + engine::Direction(lampPhase).y);
  oddLamps->color.a = 1 - evenLamps->color.a;
}

DESCRIBE(PrizeWheel, disc, pointer, evenLamps, oddLamps, winLight, burst, slotLook, slotRadius);

engine::Routine SpinBase::Spin(Ref<PrizeWheel> wheel, int slot) {
  Report(protocol::Spin{});
  SoundManager::PlaySoundUI("SpinActive");
  wheel->BeginTurn();
  // The target counts from zero, not from where the disc rests. With the default fields slot 3
  // ends at 2160 + 77.1 degrees, which TurnTo wraps to 77.1.
  co_await engine::Tween(wheel)
      .Roll(wheel->Angle(), angle * slot + spinRound * 360.f, duration, &PrizeWheel::TurnTo)
      .Ease(curve)
      .InRealTime();
  wheel->ShowWinner(slot);
  SoundManager::PlaySoundUI("SpinEnd");
}

DESCRIBE(SpinBase, angle, curve, duration, spinRound, skeletalPanel);

}  // namespace game::liveops
