// What the painter draws, on a screen in memory.
#include "tests/engine/engine_fixture.h"

#include "window/painter.h"

namespace {

class PainterTest : public EngineTest {
  protected:
    PainterTest() {
        engine.set_width(1024);
        scene.create("fx_sparks", Kind::particles, hub::LEVEL);
        scene.set("fx_sparks", pos_xy, {200, 200});
    }

    /// The amount of red in that part of the screen, once all pictures are ready.
    int light_in(const Rect& area) {
        do painter_.paint();
        while (!painter_.complete());
        return light_at_once_in(area);
    }
    int light() { return light_in({100, 100, 200, 200}); }

    /// The amount of red in the next frame, even if some pictures are not ready.
    int light_at_once_in(const Rect& area) {
        SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 255);
        SDL_RenderClear(renderer_.get());
        painter_.paint();
        SDL_RenderFlush(renderer_.get());
        int sum = 0;
        for (int y = int(area.y); y < area.y + area.h; ++y)
            for (int x = int(area.x); x < area.x + area.w; ++x)
                sum += static_cast<const Uint8*>(screen_->pixels)[y * screen_->pitch + 4 * x];
        return sum;
    }

    double width_of(const std::string& text) {
        const Properties& properties = scene.find(text)->properties;
        return painter_.line_width(properties, properties[Words::text]);
    }

    bool waits() { return painter_.wait_for_pictures(); }
    int draw_calls() const { return painter_.draw_calls(); }

    void set_scale(float scale) { SDL_RenderSetScale(renderer_.get(), scale, scale); }
    void show_with_bars(int field_width, int field_height) {
        SDL_RenderSetLogicalSize(renderer_.get(), field_width, field_height);
    }

    bool is_complete_at(float scale) {
        set_scale(scale);
        painter_.paint();
        return painter_.complete();
    }

  private:
    const std::filesystem::path palette_ = folder.write("assets/palette.svg", "<svg/>"),
                                door_ = folder.write("assets/door.svg",
                                                     R"(<svg viewBox="0 0 100 100">
            <rect x="50" width="50" height="100" fill="#804020"/></svg>)"),
                                hanging_ =
                                    folder.write("assets/arm.1.svg", "<svg viewBox='0 0 9 9'/>"),
                                raised_ = folder.write("assets/arm.2.svg",
                                                       R"(<svg viewBox="0 0 9 9">
            <rect width="9" height="9" fill="#804020"/></svg>)"),
                                panel_ = folder.write("assets/interface/plates/panel.svg",
                                                      R"(<svg viewBox="0 0 9 9">
            <rect width="9" height="9" fill="#ff0000"/></svg>)"),
                                wall_ = folder.write("assets/wall.svg",
                                                     R"(<svg viewBox="0 0 1024 576">
            <rect width="1024" height="576" fill="#ff0000"/></svg>)"),
                                torn_ = folder.write("assets/torn.svg", "<svg"),
                                open_ = folder.write("assets/open.svg", "<svg viewBox='0 0 9 9'/>"),
                                film_ = folder.write("assets/film.svg",
                                                     R"(<svg viewBox="341 256 683 384">
            <room name="rm_hall" without="spr_hall_cat"/></svg>)"),
                                near_ = folder.write("assets/walk.1.svg",
                                                     R"(<svg viewBox="0 0 683 384">
            <room name="rm_hall"/></svg>)"),
                                nearer_ = folder.write("assets/walk.2.svg",
                                                       R"(<svg viewBox="0 0 342 192">
            <room name="rm_hall"/></svg>)");
    window::Owned<SDL_Surface> screen_{
        SDL_CreateRGBSurfaceWithFormat(0, 1024, 768, 32, SDL_PIXELFORMAT_RGBA32)};
    window::Owned<SDL_Renderer> renderer_{SDL_CreateSoftwareRenderer(screen_.get())};
    window::Painter painter_{*renderer_, engine};
};

