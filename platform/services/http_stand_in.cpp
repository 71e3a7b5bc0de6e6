#include "platform/base/clock.h"
#include "platform/base/main_thread_queue.h"
#include "platform/services/http.h"

namespace platform {

void HttpStandIn::send(HttpRequest request, Callback done) {
    if (control.answer == StandInAnswer::hang) {
        if (request.timeout > 0) hang(Clock::shared().realTime() + request.timeout, std::move(done));
        return;
    }
    HttpResponse response;
    if (control.answer == StandInAnswer::fail)
        response.error = "no connection";
    else if (respond)
        response = respond(request);
    else
        response.status = 200;
    deliver(std::move(done), std::move(response));
}

// Looks at the clock each time the queue is pumped, until the request's time is over.
void HttpStandIn::hang(double end, Callback done) {
    MainThreadQueue::shared().post([this, life = life(), end, done = std::move(done)] {
        if (life.expired()) return;
        if (reached(Clock::shared().realTime(), end))
            done({.error = "the server took too long"});
        else
            hang(end, done);
    });
}

}  // namespace platform
