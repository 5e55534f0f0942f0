/*
 * Lets the player step a counter for one offer up or down and hands the number to the offer's
 * callback on confirmation, leaving the exchange itself to that callback.
 */
#include "game/meta/liveops/seasonal/multiple_exchange.h"

#include "game/ui/kit/widgets.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::liveops {

DESCRIBE(MultipleExchange, exchange, pointsEach, limit);

class HalloweenMultipleExchangePopUp : public BasePopupUI, public Takes<MultipleExchange> {
 public:
  void SetUp(const MultipleExchange& given) override {
    offer = given;
    kit::View(object).Get<kit::ItemInfoIcon>("Reward").Set(offer.exchange);
    SetCounter(1);
  }
  void OnIncreaseExchange() { SetCounter(counter + 1); }
  void OnDecreaseExchange() { SetCounter(counter - 1); }
  void OnConfirmExchange() { offer.completeExchangeCallback(counter); }

 private:
  void SetCounter(int to) {
    // The inner max keeps the upper bound at 1 or more, since clamp needs its bounds in order. A
    // limit of 0 gives 1, and with a limit of 5 a step to 6 stays at 5.
    counter = std::clamp(to, 1, std::max(offer.limit, 1));
    kit::View(object).SetText("Counter", std::to_string(counter));
  }

  MultipleExchange offer;
  int counter = 1;
};
DESCRIBE(HalloweenMultipleExchangePopUp, OnIncreaseExchange, OnDecreaseExchange, OnConfirmExchange);

}  // namespace game::liveops
