// Every way to sign in, and the download of the later worlds as it works and as it fails.
#include "engine/ui/image.h"
#include "game/data/account/account_data.h"
#include "game/net/login/login.h"
#include "game/net/login/social_sign_in.h"
#include "game/ui/kit/downloads/download_manager.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

// The buttons start a login or a download and return at once. Update reads the state of Login and
// of the account on each frame and writes it into the page, so no way to sign in has to report
// back here. Start opens Login for this page before a button can use it. Play Games takes several
// steps and so runs as a routine, while the two downloads share Fetch and differ in one number.
class SignInPage : public engine::Component {
 public:
  void Start() override { Login::Get().Open(*this, true); }
  void Guest() { Login::Get().AsGuest(); }
  void Facebook() { Login::Get().WithFacebook(); }
  void Google() { Login::Get().WithGoogle(); }
  void PlayGames() { Run(SignInToPlayGames()); }
  void Maker() { CanvasPopup::instance()->Show("ShowKovoAccount"); }
  void LogOut() { Login::Get().CreateForceLogout(); }
  void Download() { Fetch(0); }
  void FailDownload() { Fetch(1); }

  void Update() override {
    const Login& login = Login::Get();
    const kit::View view(object);
    // Busy is asked first, so a login under way shows its step even if the player already counts
    // as online.
    view.SetText("State", login.Busy()       ? "Logging in: " + engine::NameOf(login.StepCurrent())
                          : login.IsOnline() ? "Online: " + AccountInfomation::GetConnectStr()
                                             : "Offline");
    view.SetText("Who", AccountInfomation::HaveLoginData()
                            ? "Account " + AccountData::Now().id + " " + AccountInfomation::Username()
                            : "Nobody has logged in");
    const engine::PictureRef& face = AccountInfomation::Avatar();
    // Without an avatar the face falls back to the friends icon.
    view.Get<engine::Image>("Face").picture = face ? face : PictureOf("icons/friends");
  }

 private:
  static engine::PictureRef PictureOf(const char* name) {
    engine::PictureRef picture;
    picture.Set(engine::Name(name));
    return picture;
  }

  // A phone does this by itself; from then on a guest is the Play Games player.
  static engine::Routine SignInToPlayGames() {
    const engine::Answer<engine::SignedIn> answer = engine::SignIn::Get().Ask("GPS");
    co_await answer;
    GooglePlayServices::Check();
    // The guest login below has to wait for this: a guest becomes the Play Games player only once
    // the check is done.
    co_await engine::Until(&GooglePlayServices::IsAuthAndVerifyDone);
    Login::Get().AsGuest();
    // The account is left only when the login has finished, so it isn't taken away halfway
    // through.
    co_await engine::Until([] { return !Login::Get().Busy(); });
    engine::SignIn::Get().Leave("GPS");  // so that the other ways can be tried
  }

  // The number of failures goes to Chapter3 alone; Chapter2 is set up alike for both buttons.
  static void Fetch(int failures) {
    engine::Downloads& downloads = engine::Downloads::Made();
    // What an earlier press left is dropped first, so each press begins with the downloads set
    // below.
    downloads.Forget();
    // Shifting by 20 multiplies by 1048576, so this is 30 MB, or 31457280 bytes, in 2 seconds.
    downloads.Set("Chapter2", {.bytes = 30 << 20, .seconds = 2});
    downloads.Set("Chapter3", {.bytes = 10 << 20, .seconds = 1, .fails = failures});
    kit::DownloadAssetDependencyManager::Instance()->LoadPvPAssetGame();
  }
};
DESCRIBE(SignInPage, Guest, Facebook, Google, PlayGames, Maker, LogOut, Download, FailDownload);

}  // namespace game
