// Game and stand-in share their records, so a wrong key would pass between them. Here each stands as text.
#include <gtest/gtest.h>

#include "protocol/messages/achievements.h"
#include "protocol/messages/daily_challenge.h"
#include "protocol/messages/daily_gift.h"
#include "protocol/messages/drones.h"
#include "protocol/messages/events.h"
#include "protocol/messages/home.h"
#include "protocol/messages/item.h"
#include "protocol/messages/mail.h"
#include "protocol/messages/passes.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/pvp_season.h"
#include "protocol/messages/quests.h"
#include "protocol/messages/reports.h"
#include "protocol/messages/seasonal.h"
#include "protocol/messages/session.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/talents.h"
#include "tests/protocol/pinned.h"

using namespace protocol;

namespace {

// Short names for the two values that the event templates below take as their argument.
constexpr auto kHlw = HalloweenEventType::Hlw, kNoel = HalloweenEventType::Noel;

// Pin checks a message twice: as the game writes it, and again after it was read back from the
// text. A third text is checked only if the message declares a Reply.
TEST(Messages, OfTheSessionAndTheHomeScreen) {
  // The values are given by position, so this also pins the order of the record's fields: k, n, a,
  // i, cc, tz.
  Pin(LoginReq{"100001", "ada", 1, "f00d", "de", -3},
      R"({"c":"c","k":"100001","n":"ada","a":1,"i":"f00d","cc":"de","tz":-3})");
  Pin(Ping{}, R"({"c":"b"})");
  Pin(Logout{}, R"({"c":"d"})");
  Pin(ReadAll{}, R"({"c":"w"})");
  Pin(ReadConfig{}, R"({"c":"2"})", R"({"gs":{"tE":1,"sT":2,"ot":true,"tN":3,"ebl":true}})");
  Pin(ReadVip{}, R"({"c":"d3"})", R"({"vp":1,"vip":2})");
  Pin(CheckDayOfWeek{}, R"({"c":"d8"})");
  Pin(GetDayLogin{}, R"({"c":"d9"})");
  // The message is built without values, so the 1 under d is its default and is always written
  // out.
  Pin(RequestGetTalent{}, R"({"c":"d6","d":1})");
  // The integer key 4 becomes the string "4", as JSON allows no other keys. The request id is
  // written as tid here, while other messages below spell it tId; both spellings are part of the
  // text.
  Pin(RequestPushSaveTalent{{{4, 2}}}, R"({"c":"d7","d":{"4":2},"tid":77})", R"({"i":"4","l":2})");
  Pin(BuyTalentCore{5}, R"({"c":"d~","d":{"p":5},"tid":77})");
  Pin(LeaderBoardReq{}, R"({"c":"#"})");
  // An empty request leaves cc out, as the line above shows. With a country the key follows the
  // code.
  Pin(LeaderBoardReq{"de"}, R"({"c":"#","cc":"de"})");
  // No value is given for cp, yet it appears as 0 and in its fixed place between str and sp. It
  // isn't one of the fields that vanish when unset.
  Pin(RequestPushProfiler{.lv = 1, .w = 2, .str = 3, .sp = {4}, .a = 5, .fS = 6, .dr = {7}, .drE = {8}},
      R"({"c":"@","lv":1,"w":2,"str":3,"cp":0,"sp":[4],"a":5,"fS":6,"dr":[7],"drE":[8]})");
  // Several numbers of this reply travel as strings, such as "str":"1", while a and fS are plain
  // numbers. Reading is strict about the difference, so the types of the record's fields must
  // follow this text.
  Pin(ReadProfileReq{"9"}, R"({"c":"$","k":"9"})",
      R"({"cc":"de","str":"1","sc":"2","a":3,"ti":"4","w":"5","rank":"6","lv":"7","id":"9","cp":"8","n":"ada",)"
      R"("rankC":"1","fS":2,"sp":[3],"cpS":[4],"dr":[5],"drE":[6]})");
}

TEST(Messages, OfItemsAndTheShop) {
  // Again 0.5 is exact in binary, so the text survives being read and written.
  const std::string item =
      R"({"sT":1,"r":2,"t":3,"lv":4,"id":"x","m":[{"id":5,"tr":1,"v":[0.5]}],"tr":2,"eS":3})";
  Pin(RequestPushDropItem{1, 12}, R"({"c":"a*","md":1,"w":12})", item);
  // The payload of this push is a bare array, with no object around it.
  PinPush<ItemsGiven>("seq", "[" + item + "]");
  Pin(RequestPushBuyIAP{"gem099"}, R"({"c":"d2","d":{"sku":"gem099"},"tid":77})");
  // The reply mixes plain numbers and whole items: i2 and i5 are items, the other keys that start
  // with i are numbers, and i2 comes after i4.
  Pin(GetDailyShop{}, R"({"c":"dsg"})",
      R"({"s":[1],"i0":2,"i1":3,"i3":4,"i4":5,"i2":)" + item + R"(,"i5":)" + item + "}");
  Pin(RequestBuyDailyShop{2}, R"({"c":"dsb","i":2})", R"({"s":1,"i":2,"c":3})");
}

TEST(Messages, OfAchievementsGiftsMailAndQuests) {
  // Both texts are shared: one stands in a list and under ok, and the same quests answer the daily
  // and the weekly request.
  const std::string one = R"({"cm":1,"i":2,"c":3,"m":[4],"s":5})",
                    quests = R"({"p":1,"q":[2],"r":[3],"c":[4]})";
  Pin(ReadAchievement{}, R"({"c":"6"})", R"({"arr":[)" + one + "]}");
  // Here tId stands before the code, while most messages have it at the end. The request orders
  // its fields i, c, s, m, unlike the record in the reply, which starts with cm and ends with s.
  Pin(PushOneAchievement{{1, 2, 3, {4}}}, R"({"tId":77,"c":"~","d":{"i":1,"c":2,"s":3,"m":[4]}})",
      R"({"ok":)" + one + "}");
  // Pin passes the id 77 here too, but the text keeps tId at 0, so this message doesn't take over
  // the id that it is framed with.
  Pin(PushListAchievement{{{1, 2, 3, {4}}}},
      R"({"tId":0,"c":"!","d":{"arr":[{"i":1,"c":2,"s":3,"m":[4]}]}})");
  Pin(ReadDailyGift{}, R"({"c":"3"})", R"({"i":1,"s":2,"c":3,"r":[4],"d":5})");
  Pin(ClaimDailyGift{}, R"({"c":"5","tId":77})");
  Pin(Claim7DayLogin{3}, R"({"c":"d=","d":{"d":3},"tId":77})");
  // The mail's id is a string while the value of a gift is a number. The requests below send such
  // ids back as strings in arr.
  Pin(Get100Mail{}, R"({"c":"db"})",
      R"({"arr":[{"id":"1","t":"a","m":"b","st":"c","ir":true,"ic":true,"g":[{"n":"gold","v":2}],"l":"d"}]})");
  // An empty object is the whole payload, so this push only tells that something has come.
  PinPush<NewMail>("dc", "{}");
  Pin(ReadMail{{"1"}}, R"({"c":"dd","d":{"arr":["1"]}})");
  Pin(ClaimMail{{"1"}}, R"({"c":"df","d":{"arr":["1"]}})");
  Pin(DeleteMail{{"1"}}, R"({"c":"dg","d":{"arr":["1"]}})");
  Pin(GetDailyQuest{}, R"({"c":"dqg"})", quests);
  Pin(ClaimDailyQuest{1}, R"({"c":"dqq","d":{"q":1}})");
  Pin(ClaimDailyQuestReward{1}, R"({"c":"dqr","d":{"r":1}})");
  Pin(GetWeeklyQuest{}, R"({"c":"wqg"})", quests);
  Pin(ClaimWeeklyQuest{1}, R"({"c":"wqq","d":{"q":1}})");
  Pin(ClaimWeeklyReward{1}, R"({"c":"wqr","d":{"r":1}})");
  Pin(DailyVideo{}, R"({"c":"dvw"})");
}

TEST(Messages, OfThePasses) {
  Pin(GetBattlePass{}, R"({"c":"d4"})",
      R"({"e":1,"p":2,"l":3,"b":[4],"f":[5],"a":true,"n":"x","i":6,"w":true})");
  // The p of 0 was set and is written, while a, f, b and w were not and are missing. Together with
  // the next case each of the fields is seen once present and, but for the pairing, once absent.
  Pin(SaveBattlePass{.l = 3, .p = 0}, R"({"tId":77,"c":"d5","d":{"l":3,"p":0}})");
  Pin(SaveBattlePass{.a = true, .f = 1, .b = 2, .w = true},
      R"({"tId":77,"c":"d5","d":{"a":true,"f":1,"b":2,"w":true}})");
  const std::string heroic = R"({"p":[1],"f":[2],"s":3,"a":true})";
  Pin(GetHeroicReward{}, R"({"c":"dF"})", heroic);
  // The constant stands for the word "heroicpass" in the text. The field a holds that word in the
  // request but a boolean in the reply.
  Pin(SaveHeroicReward{.a = SaveHeroicReward::kPass}, R"({"c":"dG","d":{"a":"heroicpass"},"tId":77})",
      heroic);
  Pin(SaveHeroicReward{.p = 1, .f = 2}, R"({"c":"dG","d":{"p":1,"f":2},"tId":77})");
  // The time of 5000000000 is more than 32 bits can hold (4294967295 at most), so this fails if t
  // is ever narrowed to such an integer.
  Pin(SaveHeroicStage{{false, 2, 5'000'000'000}},
      R"({"c":"dE","d":{"cheat":false,"s":2,"t":5000000000},"tId":77})");
  // The same row stands in the list and alone under ue, and both boards share one shape. Only the
  // codes of the two requests differ.
  const std::string row = R"({"a":1,"c":"de","t":2,"id":"3","l":4,"n":"ada","s":5,"r":6})";
  const std::string board = R"({"arr":[)" + row + R"(],"ue":)" + row + "}";
  Pin(GetRankingGlobal{}, R"({"c":"dA"})", board);
  Pin(GetRankingCountry{}, R"({"c":"dB"})", board);
}

TEST(Messages, OfTheEvents) {
  // The quests are a list of lists, one more level than in the Halloween reply below.
  Pin(GetNewbie{}, R"({"c":"d["})",
      R"({"p":1,"q":[[{"p":1,"c":2,"s":3,"m":4,"g":5}]],"r":[{"p":1,"s":2}],"d":3,"s":4})");
  Pin(SaveNewbieQuest{1, 2}, R"({"c":"d]","d":{"d":1,"i":2}})");
  Pin(SaveNewbieReward{1}, R"({"c":"d{","d":{"r":1}})");
  Pin(GetNotiNewbie{}, R"({"c":"d}"})", R"({"q":[1],"r":[2],"d":3,"e":4,"s":5})");
  // The value of e needs more than 32 bits here, unlike the small e of the next event's reply.
  Pin(GetPurchaseEvent{}, R"({"c":"e$"})", R"({"s":1,"r":[2],"c":3,"e":5000000000})");
  Pin(ClaimPurchaseEvent{1}, R"({"c":"e%","d":{"r":1}})");
  Pin(GetSpendGemEvent{}, R"({"c":"dw"})", R"({"r":[{"s":1,"m":2}],"c":3,"e":4,"s":5})");
  Pin(ClaimSpendGemEvent{1}, R"({"c":"dx","d":{"r":1}})");
  Pin(GetMainStageEvent{}, R"({"c":"e~"})",
      R"({"c":1,"s":2,"p1":true,"p2":true,"p3":true,"r1":[1],"r2":[2],"r3":[3]})");
  // Only the row that is claimed from may appear under d. The two cases take the first and the
  // last row, so a mix-up of their keys would show.
  Pin(ClaimMainStageReward{.r1 = 7}, R"({"c":"e!","d":{"r1":7}})");
  Pin(ClaimMainStageReward{.r3 = 7}, R"({"c":"e!","d":{"r3":7}})");
  Pin(GetEventUserLevel{}, R"({"c":"e@"})",
      R"({"c":1,"r0":[2],"r1":[3],"p1":true,"r2":[4],"p2":true,"s":5})");
  // As with the stage rewards, the chosen row names the key and the number is its value.
  Pin(ClaimEventUserLevel{.r0 = 7}, R"({"c":"e#","d":{"r0":7}})");
  Pin(ClaimEventUserLevel{.r2 = 7}, R"({"c":"e#","d":{"r2":7}})");

  // One template serves both events, and its argument picks the code: d% for one, e1 for the
  // other. The year is written directly under d, not in an object as in the claims below.
  Pin(GetHalloween<kHlw>{2026}, R"({"c":"d%","d":2026})",
      R"({"p":1,"pa":true,"q":[{"p":1,"c":2,"s":3,"m":4}],"pr":[1],"fr":[2],"ex":[{"p":1,"c":2,"l":3}],)"
      R"("s":1,"d":2,"e":3,"lp":4})");
  Pin(GetHalloween<kNoel>{2026}, R"({"c":"e1","d":2026})");
  Pin(BuyHalloween<kHlw>{}, R"({"c":"d^"})");
  Pin(BuyHalloween<kNoel>{}, R"({"c":"e2"})");
  Pin(ClaimLoginHalloween<kHlw>{.fr = 1}, R"({"c":"d&","d":{"fr":1}})");
  Pin(ClaimLoginHalloween<kNoel>{.pr = 1}, R"({"c":"e3","d":{"pr":1}})");
  Pin(ClaimQuestHalloween<kHlw>{1}, R"({"c":"d*","d":{"i":1}})");
  Pin(ClaimQuestHalloween<kNoel>{1}, R"({"c":"e4","d":{"i":1}})");
  Pin(ExchangeGift<kHlw>{1}, R"({"c":"d(","d":{"i":1}})");
  Pin(ExchangeGift<kNoel>{1}, R"({"c":"e5","d":{"i":1}})");
  // The code ends in a bracket that is followed by a quote, which would close a plain raw string
  // too early. The added dash makes the closing mark differ from that.
  Pin(UnlockLevel<kHlw>{}, R"-({"c":"d)"})-");
  Pin(UnlockLevel<kNoel>{}, R"({"c":"e6"})");
  Pin(GetHalloweenNoti<kHlw>{}, R"({"c":"d_"})", R"({"s":2})");
  // InSeason turns a season that is a value into the template argument of the lambda, which then
  // builds the message for it. With kNoel that must give e7, not the d_ of the other season. Frame
  // is called without a request id here, as this message has no place for one.
  EXPECT_EQ(InSeason(kNoel, []<HalloweenEventType kType> { return Frame(GetHalloweenNoti<kType>{}); }),
            R"({"c":"e7"})");
  Pin(IncreasePointHalloween{3}, R"({"c":"e8","d":{"p":3}})");
}

TEST(Messages, OfWhatWasPlayed) {
  // The inner braces fill a record of five numbers in the order l, s, e, ke, kb. It goes out whole
  // as d, with the request id after it.
  Pin(EndCampMode{{1, 2, 3, 4, 5}}, R"({"c":"as1","d":{"l":1,"s":2,"e":3,"ke":4,"kb":5},"tId":77})");
  Pin(EndBossMode{{1, 2, 3, 4, 5}}, R"({"c":"as2","d":{"l":1,"s":2,"e":3,"ke":4,"kb":5},"tId":77})");
  Pin(TestHeroicMode{{1, 1, 3, 4, 5}}, R"({"c":"as3","d":{"l":1,"s":1,"e":3,"ke":4,"kb":5},"tId":77})");
  Pin(UpgradeShip{1}, R"({"c":"as4","d":{"i":1},"tId":77})");
  Pin(PlayDailyChallenge{1, 2, 3}, R"({"c":"as5","d":{"e":1,"ke":2,"kb":3},"tId":77})");
  // A message without values of its own has no d at all but still carries its request id.
  Pin(Spin{}, R"({"c":"as6","tId":77})");
  Pin(AutoPlayCampaign{1, 2, 3}, R"({"c":"as8","d":{"l":1,"s":2,"e":3},"tId":77})");
  // The names matter here, since kc sits between ke and kb and the records above have no such
  // field.
  Pin(PlayArena{.e = 1, .ke = 2, .kc = 3, .kb = 4},
      R"({"c":"as9","d":{"e":1,"ke":2,"kc":3,"kb":4},"tId":77})");
  Pin(UpgradeDrone{1}, R"({"c":"asa","d":{"i":1}})");
  // The index isn't given, and the default of 0 is still written.
  Pin(EnergyPack{}, R"({"c":"seb","d":{"i":0}})");
}

TEST(Messages, OfTheArenaAndTheDailyChallenge) {
  Pin(GetPvPDailyReward{}, R"({"c":"pdg"})", R"({"p":1,"r":[true,false]})");
  Pin(ClaimPvPDailyReward{1}, R"({"c":"pdc","d":{"r":1}})");
  // The end time et is again beyond 32 bits. The flags nr, pr and mr are booleans here, while the
  // reply to the claim below has numbers under the same names.
  Pin(GetSeasonData{}, R"({"c":"psg"})",
      R"({"p":1,"op":2,"rs":3,"s":4,"pa":true,"ma":true,"w":5,"l":6,"et":5000000000,"nr":true,"pr":true,"mr":true})");
  Pin(ClaimEndSeason{}, R"({"c":"psc"})", R"({"nr":1,"pr":2,"mr":3})");
  // Only the pack that is bought appears, so a request for pa must not mention ma, and the other
  // way round.
  Pin(BuySeasonPack{.pa = true}, R"({"c":"psb","d":{"pa":true}})");
  Pin(BuySeasonPack{.ma = true}, R"({"c":"psb","d":{"ma":true}})");
  Pin(ResetToNewSeason{}, R"({"c":"psr"})");
  Pin(GetDataDc{}, R"({"c":"dcg"})",
      R"({"c":1,"ms":[true],"ws":[true],"ds":[true],"ps":2,"cs":3,"ss":[true],"pp":4,"cp":5,"sp":[true]})");
  Pin(PlaySurvivalDc{10}, R"({"c":"dcp","d":{"cs":10}})");
  // This purchase carries a request id, unlike the claims beneath it, which have none in their
  // text.
  Pin(BuyShopDc{1, 2}, R"({"c":"dcb","d":{"p":1,"i":2},"tId":77})", R"({"c":40})");
  Pin(ClaimDc{.rs = 1}, R"({"c":"dcc","d":{"rs":1}})");
  Pin(ClaimDc{.rp = 1}, R"({"c":"dcc","d":{"rp":1}})");
}

}  // namespace
