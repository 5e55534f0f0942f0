// Ties the cards to the match: they drop with every third wave, arrive from the opponent, and end with the
// result.
#include "engine/value/log.h"
#include "game/battle/enemies/spawn/wave_event.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/net/session/replies.h"
#include "game/state/pvp/match/match_events.h"

namespace game::versus {
namespace {

class CardsInMatch : public Component {
 public:
  Ref<PvpCardManager> cards;
  int wavesBetweenDrops = 3;

  void Created() override {
    OnNextWaveEvent().Add(this, &CardsInMatch::OnNextWave);
    pvp::MatchNews().attacked.Add(this, &CardsInMatch::OnAttacked);
    pvp::MatchNews().ended.Add(this, &CardsInMatch::OnResult);
  }

 private:
  void OnNextWave(int index) {
    if (!isOver && (index + 1) % wavesBetweenDrops == 0) cards->DropCards();
  }
  void OnAttacked(const std::string& text) {
    try {
      cards->ApplyCardEffect(text);
    } catch (const std::exception& why) {  // the match goes on
      engine::LogError("A card could not be applied: " + ForLog(text) + ": " + why.what());
    }
  }
  void OnResult(bool /*won*/) {
    isOver = true;
    cards->ClearAllItemCardDropped();
    cards->OnEndPlay();
  }

  bool isOver = false;
};
DESCRIBE(CardsInMatch, cards, wavesBetweenDrops);

}  // namespace
}  // namespace game::versus
