// A hidden-object scene: a picture full of things, a list of what to find there, and a reward.
//
//     class HoSledge : public HoScene {
//       public:
//         HoSledge(const Services& services, const std::string& name)
//             : HoScene(services, name,
//                       {.host = "street", .ambience = "aud_street_env", .reward = "inv_bells"}) {}
//     };
//
// Its things are "spr_sledge_aaa", "spr_sledge_bbb" and so on; a click on one finds it. The scene
// data says where they lie.
#pragma once

#include "game/interface/ho_list.h"
#include "game/places/steps.h"

#include <map>

namespace game {

class HoScene : public Steps {
  public:
    /// What the panel shows: the names of the things, their pictures, or what the scene itself
    /// draws on "obj_<scene>_taskpanel". A scene without a panel counts its finds and ends itself.
    enum class Panel { names, pictures, own, none };
    struct Setting {
        std::string host; // "street": its gate lies in "rm_street", and the player returns there
        std::string ambience, ambience_again = {}; // the latter for the replay, if it differs
        std::string reward;
        Panel panel = Panel::names;
        bool own_music = true;        // if not, the chapter's music goes on
        std::string done_suffix = {}; // added to the text keys of finished tasks
        int things = 12;
        std::string last = {}; // one more thing to find after these, such as a prize
    };
    HoScene(const Services& services, std::string name, Setting setting);

    void Init() override;
    void PreOpen() override;
    void PreClose() override;
    void Close() override;

  protected:
    // -- what each scene says about itself

    /// Hides a thing until the player clicks the place, or drags a loose part there.
    struct Cover {
        std::string sprite, function, sound; // how the cover opens
        std::string part = {};
        std::string place = {}; // "obj_<scene>_unmark_<task>" unless another is named
        std::string left = {};  // shows the open cover without the thing; "" if it disappears
    };
    void cover(const std::string& task, Cover cover);

    /// Lets the player drag a thing instead of clicking it. It goes back unless `drop` moves it.
    struct InHand {
        std::string sound;
        double depth;
        bool hides_pointer = false;
        std::string sparkles = {}; // particles that show that it can be taken; off during the drag
    };
    void carry(const std::string& object, const InHand& how, Action drop);

    virtual HoTask task(const std::string& name) const;
    /// False if the thing cannot have been found yet, since it appears only after others.
    virtual bool comes_now(const std::string&) const { return true; }
    /// The scene's state besides its finds, as it is at first; null if it has none.
    virtual Value fresh_state() const { return {}; }
    /// Called at each entry, after the panel is shown and the things already found are removed.
    virtual void restore() {}

    // -- what happens in it

    /// Called when the player clicks the thing.
    virtual void TaskComplete(const std::string& task) { find(task, thing(task)); }
    void find(const std::string& task, const std::string& object);
    /// Makes an object vanish in a shower of sparks, without telling the panel.
    void dissolve(const std::string& object, Action gone = {});
    /// Called when the player drops the loose part of the thing's cover, wherever that is.
    virtual void drop_part(const std::string& task);

    std::string thing(const std::string& task) const { return "spr_" + ho + "_" + task; }
    int number_of(const std::string& task) const; // in the list of tasks, from 1
    /// The state that the profile has kept, or a fresh one if that has another type or size.
    Value state() const;
    void save(Value state);
    int found() const; // the number of finds
    bool is_found(const std::string& task) const;
    /// The line of text on the scene's own panel that shows the count.
    std::string counter() const { return "txt_" + ho + "_taskpanel"; }
    void show_count(int count) { scene.set(counter(), Words::param0, std::to_string(count)); }
    /// Shows this text instead of the count and the advice, when only the last thing is left.
    void ask_for_last(const std::string& text);

    const std::string ho; // "sledge", or "sledgescr" in its replay
    const std::vector<std::string> tasks;

  private:
    void on_drop(const std::string& object, Action drop);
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
