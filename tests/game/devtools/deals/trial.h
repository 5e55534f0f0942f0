// Plays deals through a mishap, and says what is wrong afterwards.
#pragma once

#include "engine/value/format.h"
#include "standin/server/handlers.h"
#include "tests/game/devtools/deals/deal.h"
#include "tests/game/devtools/deals/phone.h"

namespace game::deals {

using standin::Passage;

// When the phone is killed, after the tap.
enum class Killed { Never, AtOnce, OnceSent, OnceAnswered };
// When its disk is full. There is room again once the mishap is over.
enum class Full { Never, BeforeTheTap, OnceSent, OnceAnswered };

struct Mishap {
  std::string name;
  Passage passage = {};  // of the deals' messages, each once
  Killed killed = Killed::Never;
  Full full = Full::Never;
  int taps = 1;
  bool leavesScreen = false, breaksLine = false;
  bool isTriedElsewhere = false;  // afterwards, on another phone of the player
  bool mayFail = true;            // the deal may have been called off
};
inline const Mishap kNone{.name = "nothing happens", .mayFail = false};

// A bare server answers no report, and keeps no reply for a request that comes again.
enum class Server { StandIn, Bare };

struct DealScreen : engine::Component {};
DESCRIBE(DealScreen);

class Trial {
 public:
  // Several deals are tapped one after the other, with money for the dearest of them.
  Trial(const std::vector<Deal>& deals, Server server) : deals(deals), server(server) {
    phone.server.KeepReplies(server != Server::Bare);
    if (!phone.LogIn()) return;
    Known();
    for (const Deal& deal : deals) deal.prepare(phone.server);
    if (deals.size() > 1) ShareMoney();
    isReady = Settle();
    phone.Keep();
  }

  // Empty if all is well.
  std::string FaultsAfter(const Mishap& mishap) {
    if (!isReady) return "it can't be prepared";
    phone.PutBack();
    Guide([](const std::string&) { return Passage(); });
    if (!phone.LogIn()) return "no login";
    const Holdings before = Known();
    const std::vector<Holdings> outcomes = Outcomes(mishap);
    Suffer(mishap);
    mishap.killed == Killed::Never ? GoOffline() : phone.Kill();
    phone.MakeRoom();
    if (mishap.isTriedElsewhere) phone.Elsewhere([this] { TapElsewhere(); });
    if (!phone.LogIn()) return "no login afterwards";
    Wait(6, [this] { return Unheard().empty(); });  // a report may still be on its way
    const std::string unheard = Unheard();
    const Holdings after = Known();
    Await(Audit::AskForTheRest());
    Settle();
    return unheard + Audit(phone.server).Disagreements() + Debts(after) + Unexpected(before, after, outcomes);
  }

 private:
  void ShareMoney() {
    Known();
    Holdings prices;
    for (const Deal& deal : deals) {
      for (const auto& [name, change] : deal.moves()) prices[name] = std::min(prices[name], change);
    }
    for (const auto& [name, change] : prices) {
      if (change < 0) phone.server.Give(name, -change);
    }
  }

  void Suffer(const Mishap& mishap) {
    std::vector<std::string> messages;
    for (const Deal& deal : deals)
      messages.insert(messages.end(), deal.messages.begin(), deal.messages.end());
    std::atomic<int> met = 0;
    Guide([&](const std::string& code) {
      return std::erase(messages, code) > 0 ? ++met, mishap.passage : Passage();
    });
    const auto isMet = [&] { return LetServerWork(), met > 0; };

    const auto fill = [&](Full when) {
      if (mishap.full == when) phone.full.emplace();
    };
    fill(Full::BeforeTheTap);
    const engine::Ref<DealScreen> screen = &engine::MakeObject("Screen").Add<DealScreen>();
    for (int tap = 0; tap < mishap.taps; ++tap) {
      for (const Deal& deal : deals) deal.tap(*screen);
    }
    if (mishap.leavesScreen) engine::Destroy(*screen->object);
    if (mishap.killed == Killed::AtOnce)
      return LetServerWork(), Guide([](const std::string&) { return Passage(); });
    if (!Login::Get().IsOnline()) GoOnline();  // it was tapped offline
    if (mishap.killed != Killed::Never || mishap.full != Full::Never || mishap.breaksLine) Wait(2, isMet);
    fill(Full::OnceSent);
    if (mishap.breaksLine) phone.server.Cut();
    if (mishap.killed == Killed::OnceAnswered) Wait(2, &IsQuiet);
    fill(Full::OnceAnswered);
    if (mishap.killed == Killed::Never) Wait(12, &IsQuiet), LetServerWork(), Wait(0.1f, [] { return false; });
    Guide([](const std::string&) { return Passage(); });
  }
  void TapElsewhere() {
    if (!phone.LogIn()) return;
    Known();
    const engine::Ref<DealScreen> screen = &engine::MakeObject("Screen").Add<DealScreen>();
    for (const Deal& deal : deals) deal.tap(*screen);
    Wait(12, &IsQuiet);
    Settle();
  }
  void Guide(std::function<Passage(const std::string& code)> guide) {
    phone.server.Guide([guide = std::move(guide), isBare = server == Server::Bare](const std::string& code) {
      Passage passage = guide(code);
      passage.isAnswered &= !isBare || !IsReport(code);
      return passage;
    });
  }
  // The account's own changes are confirmed everywhere.
  static bool IsReport(const std::string& code) {
    const auto found = standin::Handlers::All().answers.find(code);
    return found != standin::Handlers::All().answers.end() && found->second.isReport && code != "v" &&
           code != "as0" && code != "b" && code != "d";
  }

