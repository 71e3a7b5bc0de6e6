#include "platform/services/http.h"

namespace platform {

// A request that is "late" reaches the server, but its answer doesn't come in time; one that goes out "twice"
// is answered once.
void HttpStandIn::send(HttpRequest request, Callback done) {
    using enum StandInAnswer;
    HttpResponse response;
    if (control.answer == fail) {
        response.error = "no connection";
    } else if (control.answer != hang) {
        response.status = 200;
        for (int times = control.answer == twice ? 2 : 1; respond && times > 0; --times)
            response = respond(request);
    }
    if (control.answer != hang && control.answer != late)
        return deliver(std::move(done), std::move(response));
    if (request.timeout > 0)
        control.later(request.timeout,
                      [done = std::move(done)] { done({.error = "the server took too long"}); });
}

}  // namespace platform