TEST_F(PainterTest, sparks_vanish_at_once_or_burn_out) {
    scene.create("zz_chest", Kind::group, hub::LEVEL); // its clipping must not affect others
    scene.set("zz_chest", {{pos_z, -1}, {croprect_init, 1}, {croprect_w, 9}, {croprect_h, 9}});
    const int full = light();
    motion.stop_particles("fx_sparks");
    EXPECT_EQ(light(), 0);
    motion.restart_particles("fx_sparks");
    motion.stop_emitting("fx_sparks");
    updates(10);
    EXPECT_GT(light(), 0);
    EXPECT_LT(light(), full);
    updates(300);
    EXPECT_EQ(light(), 0);
}

TEST_F(PainterTest, masked_sparks_show_only_on_their_object_and_vanish_with_it) {
    scene.create("spr_black_key", Kind::picture, hub::LEVEL);
    scene.set("spr_black_key", pos_xy, {250, 200});
    scene.set("spr_black_key", {{width, 40}, {height, 20}, {pos_z, -1}});
    scene.set("fx_sparks", Words::mask, "spr_black_key");
    EXPECT_GT(light(), 0);
    EXPECT_EQ(light(), light_in({230, 190, 40, 20}));
    scene.detach("spr_black_key");
    EXPECT_EQ(light(), 0);
}

TEST_F(PainterTest, no_picture_is_redrawn_for_a_size_that_lasts_a_single_frame) {
    scene.create("spr_door", Kind::picture, hub::LEVEL);
    scene.set("spr_door", Words::res, "assets/door");
    scene.set("spr_door", {{width, 100}, {height, 100}});
    light();
    for (float scale = 1; scale > 0.5F; scale -= 0.01F) EXPECT_TRUE(is_complete_at(scale));
}

TEST_F(PainterTest, the_parts_of_a_panel_leave_no_gaps) {
    scene.create("grd_panel", Kind::grid, hub::LEVEL);
    for (std::size_t corner = 0; corner < 16; ++corner) {
        constexpr double EDGES[] = {100, 132, 368.5, 400.5};
        scene.set_corner("grd_panel", corner, {EDGES[corner % 4], EDGES[corner / 4]});
    }
    const Rect inside{150, 150, 200, 200};
    for (const float scale : {1.0F, 0.915F, 1.3F}) {
        set_scale(scale);
        EXPECT_EQ(light_in(inside), 255 * inside.w * inside.h);
    }
}

TEST_F(PainterTest, a_background_leaves_no_gap_in_a_window_of_any_size) {
    scene.remove("fx_sparks");
    scene.create("spr_wall", Kind::picture, hub::LEVEL);
    scene.set("spr_wall", Words::res, "assets/wall");
    scene.set("spr_wall", {{pos_x, 512}, {pos_y, 288}, {width, 1024}, {height, 576}});
    for (const float scale : {1.0F, 0.763F, 0.588F}) {
        for (int frame = 0; frame < 20; ++frame) is_complete_at(scale); // redraws for the new size
        const Rect wall{0, 0, std::floor(1024 * scale), std::floor(576 * scale)};
        EXPECT_EQ(light_in(wall), 255 * wall.w * wall.h) << scale;
    }
}

TEST_F(PainterTest, turned_things_lie_in_their_places_if_there_are_black_bars) {
    scene.remove("fx_sparks");
    scene.create("spr_plate", Kind::picture, hub::LEVEL);
    scene.set("spr_plate", Words::res, "assets/interface/plates/panel");
    scene.set("spr_plate",
              {{pos_x, 900}, {pos_y, 600}, {width, 100}, {height, 100}, {ang, 1.5708}});
    show_with_bars(1200, 1000);
    const int whole = light_in({0, 0, 1024, 768});
    EXPECT_GT(whole, 0);
    // The field begins at 51 and is 0.768 times as large.
    EXPECT_EQ(light_in({700, 418, 85, 85}), whole);
}

TEST_F(PainterTest, a_text_is_as_wide_as_measured_at_any_scale) {
    scene.create("txt_line", Kind::text, hub::LEVEL);
    scene.set("txt_line", Words::text, std::string(40, 'H'));
    scene.set("txt_line", {{pos_x, 100}, {pos_y, 400}, {align, -1}, {font_size, 13}});
    for (const float scale : {1.0F, 1.13F, 1.5F}) {
        for (int frame = 0; frame < 20; ++frame) is_complete_at(scale); // redraws for the new size
        const double end = (100 + width_of("txt_line")) * scale;
        EXPECT_GT(light_in({end - 4, 400, 4, 200}), 0) << scale;
        EXPECT_EQ(light_in({end + 1, 400, 50, 200}), 0) << scale;
    }
}

