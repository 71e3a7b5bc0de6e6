// The fonts of the program, by name. Each is a row of files from the system's font packages: a letter that
// the first doesn't have comes from the next. "round" is heavy and friendly, for languages in Latin and
// Cyrillic letters; "simplified", "traditional", "japanese" and "korean" have the forms of their language.
#pragma once

#include <string_view>

#include "platform/assets/asset.h"

namespace platform {

// The font of texts that name none.
void setDefaultFont(FontName font);
FontName defaultFont();

}  // namespace platform
