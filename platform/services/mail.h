// Sends mails with one attachment from the account of the team: logs and test reports of quality assurance.
// The account is no part of the program: the environment names it in JEWELS_MAIL_SERVER (host:port),
// JEWELS_MAIL_ACCOUNT and JEWELS_MAIL_PASSWORD.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/services/service.h"
#include "platform/services/stand_in.h"

namespace platform {

struct Mail {
    std::string to;
    std::string subject;
    std::string text;
    std::string fileName;
    std::string file;  // the attachment's bytes
};

class MailClient : public Service<MailClient> {
  public:
    // Gets why the mail wasn't sent; an empty text when it was.
    using Callback = std::function<void(const std::string& error)>;

    virtual ~MailClient() = default;
    // Goes on in the background; `done` is called once on the main thread.
    virtual void send(Mail mail, Callback done) = 0;

    static std::unique_ptr<MailClient> makeDefault();
};

// Takes the place of the server in scripted runs and tests, as the stand-in "mail".
class MailStandIn : public MailClient {
  public:
    void send(Mail mail, Callback done) override;

    StandInControl control{"mail"};
    std::vector<Mail> sent;
};

}  // namespace platform
