// Loads the templates of large windows ahead of their use, outside the frame that asks for them: a mini-game
// opens its window when its template is there.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/assets/asset.h"

namespace game::WindowTemplates {

using Loaded = std::function<void(platform::Template)>;
using Failed = std::function<void(const std::string& reason)>;

// `onLoaded` is called in a later frame, or at once when the template has been loaded before. One that can't
// be loaded is told to `onFailed` first and then to `onLoaded`, as none. Either may be empty.
void loadAsync(std::string_view resourcePath, Loaded onLoaded, Failed onFailed = {});

// Called once, when nothing is being loaded any more.
inline std::function<void()> whenAllLoaded;

}  // namespace game::WindowTemplates
