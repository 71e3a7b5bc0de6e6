// Part of every test program and of the benchmarks: they run without a display and a sound card, and from the build
// folder whoever starts them. The content is then in "data", and no path of this machine stands in a compiler call,
// so that the compiler cache serves every checkout.
#include <stdlib.h>
#include <unistd.h>

#include <filesystem>

[[maybe_unused]] static const bool ready = [] {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    while (folder.has_relative_path() && !std::filesystem::exists(folder / "data")) folder = folder.parent_path();
    return chdir(folder.c_str()) == 0;
}();
