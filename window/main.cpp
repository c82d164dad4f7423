// The program that the player starts.
#include "window/controls.h"
#include "window/loudspeaker.h"
#include "window/window.h"

#include "engine/safe_file.h"
#include "game/core/game.h"

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <exception>
#include <fcntl.h>
#include <filesystem>
#include <iostream>
#include <malloc.h>
#include <pthread.h>
#include <random>
#include <stdexcept>
#include <string>
#include <sys/prctl.h>
#include <unistd.h>

namespace {

std::filesystem::path folder_from(const char* variable) {
    const char* folder = std::getenv(variable);
    return folder ? folder : "";
}

engine::Folders folders() {
    const auto home = folder_from("HOME");
    const auto data = folder_from("XDG_DATA_HOME");
    return {.assets = ASSETS,
            .player = (data.empty() ? home / ".local/share" : data) / "lanternfall",
            .output = home / "Lanternfall",
            .sounds = SOUNDS};
}

/// The game may be started with closed standard streams. The next thing opened, such as the
/// connection to the screen, would then take their place and get whatever is printed.
void reopen_closed_streams() {
    for (const int stream : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        if (fcntl(stream, F_GETFD) < 0) open("/dev/null", O_RDWR); // it gets the lowest free number
}

/// Set by a logout or Ctrl+C. The game then saves and closes as if its window had been closed.
volatile std::sig_atomic_t asked_to_end = 0;

void when_asked_to_end(void (*act)(int signal)) {
    for (const int signal : {SIGTERM, SIGINT, SIGHUP}) std::signal(signal, act);
}

} // namespace

int main() try {
    reopen_closed_streams();
    std::signal(SIGPIPE, [](int) {}); // the terminal may be closed
    // Return the memory of large pictures to the system at once. By default malloc raises this
    // limit and keeps more and more memory as the window changes its size.
    mallopt(M_MMAP_THRESHOLD, 128 * 1024);
    if (!engine::claim(folders().player))
        throw std::runtime_error("it is already open, perhaps behind another window");
    game::Game game(folders(), std::random_device()());
    game.engine.journal.on_entry = [](const engine::Journal::Entry& entry) {
        if (entry.kind == "trace") std::cerr << entry.text << '\n';
    };
    window::Window window(game.engine);
    window::Controls controls(game.engine, window);
    window::Loudspeaker loudspeaker(game.engine);
    when_asked_to_end([](int) { asked_to_end = 1; });
    game.start();
    while (!game.engine.closed()) {
        if (asked_to_end) game.engine.close();
        controls.read();
        loudspeaker.stay_connected();
        constexpr double LONGEST = 0.1; // seconds; after a stall the game continues where it was
        game.engine.advance(std::min(window.show(), LONGEST));
    }
    return 0;
} catch (const std::exception& fault) {
    const std::string message = std::string("Lanternfall cannot run: ") + fault.what();
    std::cerr << message << '\n';
    // From here on a signal ends the program at once, and also the message box, a separate process.
    when_asked_to_end(SIG_DFL);
    pthread_atfork(nullptr, nullptr, [] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Lanternfall", message.c_str(), nullptr);
    return 1;
}
