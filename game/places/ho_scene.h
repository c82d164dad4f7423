// A hidden-object scene: a picture full of things, a list of what to find there, and what the
// player takes home.
//
//     class HoSledge : public HoScene {
//       public:
//         HoSledge(const Services& services, const std::string& name)
//             : HoScene(services, name,
//                       {.host = "street", .ambience = "aud_street_env", .reward = "inv_bells"}) {}
//     };
//
// Its things are "spr_sledge_aaa", "spr_sledge_bbb" and so on; a click on one finds it. Where they
// lie stands in the scene data.
#pragma once

#include "game/interface/ho_list.h"
#include "game/places/steps.h"

#include <map>

namespace game {

class HoScene : public Steps {
  public:
    /// What the panel shows: the names of the things, their pictures, or what the scene itself
    /// draws on "obj_<scene>_taskpanel". A scene without one counts its finds and ends by itself.
    enum class Panel { names, pictures, own, none };
    struct Setting {
        std::string host; // "street" where its gate lies in the room "rm_street"; it ends there
        std::string ambience, ambience_again = {}; // the other one where it is replayed, if any
        std::string reward;
        Panel panel = Panel::names;
        bool own_music = true;        // or that of the chapter goes on
        std::string done_suffix = {}; // the panel shows other texts for what is done
        int things = 12;
        std::string last = {}; // one more, whose name does not follow theirs
    };
    HoScene(const Services& services, std::string name, Setting setting);

    void Init() override;
    void PreOpen() override;
    void PreClose() override;
    void Close() override;

  protected:
    // -- what a scene tells of itself

    /// A thing that is not to be had before the player has cleared its place: by a click, or by
    /// dragging a loose part there.
    struct Cover {
        std::string sprite, function, sound; // how it gives way
        std::string part = {};
        std::string place = {}; // "obj_<scene>_unmark_<task>" unless another is named
    };
    void cover(const std::string& task, Cover cover);

    /// What the player drags instead of clicking it. It goes back unless the drop moves it.
    struct InHand {
        std::string sound;
        double depth;
        bool hides_pointer = false;
        std::string sparkles = {}; // they tell that it can be taken, and rest while it is carried
    };
    void carry(const std::string& object, const InHand& how, Action drop);

    virtual HoTask task(const std::string& name) const;
    /// Whether the player can have it by now: some things come to light only after others.
    virtual bool comes_now(const std::string&) const { return true; }
    /// What the scene keeps of itself beside its finds, as it is at first.
    virtual Value fresh_state() const { return {}; }
    /// Each time, once the panel is there and what was found is gone.
    virtual void restore() {}

    // -- what happens in it

    /// The player has clicked the thing.
    virtual void TaskComplete(const std::string& task) { find(task, thing(task)); }
    void find(const std::string& task, const std::string& object);
    /// It fades in a shower of sparks, and is gone; the panel hears nothing of it.
    void dissolve(const std::string& object, Action gone = {});
    /// The loose part that belongs there has been let go somewhere.
    virtual void drop_part(const std::string& task);

    std::string thing(const std::string& task) const { return "spr_" + ho + "_" + task; }
    /// As it is kept, or fresh where the file holds something else.
    Value state() const;
    void save(Value state);
    int found() const; // in all
    bool is_found(const std::string& task) const;
    /// On the scene's own panel.
    std::string counter() const { return "txt_" + ho + "_taskpanel"; }
    void show_count(int count) { scene.set(counter(), Words::param0, std::to_string(count)); }
    /// All but one are found, and what the panel advised is done.
    void ask_for_last(const std::string& text);

    const std::string ho; // "sledge", or "sledgescr" where it is replayed
    const std::vector<std::string> tasks;

  private:
    void draw_outline(const std::string& object, const std::string& outline);
    std::string task_of(const Value& find) const;
    void mend_finds();
    void show_panel();
    void show_inventory(bool shown);
    void open_cover(const std::string& task);
    void uncover(const std::string& task);

    const Setting setting_;
    std::map<std::string, Cover> covers_;
};

} // namespace game
