/*
 * Supplies the texts of the top bar: tips, cut from one long string, and notices, filtered by
 * whether their feature is ready. How many tips a player has seen in order is kept in his saved
 * data, so the sequence goes on where it stopped.
 */
#include "game/ui/kit/top_bar/tips.h"

#include "engine/object/game.h"
#include "engine/value/text.h"
#include "game/data/account/data_manager.h"
#include "game/ui/kit/key_or_text.h"
#include "game/ui/popups/global_ui.h"

namespace game::kit::TopBarTipManager {

using engine::Wording;

namespace {
constexpr const char* kTipCountKey = "TC";

// The map is built at the first call, so static Ready objects in other files can register before
// main, in whatever order they are set up.
std::map<TipGoType, std::function<bool()>>& NoticeConditions() {
  // Always ready, so unless a Ready replaces this condition GetNoticeString has at least one
  // notice to pick from.
  static std::map<TipGoType, std::function<bool()>> conditions{{TipGoType::DailyVideo, [] { return true; }}};
  return conditions;
}
}  // namespace

Ready::Ready(TipGoType notice, std::function<bool()> isReady) {
  NoticeConditions()[notice] = std::move(isReady);
}

std::vector<Wording> GetData() {
  std::string all = BrinManager::Instance()->TipString;
  // Tabs separate tips just as full stops do, so neither can occur within a tip or a key.
  std::ranges::replace(all, '\t', '.');
  std::vector<Wording> tips;
  for (const std::string& piece : engine::Split(all, ".")) {
    if (!piece.empty()) tips.push_back(kit::KeyOrText(piece));
  }
  return tips;
}

std::optional<Tip> GetTipString() {
  const std::vector<Wording> tips = GetData();
  const int count = static_cast<int>(tips.size());
  if (count == 0) return {};
  const int seen = std::max(0, DataManager::GetDataInt(kTipCountKey));
  if (seen < count) DataManager::SendSetDataAsync(kTipCountKey, seen + 1);
  // With three tips, counts of 0, 1 and 2 give those tips in turn; from 3 on it is a random one.
  const int index = seen < count ? seen : engine::App().showRandom.Below(count);
  return Tip{index, tips[index]};
}

Tip GetNoticeString() {
  std::vector<Tip> notices{{0, Wording::Key("notice-chest"), TipGoType::Chest},
                           {1, Wording::Key("notice-spin"), TipGoType::Spin},
                           {2, Wording::Key("notice-rewards"), TipGoType::DailyVideo}};
  // A notice whose feature has registered no condition is dropped as well.
  std::erase_if(notices, [](const Tip& notice) {
    const auto found = NoticeConditions().find(notice.go);
    return found == NoticeConditions().end() || !found->second();
  });
  return engine::App().showRandom.Pick(notices);
}

std::string GetAllTipString() {
  std::string all;
  for (int number = 1; const Wording& tip : GetData())
    all += engine::Format("{0}. {1}\n", number++, tip.Now());
  return all;
}

}  // namespace game::kit::TopBarTipManager
