// Codes that players type in for a gift. The game's server knows what each of them brings, and answers the
// same player as often as he asks; here a code waits in the settings until there was an answer, whatever
// happens to the window or the program, and its goods come once.
#pragma once

#include <string>

namespace game::GiftCodes {

// False for a code that has brought its goods already. Otherwise giftCodeAnswered follows.
bool enter(const std::string& code);
// For those that still wait, whenever a scene opens.
void askAgain();

// The server's answer: `goods` is empty when there are none for it.
void answered(const std::string& code, int64_t status, const std::string& goods);

}  // namespace game::GiftCodes
