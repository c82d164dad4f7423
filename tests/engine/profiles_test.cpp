// The player's progress must never be lost: not to a damaged file, a full disk or a power cut.
#include "tests/closed_folder.h"
#include "tests/engine/engine_fixture.h"
#include "tests/player_file.h"

#include "engine/safe_file.h"

#include <csignal>
#include <functional>
#include <optional>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

class ProfilesTest : public testing::Test {
  protected:
    const FreshFolder folder;
    Moment now = 0;
    Journal journal{now};
    Bus bus{journal};

    Profiles open() { return Profiles(folder.path / "player", bus, journal); }
    fs::path first() const { return player_file(folder.path / "player"); }

    void save(const std::string& name, const Value& state) {
        Profiles profiles = open();
        profiles.add(name);
        profiles.make_current(name);
        profiles.load();
        profiles.state = state;
        ASSERT_TRUE(profiles.save());
    }
    Value kept_of(const std::string& name) {
        Profiles profiles = open();
        profiles.make_current(name);
        EXPECT_TRUE(profiles.load()) << name;
        return profiles.state;
    }

    void take_drive_away() { fs::rename(folder.path / "player", folder.path / "away"); }
    void bring_drive_back() {
        fs::remove_all(folder.path / "player");
        fs::rename(folder.path / "away", folder.path / "player");
    }
};

TEST_F(ProfilesTest, a_saved_state_comes_back_exactly) {
    const Value state = {{"number", 0.1 + 0.2}, {"tiny", 5e-324},
                         {"whole", 12},         {"flag", false},
                         {"empty", ""},         {"none", nullptr},
                         {"list", {1, "1"}},    {"record", {{"a", Value::object()}}}};
    save("Ann", state);
    Profiles profiles = open();
    EXPECT_EQ(profiles.current(), "Ann");
    EXPECT_TRUE(profiles.load());
    EXPECT_EQ(profiles.state, state);
    EXPECT_FALSE(profiles.state.contains("absent"));
}

TEST_F(ProfilesTest, players_are_added_chosen_and_removed) {
    Profiles profiles = open();
    EXPECT_EQ(profiles.current(), "");
    EXPECT_FALSE(profiles.save());
    EXPECT_FALSE(profiles.load());
    for (const char* name : {"Ann", "../Bob", "Ann", ""}) profiles.add(name);
    EXPECT_EQ(profiles.names(), Names({"Ann", "../Bob"}));
    profiles.make_current("../Bob");
    profiles.make_current("Cid");
    EXPECT_EQ(profiles.current(), "../Bob");
    profiles.state = {{"room", 1}};
    profiles.save();
    profiles.make_current("Ann");
    profiles.state = {{"room", 2}};
    profiles.save();
    profiles.remove("Ann");
    EXPECT_EQ(profiles.current(), "");

    Profiles later = open();
    EXPECT_EQ(later.names(), Names({"../Bob"}));
    EXPECT_TRUE(later.load());
    EXPECT_EQ(later.state["room"], 1);
}

TEST_F(ProfilesTest, a_level_switch_carries_the_state_over) {
    Profiles profiles = open();
    profiles.add("Ann");
    profiles.make_current("Ann");
    profiles.state = {{"track", "ext"}};
    profiles.carry_over();
    profiles.state["track"] = "changed by the old level";
    EXPECT_TRUE(profiles.load());
    EXPECT_EQ(profiles.state["track"], "ext");
    profiles.state["track"] = "std";
    profiles.save();
    EXPECT_TRUE(profiles.load()); // continues from the saved state
    EXPECT_EQ(profiles.state["track"], "std");
    profiles.carry_over();
    profiles.add("Bob");
    profiles.make_current("Bob");
    EXPECT_FALSE(profiles.load()); // the state was that of another player
}

