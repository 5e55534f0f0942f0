// Addresses and keys: what differs from one installation to the next and must not stand in the repository.
// They come from settings.json, see settings.example.json.
#pragma once

#include <string>

namespace game {

struct Settings {
  std::string gate;                       // where players log in; empty: there is no server
  std::string clock;                      // any server that sends a Date header; empty: the gate
  std::string country;                    // geolocation URL: answers {"country": "DE"}
  std::string googlePeople, googleKey;    // URL for players' avatars, ".../v1/people/", and its API key
  std::string googleClientId;             // of the OAuth web client, for a phone's Google sign-in
  std::string facebookGraph;              // Facebook's avatar URL; the user's id is appended
  std::string adsKey, adsRVId, adsIntId;  // the ad service's key, its rewarded and its interstitial unit
  std::string adsBannerId;                // its banner unit; no banner is shown yet
  std::string deletionWord;               // the gate's command that deletes an account, for developers
  std::string developerIds;               // accounts that see the developer panels, with commas between
  std::string preferencesKey;             // 32 bytes as base64; empty: one is made for this installation
  std::string communityApp,
      communityLink;  // the community's page in the social network's app, and on the web
  std::string communityPackage = "com.facebook.katana";  // of that app
  std::string videoChannel;                              // the makers' page on a video site
  std::string twitterApp, twitterLink;                   // the game's account in that app, and on the web
  std::string supportMail, storePage;                    // support address; store page for updates
};

// Read when first asked for. May be written, by tests and tools.
Settings& TheSettings();

}  // namespace game
