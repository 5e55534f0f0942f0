// Buttons that know something: a price, whether there is a video, whether a reward can be claimed. While they
// can't do their work they are grey, but still take touches, and say why.
#pragma once

#include "engine/draw/picture.h"
#include "engine/text/texts.h"
#include "engine/ui/label.h"
#include "game/data/currency/reward_item.h"
#include "game/state/rewards/gift_data.h"

namespace game::kit {

class GreyingButton : public engine::Component {
 public:
  virtual bool IsUsable() const = 0;
  // Makes it grey, and a touch only tells the reason. Without a reason it works again.
  void Forbid(std::optional<engine::Wording> reason) { forbidden = std::move(reason); }

  void Created() override;
  void Update() override;

 protected:
  virtual void Tapped(bool isUsable) = 0;
  // The texts that turn grey with it, and in which color.
  using GreyText = std::pair<engine::Label*, const char*>;
  virtual std::vector<GreyText> GreyTexts() const;

 private:
  struct OwnLook {  // of a text
    engine::Ref<engine::Label> text;
    engine::Color color;
    std::optional<engine::Color> outline;
  };
  std::optional<engine::Wording> forbidden;
  std::optional<engine::PictureRef> ownPicture;  // while it is grey
  std::vector<OwnLook> ownTexts;
};

// "kit/price_button". It follows the balance by itself, and takes no money: whoever hears onBuy does.
//
//   "Buy": { "extends": "kit/price_button", "item": "Gem", "price": 50, "onBuy": "^Shop.Buy" }
//
// "kit/play_button" is one with a word before the price, which is energy: "Play", the sign, 5.
class PriceButton : public GreyingButton {
 public:
  RewardItem item = RewardItem::Gold;
  int price = 0;                         // 0 reads "Free"
  engine::Ref<engine::SceneObject> tag;  // holds the price's icon and text; without one the button does
  engine::Event<> onBuy, onLacking;

  void SetPrice(RewardItem item, int price);
  // Whoever owns less pays nothing, and reads 0.
  void SetPriceIfOwned(RewardItem item, int price);
  void SetPrice(rewards::CurrencyType currency, int price);  // out of the chapter mode's wallet
  // For what neither purse holds: chest keys, tickets.
  void SetPrice(const engine::PictureRef& icon, int price, std::function<int64_t()> balance);
  void SetStorePrice(const std::string& text);  // real money, as the store words it

  bool IsUsable() const override { return price <= 0 || balance() >= price; }
  void Created() override;
  void Update() override;

 protected:
  void Tapped(bool isUsable) override { (isUsable ? onBuy : onLacking).Raise(); }
  std::vector<GreyText> GreyTexts() const override;

 private:
  void Write(const engine::PictureRef& icon, const engine::Wording& text);

  std::function<int64_t()> balance;
  int priceIfOwned = 0;
};

// "kit/video_button". Whoever hears onWatch asks its ads manager for the video.
class VideoButton : public GreyingButton {
 public:
  engine::Event<> onWatch;
  std::function<bool()> hasVideo = &IsAdLoaded;

  bool IsUsable() const override { return hasVideo(); }

 protected:
  void Tapped(bool isUsable) override;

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
