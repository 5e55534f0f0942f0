/*
 * Turns what happens in the game into named analytics events, some of them sent a second time for
 * attribution. Start begins the wait for the service and subscribes to the deeds and to the start
 * of a game; the remaining operations are called directly. Most events go through Send and are
 * lost until the service is ready, while those sent with SendAlways skip that check. Campaign
 * events also depend on the progress stored at that moment, and the video count is kept in the
 * account.
 */
#include "game/services/analytics/tracking_manager.h"

#include "game/app/menu_hub.h"
#include "game/app/progress.h"
#include "game/data/account/data_manager.h"
#include "game/data/deeds.h"
#include "game/net/login/login.h"

namespace game::services {

using engine::NameOf;

DESCRIBE(TrackingManager);

namespace {

// The account's key for the running count that VideoWatched reads and raises.
constexpr char kVideosWatched[] = "NewTotalVideo";
constexpr int kFirstLevelMilestone = 8, kFirstVideoMilestone = 5;

// Picks the counts that get an event of their own: each one from first to 15, then 20, 25, 30 and
// 40. With first at 8, level 7 is left out, 8 to 15 count, 16 does not, and nothing after 40 does.
bool IsMilestone(int count, int first) {
  return (count >= first && count <= 15) || count == 20 || count == 25 || count == 30 || count == 40;
}

// With 12 levels passed, 13 is unpassed and 12 is not. A first win is therefore reported only if
// CampaignWin runs before passed is raised to that level.
bool IsUnpassed(int level) { return level > CampaignProgress::Get().passed; }

}  // namespace

void TrackingManager::Start() {
  Init();
  engine::LogInfo("==Init TrackingManager Done==");
  // Does not wait for the service, so early deeds are heard, but Send drops them until it is
  // ready.
  ListenToDeeds();
  // Its values are the mode, the difficulty and the level.
  VelmOther::Instance()->onHandleEventPlayGame.Add(this, [this](const VelmOther::Values& values) {
    // Only the mode is reported. It has to be held as an int, since std::get asks for exactly that
    // type.
    PlayMode(static_cast<GamePlayMode>(std::get<int>(values.at(0))));
  });
}

// Connects each deed to the operation that reports it. Some deeds carry their enumerations as
// plain numbers, which are cast back here, so both sides must agree on the numbering.
void TrackingManager::ListenToDeeds() {
  using namespace deeds;
  deeds::On<StageEnded>().Add(this, &TrackingManager::ReportStage);
  deeds::On<GemsSpent>().Add(this, [this](const GemsSpent& deed) { SpendGem(deed.amount, deed.where); });
  deeds::On<AccountLevelReached>().Add(this,
                                       [this](const AccountLevelReached& deed) { UserLevelUp(deed.level); });
  deeds::On<FirstLogin>().Add(this,
                              [this](const FirstLogin& deed) { FirstLoginAccountType(deed.accountType); });
  deeds::On<LoginTypeChanged>().Add(
      this, [this](const LoginTypeChanged& deed) { SetConnectType(static_cast<LoginType>(deed.type)); });
  deeds::On<LoginTimedOut>().Add(this, [this](const LoginTimedOut& deed) { LoginFailStep(deed.step); });
  // One purchase makes two analytics events and one for attribution: the product, its iap_ name,
  // and the campaign level reached at the time of buying.
  deeds::On<Purchase>().Add(this, [this](const Purchase& deed) {
    InappSuccess(deed.product);
    InappSuccessByLevelCampaign();
  });
}

// Reports the end of a stage by mode. Campaign stages are reported from here only when won on
// NORMAL; a lost one sends nothing. Heroic stages are the reverse: any difficulty, but only a
// loss, with the wave it ended on.
void TrackingManager::ReportStage(const deeds::StageEnded& stage) {
  const auto mode = static_cast<GamePlayMode>(stage.mode);
  const bool isNormal = static_cast<TrialModePlay>(stage.difficulty) == TrialModePlay::NORMAL;
  if (mode == GamePlayMode::Campaign && isNormal && stage.won) CampaignWin(stage.level);
  if (mode == GamePlayMode::BossMode && isNormal)
    stage.won ? BossModeWin(stage.level) : BossModePlay(stage.level);
  if (mode == GamePlayMode::Heroic && !stage.won) HeroicLose(stage.level, stage.wave);
}

void TrackingManager::AttributionTrackEvent(const std::string& name) const {
  // This does not pass through Send, so it needs its own check for readiness. The quantity is
  // fixed at 1: each call stands for one occurrence.
  if (IsReady())
    engine::Analytics::Get().Send({.event = name, .values = With("quantity", 1), .attribution = true});
}

// --- Battle modes ---

void TrackingManager::CampaignPlay(int level) {
  if (IsUnpassed(level)) Send("Campaign_Play", With("LevelCapaign", level));
}
// Winning unpassed level 8 sends Campaign_Win with the level as a value, pass_level_8 for
// attribution and Pass_Level_8 for analytics. Level 7 sends the first of these alone, and a replay
// of a passed level sends nothing.
void TrackingManager::CampaignWin(int level) {
  if (!IsUnpassed(level)) return;
  Send("Campaign_Win", With("LevelCapaignWin", level));
  if (!IsMilestone(level, kFirstLevelMilestone)) return;
  AttributionTrackEvent(Numbered("pass_level_", level));
  Send(Numbered("Pass_Level_", level));
}
// A level can be lost many times before it is passed, and each loss is sent again, milestones
// included.
void TrackingManager::CampaignLose(int level, int wave) {
  if (!IsUnpassed(level)) return;
  Send("Campaign_Lose", With("LevelCapaignLose", level));
  Send(Numbered("Level_Lose", level), With("Wave", wave));
  if (!IsMilestone(level, kFirstLevelMilestone)) return;
  AttributionTrackEvent(Numbered("level_failed_", level));
  Send(Numbered("Level_Failed_", level));
}
void TrackingManager::HeroicPlay(int level) { Send("Heroic_Play", With("LevelHeroic", level)); }
void TrackingManager::HeroicWin(int level) { Send("Heroic_Win", With("LevelHeroicWin", level)); }
// Two events for one loss: the first has the level as a value, the second has it in its name and
// carries the wave.
void TrackingManager::HeroicLose(int level, int wave) {
  Send("Heroic_Lose", With("LevelHeroicLose", level));
  Send(Numbered("Heroic_Wave_Lose", level), With("WaveHeroic", wave));
}
void TrackingManager::DailyChallengePlay(int level) {
  Send("DailyChallenge_Play", With("LevelDailyChallenge", level));
}
void TrackingManager::BossModePlay(int level) { Send("BossMode_Play", With("LevelBoss", level)); }
void TrackingManager::BossModeWin(int level) { Send("BossMode_Win", With("LevelBossWin", level)); }
void TrackingManager::BossModeLose(int level) { Send("BossMode_Lose", With("LevelBossLose", level)); }
void TrackingManager::PlayMode(GamePlayMode mode) { Send("Play_Mode", With("PlayMode", mode)); }
void TrackingManager::PlayShipLevel(int level, ShipNumber ship) {
  // SendAlways does not ask whether the service is ready, so this goes out even while Init is
  // still waiting.
  SendAlways(Numbered("Play_Ship_Level", level), With("ShipUsing", ship.value));
}
void TrackingManager::ForceNextTurn(int level, int turn) {
  // Level 3 and turn 2 travel together as the single value Level3_Turn2.
  SendAlways("ForceNextTurn", With("ForceNextTurn", engine::Format("Level{0}_Turn{1}", level, turn)));
}
void TrackingManager::Play1v1(const std::string& mode) {
  SendAlways("PVP1vs1_Play", With("TypeMatching", mode));
}

// --- Tutorial and intro ---

void TrackingManager::PlayTutorial() { Send("PlayTutorial"); }
void TrackingManager::CompleteTutorial() { Send("CompleteTutorial"); }
void TrackingManager::SkipIntro(int time) { Send("SkipIntro", With("TimeSkip", time)); }
void TrackingManager::IntroStart() { Send("Intro_Start"); }
void TrackingManager::IntroEnd() { Send("Intro_End"); }

// --- Ads ---

void TrackingManager::ClickVideo(VideoPosOls placement) {
  Send("Click_Video", With("VideoClickPos", placement));
}
// Each shown video also counts as an impression for attribution, whatever its placement.
void TrackingManager::ShowVideo(VideoPosOls placement) {
  Send("Show_Video", With("VideoShowPos", placement));
  AttributionTrackEvent("ad_impression");
}
void TrackingManager::VideoWatched(VideoPosOls placement) {
  // Send would drop the event by itself; leaving here also keeps the stored count from rising for
  // a video that was not reported.
  if (!IsReady()) return;
  Send("Video_Watched", With("VideoWatchPos", placement));
  // The count includes this video: with 4 stored it becomes 5, the first milestone, and sends
  // Video_Done_5 and video_done_5. With 15 stored it becomes 16 and sends neither.
  const int count = DataManager::GetDataInt(kVideosWatched) + 1;
  if (IsMilestone(count, kFirstVideoMilestone)) {
    Send(Numbered("Video_Done_", count));
    AttributionTrackEvent(Numbered("video_done_", count));
  }
  // Stored at every video, not just at milestones, or the next one would never be reached.
  DataManager::SendSetDataAsync(kVideosWatched, count);
}
void TrackingManager::ShowInters(VideoPosOls placement) {
  Send("Show_Inters", With("IntersShowPos", placement));
}
void TrackingManager::IntersWatched(VideoPosOls placement) {
  Send("Inters_Watched", With("IntersWatchPos", placement));
}
void TrackingManager::ShowVideoFailed(VideoPosOls placement) {
  Send("Show_Video_Failed", With("VideoFailedPos", placement));
}

// --- Economy ---

void TrackingManager::EarnGold(EarnGoldPos reason, int value) {
  // The value goes in as a number, whereas With would have turned it into text.
  Send("Earn_Gold", {{"EarnGoldPos", NameOf(reason)}, {"Value", value}});
}
void TrackingManager::SpendGold(SpendGoldPos reason, int value) {
  Send("Spend_Gold", {{"SpendGoldPos", NameOf(reason)}, {"Value", value}});
}
void TrackingManager::EarnGem(EarnGemPos reason, int value) {
  Send("Earn_Gem", {{"EarnGemPos", NameOf(reason)}, {"Value", value}});
}
void TrackingManager::SpendGem(int value, ConsumeGemPos reason) {
  Send("Spend_Gem", {{"SpendGemPos", NameOf(reason)}, {"Value", value}});
}
void TrackingManager::CollectStone(int index, StonePos reason, int value) {
  // The index becomes part of the event's name, so each kind of stone has its own event. The
  // amount is made text here, unlike the gold and gem values.
  Send(Numbered("Collect_Stone_", index),
       {{"StonePos", NameOf(reason)}, {"ValueStone", std::to_string(value)}});
}

// --- Purchases, by the store's product id ---

void TrackingManager::InappSuccess(const std::string& product) {
  Send("Inapp_Success", With("SkuSuccess", product));
  AttributionTrackEvent("iap_" + product);
}
void TrackingManager::InappSuccessByLevelCampaign() {
  // Sends the progress as it stands now, so it has to be called at the time of the purchase.
  Send("Inapp_Success_Lv", With("InappLevel", CampaignProgress::Get().passed));
}
void TrackingManager::FirstIap(const std::string& sku) { Send("First_IAP", With("FirstSku", sku)); }
void TrackingManager::Day1Inapp(const std::string& sku) { Send("Day1_Inapp", With("Day1Sku", sku)); }

// --- Progress and unlocks ---

void TrackingManager::UnlockShip(ShipIndex ship, UnlockShipPos reason) {
  // The number goes into both names: ship 3 sends Unlock_Ship3 with the reason under ShipPos3.
  const int number = ship.Number().value;
  Send(Numbered("Unlock_Ship", number), With(Numbered("ShipPos", number), reason));
}
void TrackingManager::UnlockShip(const std::string& shipNumber) { Send("Unlock", With("Ship", shipNumber)); }
void TrackingManager::UserLevelUp(int level) { Send("User_Level_Up", With("UserLevel", level)); }
void TrackingManager::TalentUpgrade(const std::string& talent, int level) {
  // Reaching level 1 counts as the unlock and any other level as an upgrade. The level itself is
  // not sent, just the talent.
  if (level == 1) return Send("Talent_Unlock", With("IDTalentUnlock", talent));
  Send("Talent_Upgrade", With("IDTalentUpgrade", talent));
}
void TrackingManager::AchivementCompleted(int index, int stars) {
  // The index counts from 0 and the event from 1, so index 0 sends Achivement_Completed1.
  Send(Numbered("Achivement_Completed", index + 1), With("StarAchivement", stars));
}

// --- Live operations ---

void TrackingManager::GetDailyGift(int day) {
  Send("Daily_Gift", With("DayGift", day));
  // Analytics hears of each day, attribution only of days 4 to 12: day 3 sends one event, day 4
  // sends daily_gift_4 as well.
  if (day >= 4 && day <= 12) AttributionTrackEvent(Numbered("daily_gift_", day));
}
void TrackingManager::QuestDayCompleted(int day, int id) {
  // The day stands in both names: quest 7 of day 2 sends Daily_Quest_Completed_D2 with IDQuest2
  // set to 7.
  Send(Numbered("Daily_Quest_Completed_D", day), With(Numbered("IDQuest", day), id));
}
void TrackingManager::SpinSelect(const std::string& kind) { Send("Spin_Select", With("TypeSpin", kind)); }
void TrackingManager::SpinReward(RewardItem item) { Send("Spin_Reward", With("SpinReward", item)); }
void TrackingManager::ClaimBattlePass(int level) {
  // Sent without the readiness check, as are the two chest events below.
  SendAlways("Battle_Pass_Claim", With("LvBattlePass", level));
}
void TrackingManager::OpenRareChest(const std::string& kind) {
  SendAlways("Open_Rare_Chest", With("TypeOpenRare", kind));
}
void TrackingManager::OpenMythChest(const std::string& kind) {
  SendAlways("Open_Mythical_Chest", With("TypeOpenMythical", kind));
}

// --- Account ---

void TrackingManager::FirstLoginAccountType(const std::string& kind) {
  Send("First_Login_Account", With("TypeAccount", kind));
}
void TrackingManager::SetConnectType(LoginType type) { Send("ConnectType", With("ConnectType", type)); }
// Reached through the LoginTimedOut deed, whose step tells how far the login had come.
void TrackingManager::LoginFailStep(int step) { Send("LoginFailStep", With("LoginFailStep", step)); }

}  // namespace game::services
