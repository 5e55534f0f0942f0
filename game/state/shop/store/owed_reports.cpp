/*
 * Keeps reports to the server in two lists among the account's assets and sends them when the
 * socket is ready. ProductDelivered and IncreaseTalentCore both append through OweReport, which
 * tries to send at once; the end of a login tries again with whatever still waits.
 */
#include "game/state/shop/store/owed_reports.h"

#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/login/login.h"
#include "game/net/session/ask.h"
#include "game/net/session/web_socket_manager.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/talents.h"

namespace game::shop {
namespace {

// Lists among the account's assets.
constexpr char kOwedProducts[] = "unreportedPurchases", kOwedCores[] = "unreportedTalentCores";

void SendOwedList(const char* key, void (*send)(const Json&)) {
  AccountData& account = AccountData::Now();
  const Json* owed = account.assets.Find(key);
  // Without a connection the list stays untouched, so callers need not ask whether there is one.
  if (!owed || !WebSocketManager::Get().ConnectReady()) return;
  for (const Json& entry : owed->Items()) send(entry);
  // Removed after the loop, not during it, because `owed` points into these assets.
  account.assets.Remove(key);
  account.Changed();
}

void SendOwedReports() {
  SendOwedList(kOwedProducts, [](const Json& sku) { Report(protocol::RequestPushBuyIAP{sku.Text()}); });
  SendOwedList(kOwedCores, [](const Json& cores) { Report(protocol::BuyTalentCore{cores.Int()}); });
}

void OweReport(const char* key, const Json& entry) {
  Json& owed = AccountData::Now().assets[key];
  // The first report under a key finds no list there yet.
  if (!owed.IsList()) owed = Json::List();
  owed.Add(entry);
  // The entry is in the account's data before sending is tried, so being offline does not lose it.
  AccountData::Now().Changed();
  SendOwedReports();
}

const RewardHandler talentCoreRoute(RewardItem::TalentCore,
                                    [](int cores) { OwedReports::Instance()->IncreaseTalentCore(cores); });

}  // namespace

void OwedReports::Created() {
  TSingleton::Created();
  Login::Get().ended.Add(this, [](bool) { SendOwedReports(); });
}

void OwedReports::ProductDelivered(const std::string& product) { OweReport(kOwedProducts, product); }
void OwedReports::IncreaseTalentCore(int plusValue) { OweReport(kOwedCores, plusValue); }

DESCRIBE(OwedReports);

}  // namespace game::shop
