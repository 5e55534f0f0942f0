/*
 * Buttons that compare their state with their look in each Update and switch between their own
 * look and a grey one. GreyingButton does the switching and hands touches to Tapped; the price and
 * video buttons supply IsUsable and decide which event a touch raises. ClaimButton stands apart
 * and just shows one of its children.
 */
#include "game/ui/kit/widgets/buttons.h"

#include "engine/object/game.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/data/currency/currency_data.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"

namespace game::kit {

using engine::Wording;

void GreyingButton::Created() {
  // Both conditions are read at the touch, not when the look last changed, so a balance spent a
  // moment ago already counts.
  Get<engine::Button>()->onClick.Add(
      this, [this] { forbidden ? ToastManager::Refuse(forbidden->Now()) : Tapped(IsUsable()); });
}

std::vector<GreyingButton::GreyText> GreyingButton::GreyTexts() const {
  return {{&View(object).Get<engine::Label>("Text"), "soft"}};
}

void GreyingButton::Update() {
  const bool isGrey = forbidden || !IsUsable();
  // `ownPicture` is set exactly while the button is grey, so this leaves when the look is already
  // right. A button held down keeps its look; a later Update catches up after the release.
  if (isGrey == ownPicture.has_value() || Get<engine::Button>()->IsDown()) return;
  engine::PictureRef& look = Get<engine::Image>()->picture;
  if (isGrey) {
    // The button's own look has to be saved before it is overwritten, for the picture here and for
    // each text below.
    ownPicture = look;
    look.Set("ui/button_off");
    for (const auto& [text, color] : GreyTexts()) {
      ownTexts.push_back({text, text->color, text->outlineColor});
      text->color = engine::Palette::Of(color);
      text->outlineColor = engine::Palette::Of("ink");
    }
  } else {
    // The exchange also empties `ownPicture`, which marks the button as no longer grey.
    look = *std::exchange(ownPicture, {});
    for (const OwnLook& own : std::exchange(ownTexts, {}))
      own.text->color = own.color, own.text->outlineColor = own.outline;
  }
}

// --- Price ---

void PriceButton::Created() {
  GreyingButton::Created();
  // A balance is there already if code set a price before this ran; the template's item and price
  // must not replace it then.
  if (!balance) SetPrice(item, price);
}

void PriceButton::SetPrice(RewardItem kind, int amount) {
  item = kind;
  // Energy is compared by what can be spent, the other kinds by their plain balance. It is a
  // function, so that each check reads the current amount.
  SetPrice(rewards::IconOf(kind), amount, [kind] {
    return kind == RewardItem::Energy ? CurrencyDataSystem::SpendableEnergy()
                                      : CurrencyDataSystem::GetCurrency(kind);
  });
}

void PriceButton::SetPriceIfOwned(RewardItem kind, int amount) {
  priceIfOwned = amount;
  SetPrice(kind, amount);
}

void PriceButton::Update() {
  if (priceIfOwned > 0) {
    // With a price of 5, an owner of 3 is due 0 and the button stays usable, as IsUsable accepts
    // any price of 0; an owner of 5 is due 5. The text is written only when the due amount
    // changes.
    const int due = balance() < priceIfOwned ? 0 : priceIfOwned;
    if (std::exchange(price, due) != due) Write(rewards::IconOf(item), engine::Format("{0:N0}", due));
  }
  // Comes last, so that the grey look is judged by the price just set.
  GreyingButton::Update();
}

void PriceButton::SetPrice(rewards::CurrencyType currency, int amount) {
  SetPrice(rewards::IconOf(currency), amount, [currency] { return chapter::ChapterCurrency::Get(currency); });
}

void PriceButton::SetPrice(const engine::PictureRef& icon, int amount, std::function<int64_t()> owned) {
  price = amount;
  balance = std::move(owned);
  price > 0 ? Write(icon, engine::Format("{0:N0}", price)) : Write({}, Wording::Key("kit-free"));
}

void PriceButton::SetStorePrice(const std::string& text) {
  price = 0;
  // A price of 0 makes the button usable whatever this returns, but it must not be empty: Created
  // would then write the template's price over the store's.
  balance = [] { return 0; };
  Write({}, text);
}

std::vector<GreyingButton::GreyText> PriceButton::GreyTexts() const {
  // Without a tag "Text" is the price itself and takes the color for lacking. With one, "Text" is
  // the button's word and only the tag's label takes that color.
  if (!tag) return {{&View(object).Get<engine::Label>("Text"), "lacking"}};
  return {{&View(object).Get<engine::Label>("Text"), "soft"},
          {tag->GetBelow<engine::Label>(true), "lacking"}};
}

void PriceButton::Write(const engine::PictureRef& icon, const Wording& text) {
  const View view(tag ? tag.Get() : object);
  view.Show("Icon", static_cast<bool>(icon));
  view.Get<engine::Image>("Icon").picture = icon;
  view.SetText("Text", text);
}

DESCRIBE(PriceButton, item, price, tag, onBuy, onLacking);

// --- Video ---

bool VideoButton::IsAdLoaded() { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }

// One that waits for more than a video shows by itself for what.
void VideoButton::Tapped(bool isUsable) {
  if (isUsable) return onWatch.Raise();
  // `hasVideo` can be replaced by a stricter check, so an unusable button doesn't prove that the
  // ad is missing; it is asked for separately.
  if (!IsAdLoaded()) services::AdsManager::Instance()->lacking.Raise();
}

DESCRIBE(VideoButton, onWatch);

// --- Claim ---

void ClaimButton::Set(State state) {
  for (engine::SceneObject* face : object->Children())
    face->SetActive(face->name.Text() == engine::NameOf(state));
}

std::string ClaimButton::CardFor(State state) {
  if (state == State::Claim) return "kit/card_ready";
  return state == State::Claimed ? "kit/card_done" : "kit/card";
}

DESCRIBE(ClaimButton);

}  // namespace game::kit
