// The show of a crate: the box flies in, bursts open and gives up its items, one for each tap.
#include "engine/particles/effect.h"
#include "engine/skeleton/skeleton.h"
#include "engine/value/text.h"
#include "game/fx/sound_manager.h"
#include "game/meta/chapter/gear/gear_cell.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/shop/chapter_shop_manager.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// Plays the whole show as one routine, which SetUp starts with the opening it is handed. Play
// flies the box in from the given place, then for each item changes the box's skin, bursts it
// open, shows the card and waits. The wait and the tap meet in btnTaptoContinue: Play switches it
// on, TapContinue switches it off, and the routine goes on at the next tick that finds it off.
// After the last item the routine hides the box and the background and closes the popup.
class CrateOpeningPopup : public BasePopupUI, public Takes<CrateOpening> {
 public:
  Ref<engine::Skeleton> skeBoxRare, skeBoxMyth;
  Ref<engine::FadeGroup> bgOpenbox;
  Ref<engine::Effect> sparks;
  Ref<engine::SceneObject> card, btnTaptoContinue;

  void SetUp(const CrateOpening& opening) override {
    // Refused before the routine starts, as there would be no card to show or to tap away.
    if (opening.items.empty()) throw std::invalid_argument("a crate without items");
    locksBack = opening.locksBack;
    Run(Play(opening));
  }
  // Not the back system's lock: that would also keep a dialog open that has come over the crate.
  bool CanClose() const override { return !locksBack; }
  void TapContinue() { btnTaptoContinue->SetActive(false); }

 private:
  // Takes the opening by value, because the routine runs on after the reference given to SetUp may
  // have ended.
  engine::Routine Play(CrateOpening opening) {
    using engine::Seconds;
    const Ref<engine::Skeleton> box = opening.box == EItemRarity::Rare ? skeBoxRare : skeBoxMyth;
    // Read ahead, or the box lacks its lid for a moment as it changes its look.
    for (const Item& item : opening.items) {
      const engine::Skin* look = box->skeleton->FindSkin(SkinOf(item));
      if (!look) continue;
      for (const auto& [slot, region] : look->regions) engine::Pictures::ReadAhead(region.picture.name);
    }
    box->object->SetActive(true);
    // Only x and y come from the tile; the popup's own depth is kept.
    box->object->SetWorldPosition(engine::Vec3{opening.from.x, opening.from.y, object->WorldPosition().z});
    box->Play("idle", {.loop = true});
    engine::Tween(box->object).MoveTo({0, -3.45f}, 0.5f);
    engine::Tween(box->object).ScaleTo(0.8f, 0.5f);
    SoundManager::PlaySound("swoosh");
    co_await Seconds(0.1f);
    engine::Tween(bgOpenbox).To(&engine::FadeGroup::alpha, 1, 0.4f);
    // With the 0.1 before it this makes 0.65 seconds, enough for the flight of 0.5 and for the
    // fade, which ends at 0.1 + 0.4.
    co_await Seconds(0.55f);

    for (size_t i = 0; i < opening.items.size(); ++i) {
      box->SetSkin(SkinOf(opening.items[i]));
      box->Play(i == 0 ? "open" : "open-repeat");
      co_await Seconds(i == 0 ? 1.25f : 0.45f);
      ShowCard(opening.items[i],
               opening.items.size() > 1 ? engine::Format("{0}/{1}", i + 1, opening.items.size()) : "");
      // As long as the card takes to grow, so a tap counts only once the card has its full size.
      co_await Seconds(0.25f);
      Arrivals::Remove({{GiftOf(opening.items[i])}});
      btnTaptoContinue->SetActive(true);
      while (btnTaptoContinue->IsActive()) co_await engine::NextTick();
      sparks->Clear();
      card->SetActive(false);
    }

    box->Play("animation");
    box->object->SetActive(false);
    bgOpenbox->alpha = 0;
    Close(ClosedBy::Player);
  }

  void ShowCard(const Item& item, const std::string& count) {
    const kit::View parts(card.Get());
    const engine::Color color = engine::Palette::Of(
        "item." + engine::Lower(engine::NameOf(kMainRarities[ConvertRarityToInt(item.eItemRarity)])));
    parts.Get<GearCell>().ShowItem(item.eItemName, item.eItemRarity);
    parts.SetText("Name", GetItemDataBasic(item.eItemName).sName);
    parts.SetText("Rarity", GetNameRarity(item.eItemRarity));
    parts.SetText("Count", count);
    parts.Get<engine::Label>("Rarity").color = Lerp(color, engine::Palette::Of("text"), 0.5f);
    for (const char* halo : {"Rays", "Halo"}) parts.Get<engine::Image>(halo).color = color;
    card->SetActive(true);
    card->SetScale(0.2f);
    engine::Tween(card).ScaleTo(1, 0.25f).Ease(engine::Ease::OutBack);
    sparks->SetColor(color);
    sparks->Play();
    SoundManager::PlaySound("OpenChest_End");
  }

  static engine::Name SkinOf(const Item& item) {
    // The position counts, not the digit in the name: 2 is the epic skin and 3 the mythic, though
    // both names begin with 3.
    static constexpr std::array kSkins{"1-common", "2-uncommon", "3-epic",
                                       "3-mythic", "4-unique",   "5-legendary"};
    return kSkins[ConvertRarityToInt(item.eItemRarity)];
  }

  bool locksBack = false;
};
DESCRIBE(CrateOpeningPopup, skeBoxRare, skeBoxMyth, bgOpenbox, sparks, card, btnTaptoContinue, TapContinue);

}  // namespace game::chapter
