#include "tools/autoplay/forks.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <system_error>

namespace tools {

namespace {

[[noreturn]] void fail(const char* what) { throw std::system_error(errno, std::generic_category(), what); }

// The rest of a copy's life. Nothing of the first process is taken down in it.
[[noreturn]] void live(int output, const std::function<int()>& work) {
    dup2(output, STDOUT_FILENO);
    dup2(output, STDERR_FILENO);
    close(output);
    int status = 1;
    try {
        status = work();
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
    }
    std::cout.flush();
    std::fflush(nullptr);
    _exit(status);
}

}  // namespace

void Forks::start(const std::function<int()>& work, Ended ended) {
    std::cout.flush();  // else the copy would print it again
    std::fflush(nullptr);
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) fail("no pipe to a copy of the program");
    const int process = fork();
    if (process < 0) fail("the program can't copy itself");
    if (process == 0) live(ends[1], work);
    close(ends[1]);
    copies_.push_back({process, ends[0], {}, std::move(ended)});
}

void Forks::wait() {
    for (const size_t before = copies_.size(); copies_.size() == before && before > 0;) {
        std::vector<pollfd> pipes;
        for (const Copy& copy : copies_) pipes.push_back({copy.pipe, POLLIN, 0});
        if (poll(pipes.data(), pipes.size(), -1) < 0 && errno != EINTR)
            fail("waiting for copies of the program");
        for (size_t i = 0; i < pipes.size(); ++i) {
            if (!pipes[i].revents) continue;
            char part[4096];
            const ssize_t size = read(copies_[i].pipe, part, sizeof part);
            if (size > 0) copies_[i].output.append(part, size_t(size));
            if (size != 0) continue;
            const Copy copy = std::move(copies_[i]);
            copies_.erase(copies_.begin() + std::ptrdiff_t(i));
            close(copy.pipe);
            int status = 0;
            waitpid(copy.process, &status, 0);
            copy.ended(copy.output, status);
            break;  // the list has changed
        }
    }
}

}  // namespace tools
