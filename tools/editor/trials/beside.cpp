#include "tools/editor/trials/beside.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>

extern char** environ;

namespace tools {

namespace {

constexpr const char* thisProgram = "/proc/self/exe";

void check(int error, const char* what) {
    if (error) throw std::system_error(error, std::generic_category(), what);
}

}  // namespace

RunBeside::RunBeside(const std::vector<std::string>& options) {
    std::vector<char*> arguments{const_cast<char*>(thisProgram)};
    for (const std::string& option : options) arguments.push_back(const_cast<char*>(option.c_str()));
    arguments.push_back(nullptr);

    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) check(errno, "no pipe to another run of the program");
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_adddup2(&files, ends[1], STDERR_FILENO);
    // A group of its own, as it may make copies of itself.
    posix_spawnattr_t group;
    posix_spawnattr_init(&group);
    posix_spawnattr_setflags(&group, POSIX_SPAWN_SETPGROUP);
    const int error = posix_spawn(&process_, thisProgram, &files, &group, arguments.data(), environ);
    posix_spawnattr_destroy(&group);
    posix_spawn_file_actions_destroy(&files);
    close(ends[1]);
    pipe_ = ends[0];
    fcntl(pipe_, F_SETFL, O_NONBLOCK);
    if (error) close(pipe_);
    check(error, "the program can't be started again");
}

RunBeside::~RunBeside() {
    if (process_) {
        kill(-process_, SIGKILL);
        waitpid(process_, nullptr, 0);
    }
    close(pipe_);
}

std::optional<int> RunBeside::look() {
    char part[4096];
    ssize_t size = 0;
    while ((size = read(pipe_, part, sizeof part)) > 0) output_.append(part, size_t(size));
    int status = 0;
    if (process_ && size == 0 && waitpid(process_, &status, WNOHANG) == process_)
        process_ = 0, status_ = WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    return status_;
}

}  // namespace tools
