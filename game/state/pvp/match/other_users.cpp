/*
 * Turns what is sent about other players into the data the match keeps, bringing ship numbers,
 * health, power and wave into range on the way. The conversion to runtime data ends in SetHealth,
 * which live updates also use, so one rule bounds health everywhere.
 */
#include "game/state/pvp/match/other_users.h"

#include "game/state/social/chat/player_texts.h"

namespace game::pvp {
namespace {

constexpr int kMostHealth = 999'999, kMostPower = 16, kMostSkin = 9, kMostWave = 100, kLongestSuper = 60;

bool IsCountryCode(const std::string& text) {
  // The unsigned char matters: isalpha is undefined for the negative values that a plain char can
  // have.
  return text.size() == 2 && std::ranges::all_of(text, [](unsigned char one) { return std::isalpha(one); });
}

}  // namespace

// A missing name stays missing, and KtPvPConfig then keeps no base info for that player.
UserInfoData ConvertToBaseInfo(const protocol::UserShipData& user) {
  return {.cc = IsCountryCode(user.cc) ? user.cc : "",
          .a = user.a,
          .cp = std::max(user.cp, 0),
          .k = user.k,
          .n = user.n ? std::optional(social::PlayerName(*user.n, user.k)) : std::nullopt};
}

std::optional<OtherUserPvPRuntimeData> ConvertToRuntimeData(const protocol::UserShipData& user) {
  if (!user.sp) return {};
  OtherUserPvPRuntimeData data{
      .userName = user.k, .power = PowerInRange(user.po), .wave = std::clamp(user.w, 1, kMostWave)};
  for (int slot = 0; slot < kLineupSize; ++slot) {
    data.shipUsings[slot] = ShipNumber(std::clamp((*user.sp)[slot], 1, kShipCount));
    data.shipMaxHPs[slot] = std::clamp(user.hpM[slot], 1, kMostHealth);
    data.shipSkins[slot] = std::clamp(user.sk[slot], 1, kMostSkin);
  }
  // Must follow the loop, since SetHealth caps health at the maxima set there. They are at least
  // 1, so FillAmountHP never divides by 0.
  SetHealth(data, user.sU, user.hp);
  return data;
}

void SetHealth(OtherUserPvPRuntimeData& of, int slot, const PerSlot& health) {
  of.shipUsingIndex = std::clamp(slot, 0, kLineupSize - 1);
  for (int i = 0; i < kLineupSize; ++i) of.shipHPCurrents[i] = std::clamp(health[i], 0, of.shipMaxHPs[i]);
}

int PowerInRange(int power) { return std::clamp(power, 0, kMostPower); }
int SuperSecondsInRange(int seconds) { return std::clamp(seconds, 0, kLongestSuper); }

}  // namespace game::pvp
