/*
 * Answers a request for a face from the kept pictures, from Facebook or Google, or from the
 * built-in sprites. Only pictures that a service delivered enter the dictionary.
 */
#include "game/state/social/avatar_caching.h"

#include <map>

#include "engine/object/scoped.h"
#include "game/net/login/social_sign_in.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/social/avatars.h"

namespace game::social {
namespace {

// By user and service, so that a player who changes the avatar is seen with the new one.
engine::Scoped<std::map<std::pair<std::string, int>, engine::PictureRef>> avatarDict(engine::Scope::App);

}  // namespace

void KtAvatarCaching::Get(const std::string& userId, int avatarIndex,
                          engine::Callback<engine::PictureRef> then) {
  const std::pair key(userId, avatarIndex);
  // A known picture is handed over before Get returns, so callers must be ready for `then` to run
  // during the call.
  if (const auto known = avatarDict->find(key); known != avatarDict->end()) return then(known->second);
  // Without a picture nothing is stored and `then` gets an empty one, so the next request asks the
  // service again.
  const KtGetRequestHttp::Then fetched(then.Owner(), [key, then](const engine::Picture* picture) {
    engine::PictureRef face;
    if (picture) {
      face.Set(*picture);
      // If two requests for one key overlap, emplace keeps the first picture; each caller still
      // gets the one it fetched.
      avatarDict->emplace(key, face);
    }
    then(face);
  });
  switch (avatarIndex) {
    case kFacebookAvatar:
      return KtFacebookExtension::GetAvatarByID(userId, fetched);
    case kGoogleAvatar:
      return KtGoogleExtension::GetAvatarByID(userId, fetched);
    case kAppleAvatar:
      return then({});
    default:
      return then(rewards::KtRuntimeManager::GetAvatarSprite(avatarIndex));
  }
}

}  // namespace game::social