TEST_F(ProfilesTest, a_profile_that_cannot_be_read_is_not_replaced_before_the_player_begins_anew) {
    const std::pair<bool, std::function<void(const fs::path&)>> faults[] = {
        {false, [](const fs::path& file) { fs::create_directory(file); }},
        {false, [](const fs::path& file) { fs::create_symlink("/proc/self/mem", file); }}, // fails
        {false, [](const fs::path& file) { ::mkfifo(file.c_str(), 0600); }},
        {true, [](const fs::path& file) { std::ofstream(file) << R"({"name": "Ann", "sta)"; }}};
    const fs::path whole = folder.path / "whole";
    for (const auto& [is_damaged, fault] : faults) {
        save("Ann", {{"room", 1}});
        const fs::path file = first();
        fs::rename(file, whole);
        fault(file);
        Profiles profiles = open();
        profiles.state = {{"fresh", 1}};
        EXPECT_FALSE(profiles.load());
        EXPECT_EQ(profiles.state, Value({{"fresh", 1}}));
        EXPECT_FALSE(profiles.save());
        const fs::path aside = profiles.begin_anew();
        EXPECT_EQ(aside, is_damaged ? file.string() + ".damaged-1" : "");
        EXPECT_EQ(fs::exists(aside), is_damaged);
        EXPECT_EQ(profiles.current(), is_damaged ? "Ann" : "");
        EXPECT_EQ(profiles.save(), is_damaged);
        fs::remove(file);
        fs::rename(whole, file);
        profiles.make_current("Ann");
        EXPECT_TRUE(profiles.load());
    }
}

TEST_F(ProfilesTest, every_player_with_a_file_is_found_whatever_the_list_says) {
    save("Bob", {{"room", 2}});
    save("Ann", {{"room", 1}});
    for (const std::string list :
         {"missing", "", "[]", "{\"profiles\": 3}", R"({"current": "", "profiles": []})",
          R"({"current": "Cid", "profiles": [
                                       {"name": "Cid", "file": "../../passwords"}]})"}) {
        if (list == "missing")
            fs::remove(folder.path / "player/profiles.json");
        else
            folder.write("player/profiles.json", list);
        Profiles profiles = open();
        EXPECT_EQ(profiles.names(), Names({"Bob", "Ann"})) << list;
        EXPECT_EQ(profiles.current(), "Bob");
        EXPECT_TRUE(profiles.load());
        EXPECT_EQ(profiles.state["room"], 2);
    }
    fs::copy(first(), folder.path / "player/profile-7.json");
    folder.write("player/profile-8.json", R"({"name": ["endless"], "state": {"room": 3}})");
    EXPECT_EQ(open().names(), Names({"Bob", "Ann", "Bob 2"}));
}

TEST_F(ProfilesTest, a_player_whose_file_is_unreadable_for_a_while_stays_in_the_list) {
    save("Ann", {{"room", 1}});
    save("Bob", {{"room", 2}});
    const fs::path file = first();
    fs::rename(file, folder.path / "whole");
    fs::create_symlink("/proc/self/mem", file);
    save("Cid", {{"room", 3}});
    fs::rename(folder.path / "whole", file);
    Profiles later = open();
    EXPECT_EQ(later.names(), Names({"Ann", "Bob", "Cid"}));
    later.make_current("Ann");
    EXPECT_TRUE(later.load());
}

TEST_F(ProfilesTest, a_player_added_while_the_folder_is_unreadable_overwrites_nobody) {
    save("Ann", {{"name", "Ann"}});
    std::optional<ClosedFolder> closed(folder.path / "player");
    Profiles profiles = open();
    EXPECT_TRUE(profiles.closed());
    for (const std::string name : {"Bob", "Cid"}) {
        profiles.add(name);
        profiles.make_current(name);
        profiles.state = {{"name", name}};
        EXPECT_EQ(profiles.save(), name == "Cid");
        closed.reset();
    }
    profiles.find_players();
    EXPECT_FALSE(profiles.closed());
    EXPECT_EQ(profiles.current(), "Cid");
    for (const std::string name : {"Ann", "Bob", "Cid"}) {
        profiles.make_current(name);
        EXPECT_TRUE(profiles.load());
        EXPECT_EQ(profiles.state["name"], name);
    }
}

TEST_F(ProfilesTest, a_drive_connected_after_the_start_costs_nobody_their_game) {
    save("Ann", {{"room", 1}});
    take_drive_away(); // the drive is connected later
    Profiles profiles = open();
    profiles.add("Bob");
    profiles.make_current("Bob");
    profiles.state = {{"room", 2}};
    EXPECT_TRUE(profiles.save());
    bring_drive_back();
    EXPECT_TRUE(profiles.save());
    EXPECT_EQ(kept_of("Ann")["room"], 1);
    EXPECT_EQ(kept_of("Bob")["room"], 2);
}

TEST_F(ProfilesTest, a_drive_that_comes_back_gets_what_was_played_meanwhile) {
    save("Ann", {{"room", 1}});
    Profiles profiles = open();
    EXPECT_TRUE(profiles.load());
    take_drive_away();
    profiles.state["room"] = 2;
    EXPECT_TRUE(profiles.save());
    profiles.add("Bob");
    profiles.make_current("Bob");
    bring_drive_back();
    EXPECT_TRUE(profiles.save());
    EXPECT_EQ(kept_of("Ann")["room"], 2);
}

