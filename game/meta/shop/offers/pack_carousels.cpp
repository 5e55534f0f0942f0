/*
 * Runs a row of pack cards: which cards are on, which page is in view and which arrows work.
 * Enabled only raises a flag, and the next Update, or an earlier MoveToStonePack, does the set-up
 * in onInit. That matches the family's statuses to the cards by position. Arrows, drags and
 * purchases then move the row through Slide, which also updates the current page, so that the next
 * step counts from there.
 */
#include "game/meta/shop/offers/pack_carousels.h"

#include "engine/tween/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/properties.h"
#include "game/core/ui/ui_extension.h"

namespace game::shop {

namespace {
// By the page step, page 2 would lie at -1520. The stone row goes to -1521 instead.
constexpr float kPageStep = 760, kLastStonePage = -1521, kCarouselHeight = 350;
}

DESCRIBE(PackCarousel, family, scrollRect, Next, Back, OnEndDrag, ShowPage, MoveToStonePack);

// The cards wake after their row, so they are filled in its first update.
void PackCarousel::Enabled() { needsSetUp = true; }

// Inactive cards have to be in the list, as onInit switches them on and pairs cards with statuses
// by index.
std::vector<BaseInappPackButton*> PackCarousel::Cards() const {
  return scrollRect->content->object->AllBelow<BaseInappPackButton>(true);
}

// Arrows appear from two active packs on, as a single page has nowhere to turn.
int PackCarousel::LoadStatuses() {
  const InappPackReqManager& offers = *InappPackReqManager::Instance();
  buttonStatus = family == Family::Starter ? offers.GetStarterPackIndexActive()
                 : family == Family::Zarn  ? offers.GetZarnPackIndexActive()
                 : family == Family::Stone ? offers.GetStonePackIndexActive()
                                           : offers.GetDailySaleIndexActive();
  activeCount = static_cast<int>(std::ranges::count(buttonStatus, true, &ButtonPackStatus::isActive));
  ShowArrows(activeCount > 1);
  return activeCount;
}

void PackCarousel::onInit() {
  needsSetUp = false;
  if (family == Family::Stone) engine::LogInfo("onInit pack Stone");
  Get<engine::Frame>()->SetHeight(LoadStatuses() > 0 ? kCarouselHeight : 0);
  Slide(0, 0);
  // Gives each card a status to read even when the offers return fewer than there are cards.
  buttonStatus.resize(Cards().size());
  for (int index = 0; BaseInappPackButton * card : Cards()) {
    const ButtonPackStatus status = buttonStatus[index];
    if (auto* stones = card->As<InappStonePackButton>()) stones->isPackLoss = index == stonePackLoss;
    ++index;
    // Tweens left from the last exit must end before SetActive, because their end handlers switch
    // the card off.
    engine::TweensOf(*card->object).End();
    engine::TweensOf(*card->Get<engine::FadeGroup>()).End();
    card->object->SetActive(status.isActive);
    if (!status.isActive) continue;
    card->SetInfoShop(status.isBuyAvail);
    // SetInfoShop has begun a fade-in, which is cut short here. The scale undoes the 0.9 or 0 that
    // an exit left behind.
    UIExtension::AppearNow(*card->Get<engine::FadeGroup>());
    card->object->SetScale(1);
  }
}

void PackCarousel::onOut() {
  ShowArrows(false);
  for (BaseInappPackButton* card : Cards()) card->onOutForQuitTab();
  if (family == Family::Zarn) Get<engine::Frame>()->SetHeight(0);
}

// With packs left the row returns to its first page. With none it keeps its width and folds to
// height 0.
void PackCarousel::RecheckPackActive() {
  if (LoadStatuses() > 0) return Slide(0, 0);
  engine::Frame& frame = *Get<engine::Frame>();
  engine::Tween(frame).To(engine::kSize, {frame.Width(), 0}, 0.2f).InRealTime();
}

void PackCarousel::MoveToStonePack(int index) {
  // A set-up still pending would otherwise run in the next Update and slide back to page 0.
  if (needsSetUp) onInit();
  stonePackLoss = index;
  Slide(index, 0.1f, Pace::GameTime);
}

void PackCarousel::Turn(int by) {
  // With three packs, Next on page 2 gives 3 and is held at 2. The inner max keeps the upper bound
  // from falling below 0 when no pack is active.
  Slide(std::clamp(indexCurrent + by, 0, std::max(activeCount - 1, 0)), 0.2f);
}

// Stops the scroll view's own movement first, so it can't pull against the tween. ShowPage runs at
// once, not at the end of the slide.
void PackCarousel::Slide(int page, float seconds, Pace pace) {
  scrollRect->Stop();
  const float x = family == Family::Stone && page == 2 ? kLastStonePage : -kPageStep * page;
  if (pace == Pace::RealTime)
    engine::Tween(scrollRect->content).To(engine::kAnchoredX, x, seconds).InRealTime();
  else
    engine::Tween(scrollRect->content).To(engine::kAnchoredX, x, seconds);
  ShowPage(page);
}

void PackCarousel::ShowPage(int page) {
  indexCurrent = page;
  const kit::View parts(object);
  parts.Get<engine::Button>("Previous").SetInteractable(page != 0);
  parts.Get<engine::Button>("Next").SetInteractable(page + 1 != activeCount);
}

void PackCarousel::ShowArrows(bool on) {
  for (const char* arrow : {"Previous", "Next"}) kit::View(object).Show(arrow, on);
}

// A finished drag snaps to a page in the daily sales alone, once the speed drops below 200.
// Scrolled to 1000, the row goes to page 1, since 1000 / 760 is about 1.3. The flag is cleared
// first, so each drag snaps once.
void PackCarousel::Update() {
  constexpr float kAtRest = 200;
  if (needsSetUp) onInit();
  if (!isRectMove || family != Family::DailySale || std::abs(scrollRect->velocity.x) >= kAtRest) return;
  isRectMove = false;
  scrollRect->Stop();
  const int nearest = static_cast<int>(std::lround(scrollRect->Scrolled().x / kPageStep));
  if (activeCount == 2 || activeCount == 3) Slide(std::clamp(nearest, 0, activeCount - 1), 0.2f);
}

}  // namespace game::shop
