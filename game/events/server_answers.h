// What the answers of the game's server bring: a row for each question, in server_answers.cpp. The questions
// are in server_requests.h.
#pragma once

#include <string_view>

#include "platform/storage/json_forward.h"

namespace game::ServerAnswers {

// False when the server says that it refuses; then nothing changes. Throws for what the server never sends.
bool take(std::string_view question, const platform::Json& answer);

}  // namespace game::ServerAnswers