TEST_F(ProfilesTest, a_failed_save_is_repeated_even_after_a_change_of_players) {
    save("Ann", {{"room", 1}});
    Profiles profiles = open();
    EXPECT_TRUE(profiles.load());
    profiles.state["room"] = 2;
    const fs::path obstacle = first().string() + ".new";
    fs::create_directory(obstacle);
    profiles.add("Bob");
    profiles.make_current("Bob");
    EXPECT_TRUE(profiles.save());
    EXPECT_TRUE(profiles.has_unsaved());
    fs::remove(obstacle);
    profiles.save();
    EXPECT_FALSE(profiles.has_unsaved());
}

TEST_F(ProfilesTest, a_save_that_fails_leaves_the_old_state) {
    save("Ann", {{"room", 1}});
    const fs::path fresh = first().string() + ".new";
    constexpr std::size_t ROOM = 1'000'000; // bytes; more than the log of the tests needs
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, SIG_IGN);
    const std::function<void()> faults[] = {
        [&] { // the disk is full
            const rlimit full{ROOM, usual.rlim_max};
            setrlimit(RLIMIT_FSIZE, &full);
        },
        [&] { fs::create_directory(fresh); } // the file cannot be written
    };
    int reports = 0;
    const auto subscription =
        bus.subscribe(message::SAVE_FAILED, [&](const auto&, const auto&) { ++reports; });
    Profiles profiles = open();
    EXPECT_TRUE(profiles.load());
    for (const auto& fault : faults) {
        fault();
        profiles.state = {{"room", 2}, {"words", std::string(ROOM, '-')}};
        EXPECT_FALSE(profiles.save());
        setrlimit(RLIMIT_FSIZE, &usual);
        EXPECT_EQ(std::exchange(reports, 0), 1);
        EXPECT_TRUE(profiles.load());
        EXPECT_EQ(profiles.state["room"], 1);
        fs::remove(fresh);
        EXPECT_TRUE(profiles.save());
    }
    folder.write("file", "");
    Profiles nowhere(folder.path / "file", bus, journal);
    EXPECT_TRUE(nowhere.add("Ann"));
    nowhere.make_current("Ann");
    EXPECT_FALSE(nowhere.save());
}

TEST_F(ProfilesTest, saving_never_follows_links_to_other_files) {
    save("Ann", {{"room", 1}});
    const fs::path other = folder.write("other", "own"), none = folder.path / "none";
    fs::create_symlink(other, first().string() + ".new");
    fs::create_symlink(none, folder.path / "player/lock");
    EXPECT_TRUE(claim(folder.path / "player"));
    save("Ann", {{"room", 2}});
    EXPECT_EQ(kept_of("Ann")["room"], 2);
    EXPECT_EQ(fs::file_size(other), std::size("own") - 1);
    EXPECT_FALSE(fs::exists(none));
}

TEST_F(ProfilesTest, a_second_copy_of_the_game_finds_its_folder_taken) {
    const fs::path player = folder.path / "player";
    fs::permissions(folder.write("player/lock", ""),
                    fs::perms::owner_read); // like a file of another user
    int taken[2];
    ASSERT_EQ(pipe(taken), 0);
    const pid_t first = fork();
    if (first == 0) {
        const bool free = claim(player);
        _exit(free && write(taken[1], "", 1) == 1 ? pause() : 1);
    }
    char byte;
    EXPECT_EQ(read(taken[0], &byte, 1), 1);
    EXPECT_FALSE(claim(player));
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    EXPECT_TRUE(claim(player));
    close(taken[0]);
    close(taken[1]);
}

TEST_F(ProfilesTest, a_program_killed_in_a_save_leaves_a_whole_state) {
    const auto state = [](int number) {
        return Value{{"numbers", std::vector<int>(5000, number)}};
    };
    save("Ann", state(0));
    int last = 0;
    for (useconds_t round = 0; round < 16; ++round) {
        int saved[2];
        ASSERT_EQ(pipe(saved), 0);
        const pid_t child = fork();
        if (child == 0) {
            close(saved[0]); // if the test is aborted, the next write ends this process
            Profiles profiles = open();
            profiles.load();
            for (int number = last + 1;; ++number) {
                profiles.state = state(number);
                if (!profiles.save() || write(saved[1], "", 1) != 1) _exit(1);
            }
        }
        char byte;
        EXPECT_EQ(read(saved[0], &byte, 1), 1);
        usleep(1301 * round); // each time at another moment of a save
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        close(saved[0]);
        close(saved[1]);

        Profiles profiles = open();
        ASSERT_TRUE(profiles.load());
        const int found = profiles.state["numbers"][0];
        EXPECT_EQ(profiles.state, state(found));
        EXPECT_GT(found, last);
        last = found;
    }
}

} // namespace
