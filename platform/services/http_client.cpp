// The real client: one worker thread drives all transfers side by side, so that a slow server holds up no
// other.
#include <curl/curl.h>

#include <atomic>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "platform/base/log.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/connections.h"
#include "platform/services/http.h"

namespace platform {

namespace {

constexpr long mostRedirects = 5;
constexpr size_t largestAnswer = 8 << 20;  // bytes

struct CurlDeleter {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};

// One request on its way. The library keeps pointers to its members.
struct Transfer {
    // The handle gets pointers to the body, the headers, `reason` and `response.body`, not copies,
    // so a Transfer must stay where it was made; the client therefore holds each in a unique_ptr.
    // The timeout is passed in milliseconds: 2.5 seconds become 2500, and 0 means no limit to the
    // library too.
    Transfer(HttpRequest wanted, HttpClient::Callback callback)
        : request(std::move(wanted)), done(std::move(callback)), handle(curl_easy_init()) {
        // Appending to a list returns its old head. Without release(), reset() would be given the
        // pointer it already holds and free the list in use.
        for (const auto& [name, value] : request.headers)
            headers.reset(curl_slist_append(headers.release(), concat(name, ": ", value).c_str()));
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        set(CURLOPT_POSTFIELDS, request.body.c_str());
        set(CURLOPT_HTTPHEADER, headers.get());
        set(CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        // What was sent enciphered isn't sent on in the clear.
        set(CURLOPT_REDIR_PROTOCOLS_STR, request.url.starts_with("https:") ? "https" : "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, mostRedirects);
        set(CURLOPT_SSL_VERIFYPEER, 1L);
        set(CURLOPT_SSL_VERIFYHOST, 2L);
        set(CURLOPT_ERRORBUFFER, reason);
        set(CURLOPT_WRITEDATA, &response.body);
        set(
            CURLOPT_WRITEFUNCTION, +[](char* data, size_t, size_t size, std::string* body) {
                // Taking fewer bytes than offered makes the library fail the transfer, and
                // finish() then drops what had come. As the check precedes the append, the body
                // never grows beyond 8388608 bytes.
                if (body->size() + size > largestAnswer) return size_t(0);  // ends the transfer
                body->append(data, size);
                return size;
            });
    }

    // The library's function is variadic and reads the value with the type that the option
    // demands, so callers must pass exactly that type, as in 1L or curl_off_t.
    template <class T>
    void set(CURLoption option, T value) {
        curl_easy_setopt(handle.get(), option, value);
    }

    // A status such as 404 still comes with CURLE_OK: the body stays, and HttpResponse::ok()
    // judges by the status. Only a failed transfer gets an error text, the detailed one if the
    // library wrote it, and loses its partial body.
    void finish(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
        response.status = int(status);
        if (result == CURLE_OK) return;
        response.error = reason[0] ? reason : curl_easy_strerror(result);
        response.body.clear();
    }

    HttpRequest request;
    HttpResponse response;
    HttpClient::Callback done;
    char reason[CURL_ERROR_SIZE] = {};
    std::unique_ptr<curl_slist, CurlDeleter> headers;
    // Declared last and so destroyed first, while the buffers and the header list it points to
    // still exist.
    std::unique_ptr<CURL, CurlDeleter> handle;
};

class CurlClient : public HttpClient {
  public:
    CurlClient() {
        prepareConnections();
        multi_ = curl_multi_init();
        // Started last, since run() uses multi_ at once. The members declared after worker_ are
        // already initialized when the constructor's body runs.
        worker_ = std::thread([this] { run(); });
    }

    ~CurlClient() override {
        // The wakeup ends the wait in run(), and only after the join may this thread touch
        // running_. The handles leave multi_ before they are freed, and multi_ itself goes last.
        // Requests that are still waiting or running end without a call of their callbacks.
        stopping_ = true;
        curl_multi_wakeup(multi_);
        worker_.join();
        for (const auto& [handle, transfer] : running_) curl_multi_remove_handle(multi_, handle);
        running_.clear();
        curl_multi_cleanup(multi_);
    }

    void send(HttpRequest request, Callback done) override {
        auto transfer = std::make_unique<Transfer>(std::move(request), std::move(done));
        {
            std::lock_guard lock(mutex_);
            waiting_.push_back(std::move(transfer));
        }
        // It isn't lost when the worker is busy: the next poll then returns at once, and the new
        // request needn't wait out the second.
        curl_multi_wakeup(multi_);
    }

  private:
    void run() {
        while (!stopping_) {
            begin();
            int count = 0;
            curl_multi_perform(multi_, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi_, &count))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            // Sleeps until a connection has something to do or a wakeup comes, for a second at
            // most.
            curl_multi_poll(multi_, nullptr, 0, 1000, nullptr);
        }
    }

    void begin() {
        std::vector<std::unique_ptr<Transfer>> fresh;
        {
            // Held for the swap alone, so that send() never waits while the library works.
            std::lock_guard lock(mutex_);
            fresh.swap(waiting_);
        }
        for (auto& transfer : fresh) {
            // Fetched before the move below leaves `transfer` empty.
            CURL* handle = transfer->handle.get();
            curl_multi_add_handle(multi_, handle);
            running_.emplace(handle, std::move(transfer));
        }
    }

    void end(CURL* handle, CURLcode result) {
        curl_multi_remove_handle(multi_, handle);
        // Taken out of the map and owned here, so the handle and its buffers are freed on return,
        // once the answer has been moved out.
        const std::unique_ptr<Transfer> transfer = std::move(running_.extract(handle).mapped());
        transfer->finish(result);
        deliver(std::move(transfer->done), std::move(transfer->response));
    }

    CURLM* multi_ = nullptr;
    std::thread worker_;
    std::atomic<bool> stopping_ = false;
    std::mutex mutex_;
    std::vector<std::unique_ptr<Transfer>> waiting_;                // guarded by mutex_
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> running_;  // the worker's
};

}  // namespace

HttpRequest HttpRequest::form(std::string url, const Fields& fields) {
    HttpRequest request{.url = std::move(url)};
    auto append = [&](const std::string& text) {
        char* escaped = curl_easy_escape(nullptr, text.data(), int(text.size()));
        request.body += escaped;
        curl_free(escaped);
    };
    // The fields {"a", "1 2"} and {"b", ""} give "a=1%202&b=". As names and values are escaped, a
    // "&" or "=" in them can't be taken for a separator.
    for (const auto& [name, value] : fields) {
        if (!request.body.empty()) request.body += '&';
        append(name);
        request.body += '=';
        append(value);
    }
    return request;  // the type of forms is the one that posts have by themselves
}

HttpRequest HttpRequest::json(std::string url, std::string text) {
    return {
        .url = std::move(url), .body = std::move(text), .headers = {{"Content-Type", "application/json"}}};
}

// May run on the worker's thread. The queued call holds only a weak pointer to life_, which goes
// with the client, so an answer still queued by then is dropped without touching the client.
void HttpClient::deliver(Callback done, HttpResponse response) {
    MainThreadQueue::shared().post(
        [life = std::weak_ptr(life_), done = std::move(done), response = std::move(response)] {
            if (!life.expired()) done(response);
        });
}

std::unique_ptr<HttpClient> HttpClient::makeDefault() { return std::make_unique<CurlClient>(); }

}  // namespace platform