  static bool IsQuiet() {
    return Requests::Get().Idle() && AccountData::Now().changes.Empty() &&
           !shop::Purchases::Instance()->IsBuying();
  }
  // Until all that was sent has been heard and done.
  void LetServerWork() {
    engine::Traffic::LetSocketsWork();
    phone.server.With([](standin::Accounts&) {});
  }
  void Wait(float seconds, const std::function<bool()>& condition) {
    phone.game->Tick();
    for (int tick = 0; tick < seconds * 60 && !condition(); ++tick) phone.game->Tick();
  }

  // What is reported again when the marks are read has arrived as well.
  Holdings Known() {
    Holdings known;
    for (int reads = 0; reads < 2; ++reads) {
      known.clear();
      for (const Deal& deal : deals) known.merge(deal.marks(phone.server));
      Settle();
    }
    known.merge(Owned());
    return known;
  }

  // What the server would hear of only when some screen is opened.
  std::string Unheard() const {
    std::string text;
    if (!deals[0].isRead) return text;
    for (const Told& report : AccountData::Now().changes.reports) {
      if (report.state == Told::State::InDoubt)
        text += "the server may not have heard " + report.frame + "\n";
    }
    return text;
  }

  // What may have moved: all of a deal or nothing of it.
  std::vector<Holdings> Outcomes(const Mishap& mishap) const {
    std::vector<Holdings> outcomes{{}};
    bool mayFail = mishap.mayFail;
    for (const Deal& deal : deals) {
      mayFail &= !deal.isEarned || mishap.killed == Killed::AtOnce || mishap.full == Full::BeforeTheTap;
      for (const Holdings& others : std::vector(outcomes)) outcomes.push_back(others + deal.moves());
    }
    if (!mayFail) outcomes.erase(outcomes.begin());
    return outcomes;
  }
  static std::string Unexpected(Holdings before, Holdings after, const std::vector<Holdings>& outcomes) {
    Holdings all;
    for (const Holdings& outcome : outcomes) all = all + outcome;
    const auto fits = [&](Holdings outcome) {
      return std::ranges::all_of(all, [&](const auto& entry) {
        const double moved = after[entry.first] - before[entry.first], wanted = outcome[entry.first];
        return moved == wanted || (std::isinf(wanted) && moved * wanted > 0);
      });
    };
    if (std::ranges::any_of(outcomes, fits)) return "";
    std::string text = "moved:";
    for (const auto& [name, amount] : all)
      text += engine::Format(" {0} {1},", name, after[name] - before[name]);
    return text + " but the deal is:" + Shown(outcomes.back()) + "\n";
  }
  static std::string Shown(const Holdings& holdings) {
    std::string text;
    for (const auto& [name, amount] : holdings)
      text += std::isinf(amount) ? " some " + name + "," : engine::Format(" {0} {1},", name, amount);
    return text;
  }
  static std::string Debts(const Holdings& after) {
    std::string text;
    for (const auto& [name, value] : after) {
      if (value < 0) text += engine::Format("{0} is {1}\n", name, value);
    }
    return text;
  }

  const std::vector<Deal> deals;
  const Server server;
  Phone phone;
  bool isReady = false;
};

inline std::string TestNameOf(const Deal& deal) {
  std::string name = deal.name;
  std::ranges::replace_if(
      name, [](char letter) { return !std::isalnum(letter); }, '_');
  return name;
}

}  // namespace game::deals
