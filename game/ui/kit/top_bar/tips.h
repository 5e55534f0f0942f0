// The top bar's tips and notices. Every player first sees the tips in their order, then random ones.
//
// A notice about a feature comes only while that feature says it is ready:
//
//   static const TopBarTipManager::Ready spin(TipGoType::Spin, [] { return BothVideoSpinsAreFree(); });
#pragma once

#include "engine/text/texts.h"

namespace game::kit {

enum class TipGoType { None, Chest, Spin, DailyVideo };

namespace TopBarTipManager {

struct Tip {
  int index = 0;
  engine::Wording text;
  TipGoType go = TipGoType::None;  // where a touch leads
};

struct Ready {
  Ready(TipGoType notice, std::function<bool()> isReady);
};

std::vector<engine::Wording> GetData();  // all tips
std::optional<Tip> GetTipString();       // the next one; none if there are no tips
Tip GetNoticeString();
std::string GetAllTipString();  // numbered, a line for each

}  // namespace TopBarTipManager
}  // namespace game::kit
