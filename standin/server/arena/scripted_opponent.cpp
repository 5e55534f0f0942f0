/*
 * Plays the second seat by sending the room the same commands a player's game would. Every half
 * second Step works off the current wave, may raise the power and counts down to the next hit. New
 * waves bring cards and supers, and hits wear down the ships until the last one is lost. The
 * timers go through Room::After, so they end with the round.
 */
#include "standin/server/arena/scripted_opponent.h"

#include "standin/server/messages/players.h"

namespace standin::arena {
namespace {

constexpr float kStep = 0.5f, kFlyIn = 3, kCardDelay = 5;  // seconds
constexpr float kWaveSeconds = 12, kBossSeconds = 30, kSecondsPerTier = 1.5f;
constexpr int kWavesToBoss = 6, kWavesToCard = 3, kFullPower = 15, kSuperSeconds = 6;
// The ids of the game's cards. All from the first attack to the drone strike are attacks.
constexpr int kRepair = 1, kFirstAttack = 2, kDroneStrike = 7, kWingman = 8;
constexpr float kRepairDelay = 4, kRepairShare = 0.3f;

// HitScriptWithCard compares this text exactly, so card 1 without parameters has to read
// {PvPCId:1}.
std::string CardText(int card, const std::string& params = "") {
  return "{PvPCId:" + std::to_string(card) + params + "}";
}

Seat& ScriptedIn(Room& room) { return room.seats[1]; }
// Half or less; doubling the health avoids rounding the half.
bool IsHurt(const Seat& seat) { return seat.user.hp[seat.user.sU] * 2 <= seat.user.hpM[seat.user.sU]; }

float WorkOfWave(Context& c, int wave) {
  // Every sixth wave is a boss, and each six waves add a tier. Wave 6 takes 30 + 1.5 = 31.5
  // seconds before the random factor, wave 7 takes 12 + 1.5 = 13.5.
  const float usual = (wave % kWavesToBoss == 0 ? kBossSeconds : kWaveSeconds) +
                      kSecondsPerTier * static_cast<float>(wave / kWavesToBoss);
  return usual * c.random.Range(0.8f, 1.2f);
}

// By a share of the flying ship's whole health; a negative one heals.
void Wound(Context& c, Room& room, float share) {
  Seat& seat = ScriptedIn(room);
  const protocol::UserShipData& user = seat.user;
  protocol::PerSlot health = user.hp;
  // Rounded up: 5% of 1005 is 50.25 and costs 51, while healing 30% gives back 301. Play keeps the
  // sum between 0 and the ship's whole health.
  health[user.sU] -= static_cast<int>(std::ceil(share * static_cast<float>(user.hpM[user.sU])));
  room.Play(c, seat, {.c = "ss", .hp = health, .sU = user.sU});
  // user refers to the seat itself, so this reads the health as Play has left it.
  if (user.hp[user.sU] > 0) return;
  if (user.sU == protocol::kLineupSize - 1) return room.Play(c, seat, {.c = "d"});
  // A lost ship costs half the power, rounded down: 9 becomes 4.
  room.Play(c, seat, {.c = "p", .po = user.po / 2});
  room.Play(c, seat, {.c = "s", .sU = user.sU + 1});
}

// It heals when it is hurt, and else mostly attacks.
void PickCard(Context& c, Room& room) {
  Seat& seat = ScriptedIn(room);
  if (IsHurt(seat) && c.random.Chance(0.6f)) {
    room.Play(c, seat, {.c = "a", .t = 1, .d = CardText(kRepair)});
    return room.After(c, kRepairDelay, [](Context& then, Room& same) { Wound(then, same, -kRepairShare); });
  }
  // A hurt script thus attacks in 0.4 × 0.85 = 34% of its picks, an unhurt one in 85%.
  if (c.random.Chance(0.15f)) return;  // it has missed the drop
  const int card = c.random.Within(kFirstAttack, kDroneStrike);
  if (card != kDroneStrike) return room.Play(c, seat, {.c = "a", .t = 1, .d = CardText(card)});
  const std::string drones =
      ",PvPDrIdL:" + std::to_string(c.random.Below(3)) + ",PvPDrIdR:-1,PvPDrLvL:5,PvPDrLvR:0";
  room.Play(c, seat, {.c = "a", .t = 0, .d = CardText(card, drones)});
}

void EnterNextWave(Context& c, Room& room) {
  Seat& seat = ScriptedIn(room);
  const int wave = seat.user.w + 1;
  // Set, not added: work done beyond the end of the last wave is dropped.
  seat.script->waveLeft = WorkOfWave(c, wave);
  room.Play(c, seat, {.c = "w", .w = wave});
  // Cards follow waves 3, 6, 9 and so on after a few seconds; supers come at waves 4, 10 and 16,
  // two before each boss.
  if (wave % kWavesToCard == 0) room.After(c, c.random.Range(3.f, 7.f), &PickCard);
  if (wave % kWavesToBoss == 4) room.Play(c, seat, {.c = "sp", .du = kSuperSeconds});
}

void Step(Context& c, Room& room) {
  Seat& seat = ScriptedIn(room);
  Script& script = *seat.script;
  // Set before the rest, while the round is still the current one. If a hit below ends the match,
  // the raised round voids it.
  room.After(c, kStep, &Step);
  // At skill 1.1 a step does 0.55 seconds of work, so a wave of 12 takes 22 steps, or 11 seconds.
  script.waveLeft -= kStep * script.skill;
  if (script.waveLeft <= 0) EnterNextWave(c, room);
  // One chance in twenty per half second, so about one power in ten seconds.
  if (seat.user.po < kFullPower && c.random.Chance(kStep / 10))
    room.Play(c, seat, {.c = "p", .po = seat.user.po + 1});

  // Calm runs out twice as fast in boss waves, so hits come about twice as often.
  script.calmLeft -= seat.user.w % kWavesToBoss == 0 ? 2 * kStep : kStep;
  if (script.calmLeft > 0) return;
  script.calmLeft = c.random.Range(4.f, 18.f) * script.skill;
  // With its last ship half gone it flies with care: only the player's cards bring it down.
  if (seat.user.sU == protocol::kLineupSize - 1 && IsHurt(seat)) return;
  // At wave 20 a hit takes 5 to 10% of the ship's whole health.
  Wound(c, room, c.random.Range(0.03f, 0.08f) + 0.001f * static_cast<float>(seat.user.w));
}

}  // namespace

Seat ScriptedSeat(Context& c, const Seat& against) {
  const std::vector<MadeUpPlayer> players = MadeUpPlayers(c);
  const MadeUpPlayer& who = players[c.random.Below(static_cast<int>(players.size()))];
  Seat seat{.user = {.cc = who.country, .a = who.avatar, .k = who.id, .n = who.name, .sk = {1, 1, 1}, .w = 1},
            .script = Script{.skill = c.random.Range(0.85f, 1.1f)}};
  std::vector<int> ships{1, 2, 3, 4};
  // Ships 1 to 4 are in the pool whatever the player flies. If his highest is 6, then 5 and 6 join
  // them.
  for (int ship = 5; ship <= std::ranges::max(*against.user.sp); ++ship) ships.push_back(ship);
  c.random.Shuffle(ships);
  seat.user.sp = {ships[0], ships[1], ships[2]};
  for (int slot = 0; slot < protocol::kLineupSize; ++slot) {
    const float health = static_cast<float>(against.user.hpM[slot]) * c.random.Range(0.85f, 1.15f);
    // Rounded down to a multiple of 5 but at least 5: 1003 becomes 1000, and 3 becomes 5.
    seat.user.hpM[slot] = std::max(1, static_cast<int>(health / 5)) * 5;
  }
  seat.user.hp = seat.user.hpM;
  return seat;
}

void StartScript(Context& c, Room& room) {
  // Runs for each match, replays included. The skill is kept, while the wave and the calm start
  // anew.
  Script& script = *ScriptedIn(room).script;
  script.waveLeft = WorkOfWave(c, 1);
  script.calmLeft = c.random.Range(8.f, 20.f);
  room.After(c, kFlyIn, &Step);
}

void HitScriptWithCard(Context& c, Room& room, const std::string& card) {
  // A player's repair or wingman card helps himself, so it doesn't hurt the script.
  if (card == CardText(kRepair) || card == CardText(kWingman)) return;
  room.After(c, kCardDelay, [](Context& then, Room& hit) {
    ScriptedIn(hit).script->waveLeft += then.random.Range(2.f, 5.f);
    Wound(then, hit, then.random.Range(0.05f, 0.2f));
  });
}

}  // namespace standin::arena
