// Downloads pictures from third-party servers: players' avatars.
//
//   KtGetRequestHttp::GetTexture(url, {this, &FriendRow::ShowFace});      void ShowFace(const Picture*)
//
// On failure the callback gets null, and the next call retries. A downloaded picture is cached until the
// program ends.
#pragma once

#include "engine/draw/picture.h"
#include "engine/event/callback.h"

namespace game::KtGetRequestHttp {

using Then = engine::Callback<const engine::Picture*>;

void GetTexture(const std::string& url, Then then);
// The avatar of a Google account.
void GetGoogleTexture(const std::string& userID, Then then);

}  // namespace game::KtGetRequestHttp
