// A fountain of coins that keep popping up and flying away.
#include "engine/draw/properties.h"
#include "engine/object/game.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"

namespace game {

using namespace engine;

// Spouts coins without end: CoinPool spawns three every 0.3 seconds at random places along x, and
// Init hides each coin and starts its Show routine. Show makes it appear, hang, climb and fade,
// then switches it off, while Update turns the pictures independently of that.
class CoinDrop : public Component {
 public:
  Ref<Sprite> spriteCoin;
  std::vector<PictureRef> sprCoins;  // shown in turn, each for five ticks; none: it keeps its picture
  float fGoldValue = 0;

  void Init(Vec2 at, float goldValue) {
    fGoldValue = goldValue;
    object->SetWorldPosition(at);
    object->SetScale(0);
    spriteCoin->color.a = 0;
    Run(Show());
  }

  void Update() override {
    if (!sprCoins.empty()) spriteCoin->picture = sprCoins[++iFrame / 5 % sprCoins.size()];
  }

 private:
  Routine Show() {
    // Counted from Init, the scaling starts at 0.3 seconds and the move at 0.4, and both end at
    // 0.7; the climb begins at 1.9.
    co_await RealSeconds(0.3f);
    Tween(spriteCoin).To(kSpriteAlpha, 1, 0.2f);
    Tween(object).ScaleTo(1, 0.4f).Ease(Ease::InOutBack);
    co_await RealSeconds(0.1f);
    Tween(object).InWorld().MoveYTo(-0.3f, 0.3f).Ease(Ease::InOutBack);
    co_await RealSeconds(1.5f);
    // The height also sets the time: a climb to 2 takes 1 second, and the fade takes as long, so
    // the coin is transparent when it is switched off.
    const float height = App().showRandom.Range(1.5f, 2.2f);
    Tween(spriteCoin).To(kSpriteAlpha, 0, height / 2);
    co_await Tween(object).InWorld().MoveYTo(height, height / 2).Ease(Ease::InSine);
    object->SetActive(false);
  }

  size_t iFrame = 0;
};
DESCRIBE(CoinDrop, spriteCoin, sprCoins);

class CoinPool : public Component {
 public:
  TemplateRef gobCoinExp;

  void Enabled() override { Run(Spout()); }

 private:
  Routine Spout() {
    for (;;) {
      co_await RealSeconds(0.3f);
      for (int i = 0; i < 3; ++i)
        Spawn(*gobCoinExp)
            .Get<CoinDrop>()
            ->Init({App().showRandom.Range(-1.f, 1.f), 0}, App().showRandom.Range(1.f, 10.f));
    }
  }
};
DESCRIBE(CoinPool, gobCoinExp);

}  // namespace game
