// The elemental cards: each attack throws a fan of the next kind of card in its level's sequence.
#include "game/battle/skills/weapons/elemental_card.h"

namespace game::skills {

// Read in two ways. Fan cycles through each list on its own by attack number, while Ring pairs
// them by index through GetSequence. Fan also unpacks the struct by position, so adding or
// reordering fields means changing it too.
struct CardSequenceConfig {
  std::vector<ElementalCardType> cardTypeSequence;
  std::vector<int> amountOfCards;

  // Each type as often as its amount says; once where it has none.
  std::vector<ElementalCardType> GetSequence() const {
    // Types FIRE, ICE, COMMON with amounts 2, 0 give FIRE, FIRE, COMMON: ICE is dropped and
    // COMMON, having no amount, comes once. Negative amounts count as 0, since insert would take
    // them as a huge unsigned count.
    std::vector<ElementalCardType> cards;
    for (size_t i = 0; i < cardTypeSequence.size(); ++i)
      cards.insert(cards.end(), i < amountOfCards.size() ? std::max(amountOfCards[i], 0) : 1,
                   cardTypeSequence[i]);
    return cards;
  }
};
DESCRIBE(CardSequenceConfig, cardTypeSequence, amountOfCards);

// An attack runs through OnTriggerSkill, which starts one swing per wave. The swing calls back
// OnShoot, which picks a fan or a ring and runs ThrowWave; that launches each card with a fresh
// charge. The isShooting flag links the two routines: the attack raises it and ThrowWave lowers it
// after the last card.
class SkillControlWeaponElementalCard : public SurvivorWeaponControlAbstract {
 public:
  struct WeaponRarityPerk {
    float perkRareAtkIncreasePercentage = 15,
          perkEpicCritIncreasePercentage = 5;  // also shortens the cooldown
    float perkMythBurningDurationScale = 1, perkUniqueAtkIncreasePercentage = 25;
    int perkLegendTwisterInterval = 10;  // every tenth attack is a ring
  };

  WeaponRarityPerk rarityPerk;
  Ref<WeaponModelCard> cardsModel;
  Ref<Effect> vfxShoot, vfxShootEvolved;
  SoundFxToPlay sfxShoot;
  TemplateRef prefabCardRegular, prefabCardElectric, prefabCardFire, prefabCardIce;
  Curve cardCritRatioPerLevel = OverLevel(7, 9), cardSpeedPerLevel = OverLevel(7, 9),
        cardSizePerLevel = OverLevel(5, 10);
  int cardAffectBulletFromLevel = 7;

  // Counts the enemies pierced beyond the first; ChargeOf adds 1 to get the number of hits.
  Curve regularCardNumPiercePerLevel = 1, regularCardPushForcePerLevel = -1;
  Curve electricCardNumPiercePerLevel = 1, electricCardForcePerLevel = 1,
        electricCardRadiusCheckStrikePerLevel = 1, electricCardIntervalCheckStrikePerLevel = 1,
        electricCardStrikeAtkPerLevel = 1;
  Curve iceCardExplodeScalePerLevel = 1, iceCardForcePerLevel = 1, iceCardFreezeDurationPerLevel = 1,
        iceCardExplodeAtkPerLevel = 1;
  Curve fireCardExplodeScalePerLevel = 1, fireCardForcePerLevel = 1, fireCardBurnDurationPerLevel = 1,
        fireCardExplodeAtkPerLevel = 1, fireCardBurnAtkPerLevel = 1;
  float regularCardSpeedMul = 1, electricCardSpeedMul = 1, iceCardSpeedMul = 1, fireCardSpeedMul = 1;

  Curve shootSpreadAnglePerLevel = 1;  // the whole fan, in degrees
  // By level; entry 0 is never read.
  std::vector<CardSequenceConfig> cardSequenceConfigPerLevel, cardSequenceConfigTwisterShootPerLevel;
  bool isShuffleTwistCards = true;
  // At 1 a card can land anywhere in its own slot, at 0 it sits in the middle, and above 1 it can
  // stray into a neighbour's.
  float twistCardFlyAngleRandomness = 1;  // in slots of the ring
  float delayBetweenShootCard = -1;       // below 0 a wave leaves in one tick
  Curve animSpeedPerLevel = OverLevel(1, 2);
  float delayTriggerShoot = 0.1f;  // comes off the pause between waves

  // What the perks of its rarity give.
  float CritIncreasePercentage() const {
    return HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicCritIncreasePercentage : 0;
  }
  float BurningDurationScale() const {  // below 0: its fire puts out a running burn
    return HasPerk(WeaponRarity::MYTHICAL) ? rarityPerk.perkMythBurningDurationScale : -1;
  }
  int TwisterInterval() const {  // below 1: never
    return HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendTwisterInterval : -1;
  }

