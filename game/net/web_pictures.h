// Pictures from other people's servers: players' faces.
//
//   KtGetRequestHttp::GetTexture(url, {this, &FriendRow::ShowFace});      void ShowFace(const Picture*)
//
// None where there is none, which is tried again the next time. One that came stays until the program ends.
#pragma once

#include "engine/draw/picture.h"
#include "engine/event/callback.h"

namespace game::KtGetRequestHttp {

using Then = engine::Callback<const engine::Picture*>;

void GetTexture(const std::string& url, Then then);
// The face that a Google account shows.
void GetGoogleTexture(const std::string& userID, Then then);

}  // namespace game::KtGetRequestHttp
