#include "game/ui/kit/widgets/buttons.h"

#include "engine/object/game.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/data/currency/currency_data.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/view.h"
#include "game/ui/kit/widgets/marks.h"

namespace game::kit {

using engine::Wording;

void GreyingButton::Created() {
  Get<engine::Button>()->onClick.Add(this, [this] { Tapped(IsUsable()); });
}

void GreyingButton::Update() {
  const bool isGrey = !IsUsable();
  if (isGrey == ownLook.has_value() || Get<engine::Button>()->IsDown()) return;
  engine::Label& label = View(object).Get<engine::Label>("Text");
  engine::PictureRef& look = Get<engine::Image>()->picture;
  if (isGrey) {
    ownLook = {look, label.color, label.outlineColor};
    look.Set("ui/button_off");
    label.color = engine::Palette::Of(GreyTextColor());
    label.outlineColor = engine::Palette::Of("ink");
  } else {
    std::tie(look, label.color, label.outlineColor) = *std::exchange(ownLook, {});
  }
}

// --- Price ---

void PriceButton::Created() {
  GreyingButton::Created();
  if (!balance) SetPrice(item, price);
}

void PriceButton::SetPrice(RewardItem kind, int amount) {
  item = kind;
  SetPrice(rewards::IconOf(kind), amount, [kind] {
    return kind == RewardItem::Energy ? CurrencyDataSystem::Energy() : CurrencyDataSystem::GetCurrency(kind);
  });
}

void PriceButton::SetPrice(const engine::PictureRef& icon, int amount, std::function<int64_t()> owned) {
  price = amount;
  balance = std::move(owned);
  price > 0 ? Write(icon, engine::Format("{0:N0}", price)) : Write({}, Wording::Key("kit-free"));
}

void PriceButton::SetStorePrice(const std::string& text) {
  price = 0;
  balance = [] { return 0; };
  Write({}, text);
}

void PriceButton::Write(const engine::PictureRef& icon, const Wording& text) {
  const View view(object);
  view.Show("Icon", static_cast<bool>(icon));
  view.Get<engine::Image>("Icon").picture = icon;
  view.SetText("Text", text);
}

DESCRIBE(PriceButton, item, price, onBuy, onLacking);

// --- Video ---

bool VideoButton::IsAdLoaded() { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }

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