  float Cooldown() const override {
    // Divides rather than subtracts: 5 percent turns 10 s into about 9.52 s.
    return SurvivorWeaponControlAbstract::Cooldown() / (1 + CritIncreasePercentage() / 100);
  }
  void CancelSkill() override {
    SurvivorWeaponControlAbstract::CancelSkill();
    if (playerModelControl) playerModelControl->StopSwordSlash();
  }

  float ModifiedCardSpeed() const { return Speed(At(cardSpeedPerLevel)); }  // with the run's buffs
  // What a card of that kind gets when it is thrown, with the run's buffs.
  CardCharge ChargeOf(ElementalCardType type) const {
    // These values are common to all kinds. Damage comes from finalDamage, which OnTriggerSkill
    // sets, so it stays the same through an attack, while the rest is worked out anew for each
    // card.
    CardCharge card{.damage = finalDamage,
                    .critRatio = At(cardCritRatioPerLevel) * (1 + CritIncreasePercentage() / 100),
                    .size = At(cardSizePerLevel),
                    .isAffectBullet = Level() >= cardAffectBulletFromLevel,
                    .isEvolved = IsEvolved()};
    const auto flies = [&](float speedMul, const Curve& force) {
      card.flySpeed = ModifiedCardSpeed() * speedMul;
      card.pushForce = PushForce(At(force));
    };
    const auto explodes = [&](const Curve& scale, const Curve& atk) {
      card.explodeScale = Range(At(scale));
      card.explodeDamage = SideDamage(*this, atk);
    };
    // Fields that a kind does not set keep the defaults of CardCharge.
    switch (type) {
      case ElementalCardType::COMMON:
        flies(regularCardSpeedMul, regularCardPushForcePerLevel);
        card.maxNumHits = Count(regularCardNumPiercePerLevel) + 1;
        break;
      case ElementalCardType::ELECTRICITY:
        flies(electricCardSpeedMul, electricCardForcePerLevel);
        card.maxNumHits = Count(electricCardNumPiercePerLevel) + 1;
        card.radiusCheckStrike = Range(At(electricCardRadiusCheckStrikePerLevel));
        card.intervalStrike = Speed(At(electricCardIntervalCheckStrikePerLevel));
        card.damageStrike = SideDamage(*this, electricCardStrikeAtkPerLevel);
        break;
      case ElementalCardType::ICE:
        flies(iceCardSpeedMul, iceCardForcePerLevel);
        explodes(iceCardExplodeScalePerLevel, iceCardExplodeAtkPerLevel);
        card.durationFreeze = Duration(At(iceCardFreezeDurationPerLevel));
        break;
      case ElementalCardType::FIRE:
        flies(fireCardSpeedMul, fireCardForcePerLevel);
        explodes(fireCardExplodeScalePerLevel, fireCardExplodeAtkPerLevel);
        card.burnDamage = SideDamage(*this, fireCardBurnAtkPerLevel);
        // The scale is -1 without the mythical perk, so 3 s becomes -3, the negative value that
        // puts out a burn.
        card.durationBurn = Duration(At(fireCardBurnDurationPerLevel)) * BurningDurationScale();
        break;
    }
    return card;
  }

 private:
  struct Throw {
    ElementalCardType type;
    float angle;  // from the aim
  };

  void OnLevelChanged() override { shootCounter = 0; }

  Routine OnTriggerSkill() override {
    // Raised once per attack, not per wave, so all waves of an attack share the same kind of card,
    // or all throw rings.
    ++shootCounter;
    // At level 1 the fourth, eighth and twelfth attacks deal double damage.
    const bool isDoubled = Level() == 1 && IsEveryNth(shootCounter, 4);
    finalDamage = DamageWithPerk(*this, rarityPerk) * (isDoubled ? 2 : 1);
    // Picks at random which side the first swing comes from; later waves alternate.
    const int firstSide = Rules().Below(2);
    for (int wave = 0; wave < numWaves; ++wave) {
      // Has to be raised before the swing starts, as the callback leads to ThrowWave, which lowers
      // it. The loop below then holds back the next wave until the last card is out, however long
      // the delays between cards make that.
      isShooting = true;
      playerModelControl->TriggerSwordSlash((wave + firstSide) % 2 == 0, {},
                                            {this, &SkillControlWeaponElementalCard::OnShoot}, {},
                                            At(animSpeedPerLevel));
      co_await engine::Seconds(DelayBetweenWaves() - delayTriggerShoot);
      while (isShooting) co_await engine::NextTick();
    }
  }

  void OnShoot() { Run(ThrowWave(IsEveryNth(shootCounter, TwisterInterval()) ? Ring() : Fan())); }

