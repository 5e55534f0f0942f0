// Small things that all screens share: blocking touches, info bubbles that close at the next touch, and the
// palette.
#pragma once

#include "engine/event/token.h"
#include "engine/math/vec.h"
#include "game/core/singletons.h"

namespace game {

class BrinManager : public Singleton<BrinManager> {
 public:
  std::string TipString;  // the top bar's tips, parted by full stops: each a text's key, or a text

  // Holds PreventClick for template bindings, which can't keep a token. Code should ask for a token of its
  // own.
  void PreventClickAll(bool on);
  void PreventCLick(bool on) { PreventClickAll(on); }
  void PreventClickAllTrue() { PreventClickAll(true); }
  void PreventClickAllFalse() { PreventClickAll(false); }

  void Update() override;

 private:
  engine::Token clicksOff;
};

namespace PopUpInfoManager {
engine::Event<>& ClearAllBubble();  // open info bubbles listen to it and close
}

class ColorStatic : public Singleton<ColorStatic> {
 public:
  struct EachRankingColor {
    std::string Name;
    engine::Color Color;
  };
  engine::Color ColorRare, ColorEpic, ColorMyth, ColorUnique, ColorLegendary, ColorImmortal;
  engine::Color RedWarning, Healthy, Medium, Warning;
  std::vector<EachRankingColor> RankingColors;  // by tier
};

}  // namespace game
