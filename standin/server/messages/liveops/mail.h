// The players' mailboxes, for features that send a mail.
//
//   SendMail(c, {.t = "Arena\nSeason rewards", .m = "Well flown!", .g = {{"Gem", 50}}});
#pragma once

#include "protocol/messages/mail.h"
#include "standin/server/context.h"

namespace standin {

struct Mailbox {
  std::vector<protocol::MailData> mails;  // oldest first
  int sent = 0;
  KEPT("mailbox", mails, sent);
};

void SendMail(Context& c, protocol::MailData mail);  // to whoever asks; gives it its id and time

}  // namespace standin
