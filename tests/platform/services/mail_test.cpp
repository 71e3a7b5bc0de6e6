/*
 * Checks that the mail client gives up before it tells its password or its letter to a server
 * without encryption. A small server on its own thread greets one client, answers whatever arrives
 * with the same list of abilities and gathers the client's words. The test sends a letter, pumps
 * the main thread queue until the error callback has run, and then reads what the server was told.
 */
#include "platform/services/mail.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <optional>
#include <thread>

#include "platform/base/main_thread_queue.h"

using namespace platform;

namespace {

// A mail server that wants a password and offers no encryption. It serves one client and keeps what it was
// told.
class PlainMailServer {
  public:
    PlainMailServer() : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
        // Port 0 let the system choose a free port, so the number for the name is known only after
        // bind.
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        listen(socket_, 1);
        name = "127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        thread_ = std::thread([this] { serve(); });
    }
    ~PlainMailServer() { close(socket_); }

    // Once the client has gone.
    const std::string& told() {
        // The join makes told_ complete and fit to read. It is the only join, so call this exactly
        // once before the server goes.
        thread_.join();
        return told_;
    }
    std::string name;

  private:
    void serve() {
        const int client = accept(socket_, nullptr, nullptr);
        std::string answer = "220 mail\r\n";
        char chunk[4096];
        ssize_t count;
        do {
            send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
            count = recv(client, chunk, sizeof chunk, 0);
            if (count > 0) told_.append(chunk, size_t(count));
            // Offers AUTH but no STARTTLS, so a careful client has to stop after its EHLO.
            answer = "250-mail\r\n250 AUTH PLAIN LOGIN\r\n";
        } while (count > 0);
        close(client);
    }

    int socket_;
    std::string told_;
    std::thread thread_;
};

}  // namespace

TEST(Mail, SaysNothingOverAnOpenLine) {
    PlainMailServer server;
    setenv("JEWELS_MAIL_SERVER", server.name.c_str(), 1);
    setenv("JEWELS_MAIL_ACCOUNT", "team@example.com", 1);
    setenv("JEWELS_MAIL_PASSWORD", "open sesame", 1);
    const auto client = MailClient::makeDefault();
    std::optional<std::string> error;
    client->send({"log@example.com", "日志", "text", "log.txt", "line"},
                 [&](const std::string& e) { error = e; });
    // The error arrives through the queue; 5000 sleeps of 1 ms give it at least five seconds.
    for (int i = 0; i < 5000 && !error; ++i) {
        MainThreadQueue::shared().pump();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_THAT(error, testing::Optional(testing::Not(testing::IsEmpty())));
    EXPECT_THAT(server.told(),
                testing::AllOf(testing::StartsWith("EHLO"), testing::Not(testing::HasSubstr("AUTH")),
                               testing::Not(testing::HasSubstr("MAIL"))));
}
