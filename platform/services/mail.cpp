/*
 * Sends mails with one attached file over SMTP, each on a thread of its own, so that the caller
 * doesn't wait. SmtpClient::send() starts the thread, deliver() does the whole transfer there, and
 * the outcome goes to the callback through the main thread's queue, as an empty text for success
 * or else the reason. The threads share only the flag `stopping_`, with which the destructor
 * breaks off running transfers before it joins them. MailStandIn keeps the mails in a list
 * instead.
 */
#include "platform/services/mail.h"

#include <curl/curl.h>

#include <atomic>
#include <cstdlib>
#include <memory>
#include <thread>

#include "platform/base/log.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/connections.h"
#include "platform/storage/encoding.h"

namespace platform {

namespace {

constexpr long longestTime = 60;  // seconds

// A variable that isn't set gives an empty string, which deliver() treats like one set to nothing.
std::string fromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

// Addresses and names come from settings: a line end in one would begin a header of its own.
std::string oneLine(std::string text) {
    std::erase_if(text, [](unsigned char c) { return c < ' '; });
    return text;
}

struct Cleanup {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    void operator()(curl_mime* mime) const { curl_mime_free(mime); }
};

// Blocks until the mail is out, has failed or `stopping` is set. The settings are read anew for
// each mail, and without server, account or recipient it returns before any connection is made.
std::string deliver(const Mail& mail, const std::atomic<bool>& stopping) {
    const std::string server = fromEnvironment("JEWELS_MAIL_SERVER");
    const std::string account = oneLine(fromEnvironment("JEWELS_MAIL_ACCOUNT"));
    const std::string password = fromEnvironment("JEWELS_MAIL_PASSWORD");
    if (server.empty() || account.empty()) return "JEWELS_MAIL_SERVER and JEWELS_MAIL_ACCOUNT aren't set";
    const std::string to = oneLine(mail.to);
    if (to.empty()) return "there is no address to send it to";

    const std::unique_ptr<CURL, Cleanup> handle(curl_easy_init());
    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(handle.get(), option, value); };
    char reason[CURL_ERROR_SIZE] = {};
    set(CURLOPT_ERRORBUFFER, reason);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_TIMEOUT, longestTime);
    set(CURLOPT_URL, ("smtp://" + server).c_str());
    set(CURLOPT_PROTOCOLS_STR, "smtp");
    // Without an encrypted line to the right server nothing is said, the password least of all.
    set(CURLOPT_USE_SSL, long(CURLUSESSL_ALL));
    set(CURLOPT_SSL_VERIFYPEER, 1L);
    set(CURLOPT_SSL_VERIFYHOST, 2L);
    set(CURLOPT_USERNAME, account.c_str());
    set(CURLOPT_PASSWORD, password.c_str());
    set(CURLOPT_MAIL_FROM, account.c_str());
    // The library keeps the pointer and doesn't copy the list, so this must live until the
    // transfer is over, as must `headers` and `parts`.
    const std::unique_ptr<curl_slist, Cleanup> recipients(curl_slist_append(nullptr, to.c_str()));
    set(CURLOPT_MAIL_RCPT, recipients.get());

    curl_slist* lines = nullptr;
    // Base64 keeps line ends and letters beyond ASCII out of the header: the subject "Hi" is sent
    // as "=?UTF-8?B?SGk=?=". The list copies each line, so the temporary strings may go after the
    // loop.
    for (const std::string& line :
         {"From: " + account, "To: " + to, "Subject: =?UTF-8?B?" + base64Encode(mail.subject) + "?="})
        lines = curl_slist_append(lines, line.c_str());
    const std::unique_ptr<curl_slist, Cleanup> headers(lines);
    set(CURLOPT_HTTPHEADER, headers.get());

    const std::unique_ptr<curl_mime, Cleanup> parts(curl_mime_init(handle.get()));
    curl_mimepart* text = curl_mime_addpart(parts.get());
    curl_mime_data(text, mail.text.data(), mail.text.size());
    curl_mime_type(text, "text/plain; charset=utf-8");
    curl_mimepart* file = curl_mime_addpart(parts.get());
    // The size is passed along, so zero bytes in the file don't cut it short; the base64 encoder
    // set below turns it into plain text lines for the way.
    curl_mime_data(file, mail.file.data(), mail.file.size());
    curl_mime_filename(file, mail.fileName.c_str());
    curl_mime_encoder(file, "base64");
    set(CURLOPT_MIMEPOST, parts.get());

    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFODATA, &stopping);
    set(
        CURLOPT_XFERINFOFUNCTION, +[](void* stopping, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
            // Anything but 0 makes the library abort the transfer. It calls this regularly, even
            // while nothing moves, so the destructor needn't wait for the full time limit.
            return int(*static_cast<const std::atomic<bool>*>(stopping));
        });

    const CURLcode result = curl_easy_perform(handle.get());
    if (result == CURLE_OK) return {};
    return reason[0] ? reason : curl_easy_strerror(result);
}

class SmtpClient : public MailClient {
  public:
    SmtpClient() { prepareConnections(); }
    ~SmtpClient() override {
        // Set before the joins, or each of them could last as long as its transfer. The threads
        // use this member, so they must all have ended before it goes.
        stopping_ = true;
        for (std::thread& worker : workers_) worker.join();
    }

    void send(Mail mail, Callback done) override {
        // A finished thread stays in the list until the destructor joins it.
        workers_.emplace_back([this, mail = std::move(mail), done = std::move(done)] {
            const std::string error = deliver(mail, stopping_);
            // The queued call has its own copies of callback and text and doesn't use the client,
            // which may be gone when it runs.
            MainThreadQueue::shared().post([done, error] { done(error); });
        });
    }

  private:
    std::vector<std::thread> workers_;  // one for each mail; there are few
    std::atomic<bool> stopping_ = false;
};

}  // namespace

std::unique_ptr<MailClient> MailClient::makeDefault() { return std::make_unique<SmtpClient>(); }

void MailStandIn::send(Mail mail, Callback done) {
    // Here the callback is never called. Of the other answers only `ok` keeps the mail; all the
    // rest report "no connection".
    if (control.answer == StandInAnswer::hang) return;
    const bool ok = control.answer == StandInAnswer::ok;
    if (ok) sent.push_back(std::move(mail));
    MainThreadQueue::shared().post([done = std::move(done), ok] { done(ok ? "" : "no connection"); });
}

}  // namespace platform
