/*
 * Decides which face the player has, which ones can be chosen, and how other players' faces are
 * found. The built-in avatars come from the config; a login starts fetching the player's own
 * social picture, which avatarConfs puts in front of them. The chosen id and the notice of a new
 * avatar are numbers in the account's data, and avatarChanged tells screens when to ask for the
 * current picture again.
 */
#include "game/state/social/avatars.h"

#include "engine/asset/config.h"
#include "engine/platform/sign_in.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/app/hub.h"
#include "game/app/menu_hub.h"
#include "game/core/time/network_clock.h"
#include "game/data/account/data_manager.h"
#include "game/data/keys.h"
#include "game/net/session/replies.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/social/avatar_caching.h"
#include "game/state/social/public_profile.h"

namespace game::social {

struct AvataDataSO {
  std::vector<AvatarConf> avatarConfs;
};
DESCRIBE(AvatarDefedency, avatarType, avatarLevel);
DESCRIBE(AvatarConf, avatarDefedency, sprAva, idAva);
DESCRIBE(AvataDataSO, avatarConfs);

// Types other than Boss ask for the ship with index avatarLevel. A default AvatarDefedency, as the
// social picture has, therefore depends on ship 0.
bool AvatarDefedency::isAvaAvail() const {
  if (avatarType == AvatarType::Boss) return progress::LevelDataRuntime::GetLevelPassNormal() >= avatarLevel;
  return ShipDataManager::GetShipUnlock(ShipIndex(avatarLevel));
}

// True only while the avatar's level is exactly the highest one passed. An avatar for level 10
// matches after level 10 but no longer after 11, though isAvaAvail stays true.
bool AvatarDefedency::isAvaUnlocFirstTimePassCampaign() const {
  return avatarType == AvatarType::Boss && avatarLevel == progress::LevelDataRuntime::GetLevelPassNormal();
}

bool AvatarDefedency::isAvaUnlockFirstTimeWithShip(ShipIndex ship) const {
  return avatarType == AvatarType::Ship && avatarLevel == ship.value && isAvaAvail();
}

namespace {

engine::Scoped<engine::PictureRef> ownSocialPicture(engine::Scope::Account);
engine::Scoped<engine::Event<>> avatarChanged(engine::Scope::App);

const std::vector<AvatarConf>& BuiltInAvatars() {
  return engine::Config<AvataDataSO>("VelmRes/SO/AvatarSO").avatarConfs;
}

std::optional<AvatarConf> FindAvatar(const std::vector<AvatarConf>& avatars, int id) {
  const auto found = std::ranges::find(avatars, id, &AvatarConf::idAva);
  return found == avatars.end() ? std::nullopt : std::optional(*found);
}

// 0 for an account whose service has no pictures.
int OwnSocialAvatar() {
  const int id = AccountInfomation::GetAvatarIndex();
  return id == kFacebookAvatar || id == kGoogleAvatar ? id : 0;
}

int ChosenAvatar() { return DataManager::GetDataInt(Const::keyprofileavatarid); }
int AvatarOnServer() { return engine::ParseInt(VelmOther::GetAsset("a")).value_or(0); }

// Does nothing if the account has no picture service or the picture is already here. Otherwise it
// waits for the sign-in, and ends quietly if that gives no signed-in player.
engine::Routine FetchOwnPicture() {
  const int avatar = OwnSocialAvatar();
  if (avatar == 0 || *ownSocialPicture) co_return;
  // OwnSocialAvatar lets through just two ids besides 0, so what is not Facebook is Google here.
  const char* service = avatar == kFacebookAvatar ? "Facebook" : "Google";
  const engine::Answer<engine::SignedIn> player = engine::SignIn::Get().Check(service);
  if (!co_await player || !player->in) co_return;
  const auto keep = [](engine::PictureRef picture) {
    *ownSocialPicture = picture;
    // Raised after the picture is stored, so that listeners who ask for the current avatar get the
    // new one.
    avatarChanged->Raise();
  };
  KtAvatarCaching::Get(player->id, avatar, {&AccountData::Now(), keep});  // the service has ids of its own
}

// `unlocks` may be a member function of AvatarDefedency or a lambda that takes one; any_of can
// call both.
template <class Unlocks>
void SetUnlockNoticeIfAny(const Unlocks& unlocks) {
  if (std::ranges::any_of(BuiltInAvatars(), unlocks, &AvatarConf::avatarDefedency))
    DataManager::SendSetDataAsync(Const::keyNotiForUnlockNewAvatar, 1);
}

const AfterLogin catchUpAvatar(LoginRead::Others, [] {
  engine::Routines::Get().Start(FetchOwnPicture(), &AccountData::Now(), engine::Lasts::Program);
  BuiltInAvatars();  // read here, so that no screen has to
  engine::LogInfo("==Init AvatarManager Done== " + TimeFromToGoogle::Instance()->Now().Text());
  // Sends the profile again if the server does not have the choice, as after choosing offline.
  // With 12 chosen and 10 on the server it is sent; with 0, nothing was chosen and nothing is
  // sent.
  if (ChosenAvatar() != 0 && ChosenAvatar() != AvatarOnServer()) CreatePushProfilerLevel();
});

}  // namespace

// Notes when a campaign level unlocks an avatar.
class AvatarUnlockNotice : public engine::Component {
 public:
  void Created() override {
    progress::LevelDataRuntime::eventPassLevelFirstTime().Add(this, &AvatarUnlockNotice::Check);
  }

