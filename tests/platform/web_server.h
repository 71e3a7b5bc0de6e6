// A web server on this machine for tests of the client: it answers each request by a function, one thread a
// connection.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>
#include <vector>

class WebServer {
  public:
    // Gets the whole request and returns the whole answer; an empty one leaves the client waiting.
    using Answer = std::function<std::string(const std::string&)>;

    explicit WebServer(Answer answer) : answer_(std::move(answer)), socket_(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{
            .sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
        socklen_t size = sizeof address;
        bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
        listen(socket_, 16);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        acceptor_ = std::thread([this] { acceptAll(); });
    }
    WebServer(const WebServer&) = delete;
    ~WebServer() {
        shutdown(socket_, SHUT_RDWR);
        acceptor_.join();
        for (int connection : connections_) shutdown(connection, SHUT_RDWR);
        for (std::thread& thread : threads_) thread.join();
        for (int connection : connections_) close(connection);
        close(socket_);
    }

    std::string url;

  private:
    void acceptAll() {
        while (true) {
            const int connection = accept(socket_, nullptr, nullptr);
            if (connection < 0) return;
            connections_.push_back(connection);
            threads_.emplace_back([this, connection] { serve(connection); });
        }
    }

    void serve(int connection) const {
        std::string text;
        char chunk[4096];
        ssize_t count;
        while ((count = recv(connection, chunk, sizeof chunk, 0)) > 0) {
            text.append(chunk, size_t(count));
            if (!isWhole(text)) continue;
            const std::string answer = answer_(text);
            text.clear();
            if (answer.empty()) continue;
            send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
            shutdown(connection, SHUT_WR);
        }
    }

    static bool isWhole(const std::string& text) {
        const size_t head = text.find("\r\n\r\n");
        const size_t length = text.find("Content-Length: ");
        if (head == text.npos) return false;
        return length > head || text.size() >= head + 4 + std::stoul(text.substr(length + 16));
    }

    Answer answer_;
    int socket_;
    std::vector<int> connections_;
    std::vector<std::thread> threads_;
    std::thread acceptor_;
};