  std::vector<Throw> Fan() const {
    // The level is the index itself, so the list needs an entry for it; at() throws when it is
    // missing. Neither inner list may be empty, because its size is the divisor below.
    const auto& [types, amounts] = cardSequenceConfigPerLevel.at(Level());
    // The counter is already raised here, so with three entries the first three attacks take
    // entries 1, 2 and 0. An amount below 1 still throws one card.
    const int cards = std::max(amounts[shootCounter % amounts.size()], 1);
    std::vector<Throw> fan;
    for (int i = 0; i < cards; ++i) {
      // Centres each card in an equal slot around 0. Three cards over 30 degrees go to -10, 0 and
      // 10; a single card goes straight along the aim.
      const float place = (static_cast<float>(i) + 0.5f) / static_cast<float>(cards) - 0.5f;
      fan.push_back({types[shootCounter % types.size()], place * At(shootSpreadAnglePerLevel)});
    }
    return fan;
  }

  std::vector<Throw> Ring() const {
    std::vector<ElementalCardType> types = cardSequenceConfigTwisterShootPerLevel.at(Level()).GetSequence();
    // Shuffles the copy that GetSequence built, so the configured order is untouched.
    if (isShuffleTwistCards) Rules().Shuffle(types);
    std::vector<Throw> ring;
    for (const ElementalCardType type : types) {
      // The ring's size before the push is this card's index. Eight cards without randomness go to
      // 22.5, 67.5 and so on, in steps of 45 degrees from the aim.
      const float slot =
          static_cast<float>(ring.size()) + 0.5f + twistCardFlyAngleRandomness * Rules().Range(-0.5f, 0.5f);
      ring.push_back({type, slot * 360 / static_cast<float>(types.size())});
    }
    return ring;
  }

  Vec2 Hand() const { return cardsModel->object->WorldPosition().XY(); }

  // Takes the cards by value because the routine can pause after the caller's temporary list is
  // gone.
  Routine ThrowWave(std::vector<Throw> cards) {
    // The aim is taken once for the wave, but the hand's position is read for each card, so
    // delayed cards leave from where the hand has moved to, in the old direction.
    const Vec2 aim = Aim(Hand(), battleAnalyzer->TargetEnemy());
    for (const Throw& card : cards) {
      // Comparing addresses spots the first card, which never waits; this works only while the
      // loop goes by reference.
      if (&card != &cards.front() && delayBetweenShootCard >= 0)
        co_await engine::Seconds(delayBetweenShootCard);
      ShootCard(card.type, Hand(), engine::Turned(aim, card.angle));
    }
    isShooting = false;
  }

  void ShootCard(ElementalCardType type, Vec2 start, Vec2 way) {
    // Indexed by the enum's value, so the order must match ElementalCardType. There ice comes
    // before fire, unlike in the fields above.
    const std::array prefabs{&prefabCardRegular, &prefabCardElectric, &prefabCardIce, &prefabCardFire};
    auto& card = Launch<WeaponObjectElementalCard>(*prefabs[static_cast<size_t>(type)], start, way);
    // Asks the launched card for its kind, so the charge fits the prefab's class even if a
    // different prefab was assigned.
    card.StartShoot(way, ChargeOf(card.CardType()));
    ParticleSystemExtension::PlayIfExisted(ByForm(vfxShoot, vfxShootEvolved).Get(), start, way);
    sfxShoot.PlaySound();
  }

  int shootCounter = 0;  // attacks since the level changed
  float finalDamage = 0;
  bool isShooting = false;
};
DESCRIBE(SkillControlWeaponElementalCard::WeaponRarityPerk, perkRareAtkIncreasePercentage,
         perkEpicCritIncreasePercentage, perkMythBurningDurationScale, perkUniqueAtkIncreasePercentage,
         perkLegendTwisterInterval);
// Names the settings only; the counter, the damage and the shooting flag are running state and
// stay out.
DESCRIBE(SkillControlWeaponElementalCard, rarityPerk, cardsModel, vfxShoot, vfxShootEvolved, sfxShoot,
         prefabCardRegular, prefabCardElectric, prefabCardFire, prefabCardIce, cardCritRatioPerLevel,
         cardSpeedPerLevel, cardSizePerLevel, cardAffectBulletFromLevel, regularCardPushForcePerLevel,
         regularCardNumPiercePerLevel, electricCardNumPiercePerLevel, electricCardForcePerLevel,
         electricCardRadiusCheckStrikePerLevel, electricCardIntervalCheckStrikePerLevel,
         electricCardStrikeAtkPerLevel, iceCardExplodeScalePerLevel, iceCardForcePerLevel,
         iceCardFreezeDurationPerLevel, iceCardExplodeAtkPerLevel, fireCardExplodeScalePerLevel,
         fireCardForcePerLevel, fireCardBurnDurationPerLevel, fireCardExplodeAtkPerLevel,
         fireCardBurnAtkPerLevel, regularCardSpeedMul, electricCardSpeedMul, iceCardSpeedMul,
         fireCardSpeedMul, shootSpreadAnglePerLevel, cardSequenceConfigPerLevel,
         cardSequenceConfigTwisterShootPerLevel, isShuffleTwistCards, twistCardFlyAngleRandomness,
         delayBetweenShootCard, animSpeedPerLevel, delayTriggerShoot);

}  // namespace game::skills