 private:
  void Check() { SetUnlockNoticeIfAny(&AvatarDefedency::isAvaUnlocFirstTimePassCampaign); }
};
DESCRIBE(AvatarUnlockNotice);

namespace AvatarManager {

std::vector<AvatarConf> avatarConfs() {
  // A copy, because the social picture is inserted into it and the config's list must stay as it
  // is.
  std::vector<AvatarConf> all = BuiltInAvatars();
  const engine::PictureRef& own = *ownSocialPicture;
  if (const int id = OwnSocialAvatar())
    all.insert(all.begin(), {{}, own ? own : GetAvatarDefault(kDefaultAvatar), id});
  return all;
}

// The first id that is not 0 wins: the player's choice, then what the server has, then the social
// account. With none of them it is kDefaultAvatar.
int avaID() {
  for (const int id : {ChosenAvatar(), AvatarOnServer(), OwnSocialAvatar()}) {
    if (id != 0) return id;
  }
  return kDefaultAvatar;
}

bool Choose(int id) {
  // Searches the list with the social picture, so the id of a service the player is not using
  // counts as unknown.
  const std::optional<AvatarConf> avatar = FindAvatar(avatarConfs(), id);
  if (!avatar || !avatar->avatarDefedency.isAvaAvail()) return false;
  DataManager::SendSetDataAsync(Const::keyprofileavatarid, id);
  CreatePushProfilerLevel();
  // Last, once the choice has been handed to DataManager.
  changed().Raise();
  return true;
}

engine::Event<>& changed() { return *avatarChanged; }

engine::PictureRef GetAvatarCurrent() {
  const std::optional<AvatarConf> own = FindAvatar(avatarConfs(), avaID());
  return own ? own->sprAva : GetAvatarDefault(kDefaultAvatar);
}

// The config must contain kDefaultAvatar: if that is missing too, value() throws.
engine::PictureRef GetAvatarDefault(int id) {
  const std::optional<AvatarConf> avatar = FindAvatar(BuiltInAvatars(), id);
  return (avatar ? avatar : FindAvatar(BuiltInAvatars(), kDefaultAvatar)).value().sprAva;
}

void GetAvatarOther(const std::string& userId, int id, engine::Callback<engine::PictureRef> then) {
  // Needs the social ids to form one unbroken range from kFacebookAvatar to kAppleAvatar. Ids
  // outside it are answered from the config.
  if (id < kFacebookAvatar || id > kAppleAvatar) return then(GetAvatarDefault(id));
  // KtAvatarCaching reports a failure as an empty picture, which becomes the default face here.
  // Apple ids take this way each time, as no picture is fetched for them.
  const auto show = [then](engine::PictureRef face) { then(face ? face : GetAvatarDefault(kDefaultAvatar)); };
  KtAvatarCaching::Get(userId, id, {then.Owner(), show});
}

void NoteNewShip(ShipIndex ship) {
  SetUnlockNoticeIfAny([ship](const AvatarDefedency& one) { return one.isAvaUnlockFirstTimeWithShip(ship); });
}

bool HasUnlockNotice() { return DataManager::GetDataInt(Const::keyNotiForUnlockNewAvatar) != 0; }

void ClearUnlockNotice() {
  // Writes only if the notice is set, so that screens can call this on each visit without storing
  // anything.
  if (HasUnlockNotice()) DataManager::SendSetDataAsync(Const::keyNotiForUnlockNewAvatar, 0);
}

}  // namespace AvatarManager
}  // namespace game::social
