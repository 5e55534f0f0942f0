/*
 * Downloads a picture, decodes it and keeps it in the engine's picture store under its own
 * address, where later requests look first. A Google avatar takes two requests: the address found
 * in the first reply goes through the ordinary download. Failures on either path reach the caller
 * as null.
 */
#include "game/net/web_pictures.h"

#include "engine/net/http.h"
#include "engine/value/log.h"
#include "engine/value/text.h"
#include "game/data/settings.h"

namespace game::KtGetRequestHttp {
namespace {

constexpr float kTimeLimit = 15;                 // seconds
constexpr int64_t kSizeLimit = 4 * 1024 * 1024;  // bytes

// A failed request and a body that is no picture both give null and store nothing; the log tells
// them apart.
const engine::Picture* Add(const std::string& url, const engine::HttpReply& reply) {
  std::unique_ptr<engine::Texture> texture = reply.Ok() ? engine::Texture::FromBytes(reply.body) : nullptr;
  if (texture) return &engine::Pictures::Add(engine::Name(url), std::move(texture));
  engine::LogError("no picture came: " + (reply.Ok() ? "it is none" : reply.error));
  return nullptr;
}

// Takes the first photo; an empty list throws, and the catch makes of it the same empty string
// that a failed request gives.
std::string AddressIn(const engine::HttpReply& reply) {
  try {
    if (reply.Ok()) return engine::Json::Parse(reply.body).At("photos").Items().at(0).At("url").Text();
  } catch (const std::exception&) {  // an account without a face
  }
  return {};
}

}  // namespace

void GetTexture(const std::string& url, Then then) {
  // A stored picture reaches the callback before this function returns, so callers must be ready
  // for it during the call.
  if (engine::Pictures::Has(engine::Name(url))) return then(&engine::Pictures::Find(engine::Name(url)));
  engine::Send({.url = url, .timeLimit = kTimeLimit, .sizeLimit = kSizeLimit},
               {then.Owner(), [url, then](const engine::HttpReply& reply) { then(Add(url, reply)); }});
}

void GetGoogleTexture(const std::string& userID, Then then) {
  const Settings& settings = TheSettings();
  if (settings.googlePeople.empty()) return then(nullptr);
  engine::Send({.url = settings.googlePeople + engine::UrlEscape(userID) +
                       "?personFields=photos&key=" + engine::UrlEscape(settings.googleKey),
                .timeLimit = kTimeLimit},
               {then.Owner(), [then](const engine::HttpReply& reply) {
                  const std::string address = AddressIn(reply);
                  if (!address.empty()) return GetTexture(address, then);
                  engine::LogError("error when get avatar google");
                  then(nullptr);
                }});
}

}  // namespace game::KtGetRequestHttp
