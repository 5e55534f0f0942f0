#include "game/state/social/avatar_caching.h"

#include "engine/value/text.h"
#include "game/data/settings.h"
#include "game/net/web_pictures.h"
#include "game/state/rewards/runtime_data.h"
#include "game/state/social/avatars.h"

namespace game::social {

void KtAvatarCaching::Get(const std::string& userId, int avatarIndex,
                          engine::Callback<engine::PictureRef> then) {
  const KtGetRequestHttp::Then fetched(then.Owner(), [then](const engine::Picture* picture) {
    engine::PictureRef face;
    if (picture) face.Set(*picture);
    then(face);
  });
  const std::string& graph = TheSettings().facebookGraph;
  switch (avatarIndex) {
    case kFacebookAvatar:
      if (graph.empty()) return then({});
      return KtGetRequestHttp::GetTexture(
          graph + engine::UrlEscape(userId) + "/picture?width=128&height=128&type=square&redirect=true",
          fetched);
    case kGoogleAvatar:
      return KtGetRequestHttp::GetGoogleTexture(userId, fetched);
    case kAppleAvatar:
      return then({});
    default:
      return then(rewards::KtRuntimeManager::GetAvatarSprite(avatarIndex));
  }
}

}  // namespace game::social
