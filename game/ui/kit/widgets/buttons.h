// Buttons that know something: a price, whether there is a video, whether a reward can be claimed. While they
// can't do their work they are grey, but still take touches, so that the screen can say why.
#pragma once

#include "engine/draw/picture.h"
#include "engine/text/texts.h"
#include "game/data/currency/reward_item.h"

namespace game::kit {

class GreyingButton : public engine::Component {
 public:
  virtual bool IsUsable() const = 0;

  void Created() override;
  void Update() override;

 protected:
  virtual void Tapped(bool isUsable) = 0;
  virtual const char* GreyTextColor() const { return "soft"; }

 private:
  // While it is grey: its picture, and its caption's colour and outline.
  std::optional<std::tuple<engine::PictureRef, engine::Color, std::optional<engine::Color>>> ownLook;
};

// "kit/price_button". It follows the balance by itself, and takes no money: whoever hears onBuy does.
//
//   "Buy": { "extends": "kit/price_button", "item": "Gem", "price": 50, "onBuy": "^Shop.Buy" }
class PriceButton : public GreyingButton {
 public:
  RewardItem item = RewardItem::Gold;
  int price = 0;  // 0 reads "Free"
  engine::Event<> onBuy, onLacking;

  void SetPrice(RewardItem item, int price);
  // For what CurrencyDataSystem::GetCurrency can't read: chest keys, tickets, the chapter mode's wallet.
  void SetPrice(const engine::PictureRef& icon, int price, std::function<int64_t()> balance);
  void SetStorePrice(const std::string& text);  // real money, as the store words it

  bool IsUsable() const override { return price <= 0 || balance() >= price; }
  void Created() override;

 protected:
  void Tapped(bool isUsable) override { (isUsable ? onBuy : onLacking).Raise(); }
  const char* GreyTextColor() const override { return "lacking"; }

 private:
  void Write(const engine::PictureRef& icon, const engine::Wording& text);

  std::function<int64_t()> balance;
};

// "kit/video_button". Whoever hears onWatch asks its ads manager for the video.
class VideoButton : public GreyingButton {
 public:
  engine::Event<> onWatch;
  std::function<bool()> hasVideo = &IsAdLoaded;

  bool IsUsable() const override { return hasVideo(); }

 protected:
  void Tapped(bool isUsable) override {
    if (isUsable) onWatch.Raise();
  }

 private:
  static bool IsAdLoaded();
};

// "kit/claim_button": the end of a task's row.
class ClaimButton : public engine::Component {
 public:
  enum class State { NotYet, Go, Claim, Claimed };  // Go leads to where the task is done

  void Set(State state);
  static std::string CardFor(State state);  // the picture of the card that it lies on
};
ENUM_NAMES(ClaimButton::State, NotYet, Go, Claim, Claimed);

}  // namespace game::kit
