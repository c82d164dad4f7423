// What the player has reached must never be lost: not to a damaged file, a full disk or a power
// cut.
#include "tests/engine/engine_fixture.h"

#include "engine/safe_file.h"

#include <csignal>
#include <functional>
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
    void save(const std::string& name, const Value& state) {
        Profiles profiles = open();
        profiles.add(name);
        profiles.make_current(name);
        profiles.state = state;
        ASSERT_TRUE(profiles.save());
    }
};

TEST_F(ProfilesTest, a_state_comes_back_to_the_last_bit) {
    const Value state = {{"number", 0.1 + 0.2}, {"tiny", 5e-324},
                         {"whole", 12},         {"flag", false},
                         {"empty", ""},         {"none", nullptr},
                         {"list", {1, "1"}},    {"record", {{"a", Value::object()}}}};
    save("Ann", state);
    Profiles profiles = open();
    EXPECT_EQ(profiles.status(), Profiles::Status::chosen);
    EXPECT_TRUE(profiles.load());
    EXPECT_EQ(profiles.state, state);
    EXPECT_FALSE(profiles.state.contains("absent"));
}

TEST_F(ProfilesTest, the_list_of_players) {
    Profiles profiles = open();
    EXPECT_EQ(profiles.status(), Profiles::Status::none);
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
    EXPECT_EQ(profiles.status(), Profiles::Status::none);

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
    EXPECT_TRUE(profiles.load()); // from now on what was saved counts
    EXPECT_EQ(profiles.state["track"], "std");
    profiles.carry_over();
    profiles.add("Bob");
    profiles.make_current("Bob");
    EXPECT_FALSE(profiles.load()); // it was another player's
}

TEST_F(ProfilesTest, a_damaged_profile_fails_to_load_and_is_kept_aside) {
    const fs::path file = folder.path / "player/profile-1.json";
    const std::function<void()> faults[] = {
        [&] { std::ofstream(file) << R"({"name": "Ann", "sta)"; },
        [&] { fs::create_directory(file); },
        [&] { fs::create_symlink("/proc/self/mem", file); }}; // the disk fails
    int kept = 0;
    for (const auto& fault : faults) {
        save("Ann", {{"room", 1}});
        fs::remove(file);
        fault();
        Profiles profiles = open();
        EXPECT_FALSE(profiles.load());
        EXPECT_FALSE(profiles.save()); // there is nothing to put in its place
        profiles.state = {{"fresh", 1}};
        EXPECT_FALSE(profiles.load());
        EXPECT_EQ(profiles.state, Value({{"fresh", 1}}));
        EXPECT_TRUE(profiles.save());
        EXPECT_TRUE(profiles.load());
        EXPECT_TRUE(
            fs::exists(fs::symlink_status(file.string() + ".damaged-" + std::to_string(++kept))));
    }
}

TEST_F(ProfilesTest, a_damaged_list_is_mended_from_the_profiles) {
    save("Bob", {{"room", 2}});
    save("Ann", {{"room", 1}});
    for (const std::string list : {"missing", "", "[]", "{\"profiles\": 3}",
                                   R"({"current": "Ann", "profiles": [
                                       {"name": "Ann", "file": "../../passwords"}]})"}) {
        if (list == "missing")
            fs::remove(folder.path / "player/profiles.json");
        else
            folder.write("player/profiles.json", list);
        Profiles profiles = open();
        EXPECT_EQ(profiles.status(), Profiles::Status::damaged);
        EXPECT_EQ(profiles.names(), Names());
        EXPECT_FALSE(profiles.save());
        EXPECT_FALSE(profiles.add("Ann")); // now it is known that there is one
        EXPECT_EQ(profiles.names(), Names({"Ann", "Bob"}));
        EXPECT_TRUE(profiles.load());
        EXPECT_EQ(profiles.state["room"], 1);
        EXPECT_EQ(open().names(), Names({"Ann", "Bob"}));
    }
}

TEST_F(ProfilesTest, a_save_that_fails_leaves_the_old_state) {
    save("Ann", {{"room", 1}});
    const fs::path player = folder.path / "player";
    const std::function<void()> faults[] = {
        [&] { fs::create_symlink("/dev/full", player / "profile-1.json.new"); }, // the disk is full
        [&] { fs::create_directory(player / "profile-1.json.new"); } // the file cannot be written
    };
    for (const auto& fault : faults) {
        fault();
        Profiles profiles = open();
        profiles.state = {{"room", 2}};
        EXPECT_FALSE(profiles.save());
        EXPECT_EQ(journal.texts("trace").size(), 1u);
        journal.clear();
        EXPECT_TRUE(profiles.load());
        EXPECT_EQ(profiles.state["room"], 1);
        fs::remove(player / "profile-1.json.new");
        EXPECT_TRUE(profiles.save());
    }
    folder.write("file", "");
    Profiles nowhere(folder.path / "file", bus, journal);
    EXPECT_TRUE(nowhere.add("Ann"));
    nowhere.make_current("Ann");
    EXPECT_FALSE(nowhere.save());
}

TEST_F(ProfilesTest, a_second_copy_of_the_game_finds_its_folder_taken) {
    const fs::path player = folder.path / "player";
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
            close(saved[0]); // should the test be ended, the next write ends this
            Profiles profiles = open();
            for (int number = last + 1;; ++number) {
                profiles.state = state(number);
                if (!profiles.save() || write(saved[1], "", 1) != 1) _exit(1);
            }
        }
        char byte;
        EXPECT_EQ(read(saved[0], &byte, 1), 1);
        usleep(1301 * round); // at another moment of the next saves each time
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
