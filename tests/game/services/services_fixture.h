// A game with the kept platform services and the desktop's bridges.
#pragma once

#include "engine/platform/ads.h"
#include "engine/platform/analytics.h"
#include "engine/ui/touch.h"
#include "tests/game/driver.h"

namespace game::services {

struct ServicesTest : testing::Test {
  using Lines = std::vector<std::string>;

  engine::Game game;
  engine::Screen& screen = game.Add<engine::Screen>();
  engine::Touches& touches = game.Add<engine::Touches>();
  engine::DesktopAds& ads = game.Add<engine::DesktopAds>();
  engine::DesktopAnalytics& analytics = game.Add<engine::DesktopAnalytics>();
  Driver ui{game};

  // After the default time ads are loaded and analytics is ready.
  void StartServices(float seconds = 1.2f) {
    Clone(engine::Templates::Get().Read("app/features/services"));
    ui.Seconds(seconds);
  }
  // Since it was last asked. Attribution events begin with a plus.
  Lines Reported() {
    Lines lines;
    for (const engine::Report& report : std::exchange(analytics.sent, {}))
      lines.push_back((report.attribution ? "+" : "") + report.Text());
    return lines;
  }
};

}  // namespace game::services
