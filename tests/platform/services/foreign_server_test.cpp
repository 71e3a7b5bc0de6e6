// A server whose certificate nobody has signed gets nothing from the client.
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <openssl/ssl.h>
#include <openssl/x509.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "platform/base/log.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/http.h"

using namespace platform;

namespace {

// Takes one connection and counts what arrives after the greeting.
class ForeignServer {
  public:
    ForeignServer() : socket_(socket(AF_INET, SOCK_STREAM, 0)), context_(SSL_CTX_new(TLS_server_method())) {
        EVP_PKEY* key = EVP_EC_gen("P-256");
        X509* certificate = X509_new();
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_sign(certificate, key, EVP_sha256());
        SSL_CTX_use_certificate(context_, certificate);
        SSL_CTX_use_PrivateKey(context_, key);
        X509_free(certificate);
        EVP_PKEY_free(key);

        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        listen(socket_, 1);
        url = concat("https://localhost:", ntohs(address.sin_port));
        thread_ = std::thread([this] { serve(); });
    }
    ~ForeignServer() {
        shutdown(socket_, SHUT_RDWR);
        thread_.join();
        close(socket_);
        SSL_CTX_free(context_);
    }

    std::string url;
    std::atomic<int> connections = 0, received = 0;

  private:
    void serve() {
        const int connection = accept(socket_, nullptr, nullptr);
        if (connection < 0) return;
        ++connections;
        SSL* ssl = SSL_new(context_);
        SSL_set_fd(ssl, connection);
        char data[100];
        if (SSL_accept(ssl) == 1) received += std::max(SSL_read(ssl, data, sizeof data), 0);
        SSL_free(ssl);
        close(connection);
    }

    int socket_;
    SSL_CTX* context_;
    std::thread thread_;
};

}  // namespace

TEST(Http, RefusesForeignCertificates) {
    ForeignServer server;
    const std::unique_ptr<HttpClient> client = HttpClient::makeDefault();
    std::string error;
    client->send(HttpRequest::json(server.url, "{\"secret\":1}"),
                 [&](const HttpResponse& response) { error = response.error; });
    for (int i = 0; i < 500 && error.empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        MainThreadQueue::shared().pump();
    }
    EXPECT_NE(error, "");
    EXPECT_EQ(server.connections, 1);
    EXPECT_EQ(server.received, 0);
}
