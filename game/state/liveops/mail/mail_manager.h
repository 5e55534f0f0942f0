// The account's mailbox, as the server last listed it. Reads and claims count at once and are reported
// without waiting. A mail is known by its id; one that is not listed is ignored.
#pragma once

#include "game/state/rewards/reward_bonus.h"
#include "protocol/messages/mail.h"

namespace game::liveops::MailManager {

using protocol::MailData;

void Setup(const protocol::MailRespond1& told);
const std::vector<MailData>& Mails();  // in the server's order
inline int MailCounter() { return static_cast<int>(Mails().size()); }
const MailData* Find(const std::string& id);
bool AllMailRead();

inline bool HasUnclaimedGifts(const MailData& mail) { return !mail.ic && !mail.g.empty(); }
// "Stone-3" becomes "Stone3", "RareChest" "KeyRare": the name of a RewardItem, if the gift is known.
std::string ConvertGiftNameToEnum(const std::string& name);
rewards::Rewards GiftsOf(const MailData& mail);  // without those that are unknown
// False if a newer version of the game must claim them.
bool AreGiftsKnown(const MailData& mail);

void ReadMail(const std::string& id);
// Counts them as read here, without a report: a claim or a deletion tells the server enough.
void ReadAllMail(const std::vector<std::string>& ids);
void ClaimCommon(const std::string& id);  // only records it; the claim flow grants
// Grants all gifts, and marks the mails as read; those with unknown gifts stay as they are. False, and
// nothing happens, if the server can't hear.
bool ClaimAll(std::vector<std::string> ids);
// Has the server delete them, but for those with unclaimed gifts, which it returns.
std::vector<std::string> DeleteAll(const std::vector<std::string>& ids);
void OpenLink(const MailData& mail);  // only a web address

}  // namespace game::liveops::MailManager