TEST_F(PainterTest, a_light_has_the_shape_of_what_it_lies_on) {
    scene.remove("fx_sparks");
    scene.create("spr_door", Kind::picture, hub::LEVEL);
    scene.create("spr_door_focus", Kind::picture, "spr_door");
    scene.set("spr_door", Words::res, "assets/door");
    scene.set("spr_door", pos_xy, {200, 200});
    scene.set("spr_door", {{width, 100}, {height, 100}});
    scene.set("spr_door_focus", {{width, 100}, {height, 100}, {alp, 0}});
    const Rect beside{150, 150, 30, 100}, door{200, 150, 50, 100};
    const int unlit = light_in(door);
    scene.set("spr_door", scale_x, -1);
    EXPECT_GT(light_in(beside), 0) << "mirrored, the painted half should be on this side";
    scene.set("spr_door", {{scale_x, 1}, {ang, 1.5708}});
    EXPECT_EQ(light_in({150, 205, 100, 45}), 0) << "turned, the painted half should be at the top";
    scene.set("spr_door", ang, 0);
    scene.set("spr_door_focus", alp, 1);
    EXPECT_GT(light_in(door), unlit);
    EXPECT_EQ(light_in(beside), 0);
}

TEST_F(PainterTest, a_light_comes_up_together_with_the_look_that_it_lies_on) {
    scene.remove("fx_sparks");
    scene.create("anm_arm", Kind::sprite, hub::LEVEL);
    scene.create("anm_arm_focus", Kind::picture, "anm_arm");
    scene.set("anm_arm", Words::res, "assets/arm");
    scene.set("anm_arm", pos_xy, {200, 200});
    for (const char* object : {"anm_arm", "anm_arm_focus"})
        scene.set(object, {{width, 100}, {height, 100}});
    const auto light_at = [this](double moment) {
        scene.set("anm_arm", frame, moment);
        return light();
    };
    EXPECT_EQ(light_at(0), 0);
    EXPECT_LT(light_at(24.5), light_at(59) / 2);
}

TEST_F(PainterTest, a_picture_stays_until_the_next_one_is_drawn) {
    scene.remove("fx_sparks");
    scene.create("spr_door", Kind::picture, hub::LEVEL);
    scene.set("spr_door", Words::res, "assets/door");
    scene.set("spr_door", pos_xy, {200, 200});
    scene.set("spr_door", {{width, 100}, {height, 100}});
    const int closed = light();
    scene.set("spr_door", Words::res, "assets/open");
    EXPECT_EQ(light_at_once_in({100, 100, 200, 200}), closed);
    EXPECT_FALSE(waits());
    EXPECT_EQ(light(), 0);

    scene.find("spr_door")->playback.shows_dropped = true;
    scene.set("spr_door", Words::res, "assets/wall");
    light_at_once_in({100, 100, 200, 200});
    EXPECT_TRUE(waits()) << "a thing that has left the pointer should not vanish";
}

TEST_F(PainterTest, a_new_picture_is_waited_for_unless_it_cannot_be_drawn) {
    const std::pair<std::string, Vec> cases[] = {
        {"door", {100, 100}}, {"torn", {100, 100}}, {"torn", {1366, 768}}};
    for (const auto& [name, size] : cases) {
        const std::string picture = "spr_" + name;
        scene.create(picture, Kind::picture, hub::LEVEL);
        scene.set(picture, Words::res, "assets/" + name);
        scene.set(picture, {{pos_x, 500}, {pos_y, 400}, {width, size.x}, {height, size.y}});
        const Rect there{450, 350, 100, 100};
        EXPECT_EQ(light_at_once_in(there), 0);
        EXPECT_TRUE(waits());
        EXPECT_EQ(light_at_once_in(there) > 0, name == "door");
        EXPECT_FALSE(waits());
        scene.remove(picture);
    }
}

