/*
 * Closes open info bubbles at a touch, through one event that lives as long as the app, and lets
 * template bindings block clicks through a token kept here.
 */
#include "game/ui/popups/global_ui.h"

#include "engine/input/input.h"
#include "game/app/back_system.h"
#include "game/core/game_event_manager.h"

namespace game {

namespace {
struct Bubbles {
  engine::Event<> clear;
};
engine::Scoped<Bubbles> bubbles(engine::Scope::App);
}  // namespace

engine::Event<>& PopUpInfoManager::ClearAllBubble() { return bubbles->clear; }

// There is one token for all callers, so they aren't counted: after two calls with true, a single
// false gives it up.
void BrinManager::PreventClickAll(bool on) { clicksOff = on ? PreventClick().Ask() : engine::Token(); }

void BrinManager::Update() {
  if (engine::Input::Get().AnyWentDown()) PopUpInfoManager::ClearAllBubble().Raise();
}

DESCRIBE(BrinManager, TipString, PreventClickAllTrue, PreventClickAllFalse);
DESCRIBE(ColorStatic::EachRankingColor, Name, Color);
DESCRIBE(ColorStatic, ColorRare, ColorEpic, ColorMyth, ColorUnique, ColorLegendary, ColorImmortal, RedWarning,
         Healthy, Medium, Warning, RankingColors);

}  // namespace game