TEST_F(PainterTest, a_film_shows_its_room_as_the_player_has_left_it) {
    scene.remove("fx_sparks");
    scene.create("rm_hall", Kind::group);
    scene.create("dlg_hall_elf", Kind::group,
                 "rm_hall"); // speakers are not part of the room behind a picture
    for (const auto& [thing, x, where] : {std::tuple{"spr_hall_door", 600, "rm_hall"},
                                          {"spr_hall_cat", 400, "rm_hall"},
                                          {"spr_hall_elf", 500, "dlg_hall_elf"}}) {
        scene.create(thing, Kind::picture, where);
        scene.set(thing, Words::res, "assets/door");
        scene.set(thing, {{pos_x, x}, {pos_y, 400}, {width, 100}, {height, 100}});
    }
    scene.create("vid_storm", Kind::video, hub::LEVEL);
    scene.set("vid_storm", Words::res, "assets/film");
    scene.set("vid_storm", {{pos_x, 512}, {pos_y, 384}, {width, 1366}, {height, 768}});
    const Rect whole{0, 0, 1024, 768}, twice_as_near{347, 188, 100, 200};
    EXPECT_GT(light_in(whole), 0);
    EXPECT_EQ(light_in(whole), light_in(twice_as_near));

    const int full = light_in(whole);
    scene.copy("spr_hall_door", "spr_hall_curtain", "rm_hall");
    scene.set("vid_storm", alp, 0.5);
    EXPECT_NEAR(light_in(whole), full / 2, full / 50) << "nothing should show through the curtain";
    scene.create("spr_unpainted", Kind::picture, hub::LEVEL);
    scene.set("spr_unpainted", {{pos_x, 500}, {width, 50}, {height, 50}, {pos_z, -1}});
    EXPECT_EQ(light_in({0, 0, 50, 50}), 0) << "what is drawn before the film should not colour it";
    scene.remove("spr_unpainted");
    scene.set("vid_storm", alp, 1);
    scene.remove("spr_hall_curtain");

    scene.set("spr_hall_door", visible, 0);
    EXPECT_EQ(light_in(whole), 0);

    scene.create("spr_hall_back", Kind::picture, "rm_hall");
    scene.set("spr_hall_back", Words::res, "assets/film");
    scene.set("spr_hall_back", {{pos_x, 512}, {pos_y, 384}, {width, 1366}, {height, 768}});
    EXPECT_EQ(light_in(whole), 0) << "the room should not be shown inside itself";
}

TEST_F(PainterTest, nothing_is_drawn_behind_an_opaque_background_only_beside_it) {
    scene.create("spr_wall", Kind::picture, hub::LEVEL);
    scene.set("spr_wall", Words::res, "assets/wall");
    scene.set("spr_wall", {{pos_x, 512}, {pos_y, 384}, {width, 1024}, {height, 768}});
    light(); // the picture is ready from the next frame on
    light();
    EXPECT_EQ(draw_calls(), 1);
    scene.set("spr_wall", pos_x, 900);
    EXPECT_GT(light(), 0);
}

TEST_F(PainterTest, a_film_hides_the_level_behind_it_and_stays_whole_in_a_window_of_another_size) {
    scene.create("rm_hall", Kind::group);
    scene.create("spr_hall_back", Kind::picture, "rm_hall");
    scene.set("spr_hall_back", Words::res, "assets/door");
    scene.create("vid_walk", Kind::video, hub::INTERFACE);
    scene.set("vid_walk", Words::res, "assets/walk");
    for (const char* view : {"spr_hall_back", "vid_walk"})
        scene.set(view, {{pos_x, 512}, {pos_y, 384}, {width, 1366}, {height, 768}});
    light(); // the picture is ready from the next frame on
    light();
    const int with_sparks_behind = draw_calls();
    scene.remove("fx_sparks");
    light();
    EXPECT_EQ(draw_calls(), with_sparks_behind);

    set_scale(0.8F);
    for (int frame = 0; frame < 20; ++frame) { // redraws for the new size
        light_at_once_in({});
        EXPECT_FALSE(waits()) << frame;
    }
}

} // namespace
