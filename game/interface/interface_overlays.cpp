// Buttons, dialogs and the frame of zones, as rooms and rules reach them. What is asked of a widget
// that the level lacks is passed over.
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/interface/hud_buttons.h"
#include "game/interface/int_blackbartext.h"
#include "game/interface/int_dialog.h"
#include "game/interface/int_dialog_character.h"
#include "game/interface/int_dialog_hint.h"
#include "game/interface/int_dialog_ho.h"
#include "game/interface/int_dialog_story.h"
#include "game/interface/int_dialog_video.h"
#include "game/interface/int_frame_subroom.h"
#include "game/interface/int_map.h"
#include "game/interface/int_panel_notification.h"
#include "game/interface/int_popup.h"
#include "game/interface/int_strategy_guide.h"
#include "game/interface/int_tutorial.h"
#include "game/interface/int_window.h"
#include "game/interface/interface.h"
#include "game/interface/recharge_button.h"
#include "game/presentation/sound.h"

namespace game {

// -- hint and skip

void Interface::ButtonHintShow() {
    if (widgets.int_button_hint) widgets.int_button_hint->Show();
}

void Interface::ButtonHintHide() {
    if (widgets.int_button_hint) widgets.int_button_hint->Hide();
}

void Interface::ButtonHintReload(double share) {
    if (widgets.int_button_hint) widgets.int_button_hint->Reload(share);
}

double Interface::ButtonHintGetTime() const {
    return widgets.int_button_hint ? widgets.int_button_hint->GetTime() : 0;
}

void Interface::ButtonHintChangeParams(Vec at) {
    if (widgets.int_button_hint) widgets.int_button_hint->ChangeParams(at);
}

void Interface::ButtonHintSpent() {
    ButtonHintReload(1);
    if (widgets.int_button_hint) widgets.int_button_hint->StartAnimReloadBegin();
}

void Interface::ButtonHintReloadGameUpdate() {
    if (widgets.int_button_hint) widgets.int_button_hint->ReloadGameUpdate();
}

void Interface::ButtonSkipShow() {
    if (widgets.int_button_skip) widgets.int_button_skip->Show();
}

void Interface::ButtonSkipHide() {
    if (widgets.int_button_skip) widgets.int_button_skip->Hide();
}

void Interface::ButtonSkipReload(double share) {
    if (widgets.int_button_skip) widgets.int_button_skip->Reload(share);
}

double Interface::ButtonSkipGetTime() const {
    return widgets.int_button_skip ? widgets.int_button_skip->GetTime() : 0;
}

// -- rules and reset of a puzzle

void Interface::ButtonInfoShow(const std::string& minigame) {
    if (widgets.int_button_info) widgets.int_button_info->Show(minigame);
}

void Interface::ButtonInfoHide() {
    if (!widgets.int_button_info) return;
    widgets.int_button_info->Hide();
    DialogHide(); // the rules may be open
}

std::string Interface::ButtonInfoShowForGame() const {
    return widgets.int_button_info ? widgets.int_button_info->ShowForGame : "";
}

void Interface::ButtonResetShow() {
    if (widgets.int_button_reset) widgets.int_button_reset->Show();
}

void Interface::ButtonResetHide() {
    if (widgets.int_button_reset) widgets.int_button_reset->Hide();
}

void Interface::ButtonMapLock(bool locked) {
    if (IntButtonMap* map = widgets.int_button_map) locked ? map->Lock() : map->UnLock();
}

// -- texts

void Interface::BBTShow(const std::string& text_id, const Speaker& speaker) {
    if (widgets.int_blackbartext) widgets.int_blackbartext->Show(text_id, speaker);
}

void Interface::BBTHide() {
    if (widgets.int_blackbartext) widgets.int_blackbartext->Hide();
}

void Interface::BBTHideLipSink(const std::string& zone) {
    if (widgets.int_blackbartext) widgets.int_blackbartext->HideLipSink(zone);
}

void Interface::DialogShow(const std::string& text_id, Vec at) {
    if (widgets.int_dialog) widgets.int_dialog->Show(text_id, at);
}

void Interface::DialogShowBelow(const std::string& text_id) {
    if (widgets.int_dialog) widgets.int_dialog->ShowBelow(text_id);
}

void Interface::DialogHide() {
    if (widgets.int_dialog) widgets.int_dialog->Hide();
}

void Interface::PopupShow(const std::string& text_id, const std::vector<std::string>& parameters) {
    if (widgets.int_popup) widgets.int_popup->Show(text_id, parameters);
}

void Interface::PopupHide() {
    if (widgets.int_popup) widgets.int_popup->Hide();
}

void Interface::PanelNotificationShow(const Notification& notification) {
    if (widgets.int_panel_notification) widgets.int_panel_notification->Show(notification);
}

// -- dialogs

void Interface::DialogVideoShow(const std::string& video, bool block_input, Action skip,
                                double skip_delay) {
    if (!widgets.int_dialog_video) return;
    WidgetSetInput(InterfaceWidget_Inventory, false);
    BBTHide();
    widgets.int_dialog_video->Show(video, block_input, std::move(skip), skip_delay);
}

void Interface::DialogVideoHide() {
    if (!widgets.int_dialog_video) return;
    DialogVideoSubtitleHide();
    WidgetSetInput(InterfaceWidget_Inventory, true);
    widgets.int_dialog_video->Hide();
}

std::optional<std::string> Interface::GetDialogVideoActive() const {
    return widgets.int_dialog_video ? widgets.int_dialog_video->GetDialogVideoActive()
                                    : std::nullopt;
}

void Interface::DialogVideoSubtitleShow(const std::string& text_id) {
    if (widgets.int_dialog_video) widgets.int_dialog_video->ShowSubtitle(text_id);
}

void Interface::DialogVideoSubtitleHide() {
    if (widgets.int_dialog_video) widgets.int_dialog_video->HideSubtitle();
}

void Interface::DialogCharacterShow(const std::string& text_id, Action go_on, Action skip) {
    if (widgets.int_dialog_character)
        widgets.int_dialog_character->Show(text_id, std::move(go_on), std::move(skip));
}

void Interface::DialogCharacterHide() {
    if (widgets.int_dialog_character) widgets.int_dialog_character->Hide();
}

void Interface::DialogStoryShow(const std::string& text_id, Action go_on, Action skip,
                                double skip_delay) {
    if (widgets.int_dialog_story)
        widgets.int_dialog_story->Show(text_id, std::move(go_on), std::move(skip), skip_delay);
}

void Interface::DialogStoryHide() {
    if (widgets.int_dialog_story) widgets.int_dialog_story->Hide();
}

void Interface::WindowShow(const std::string& window, const Action& opener, Vec from) {
    if (widgets.int_window) widgets.int_window->Show(window, opener, from);
}

void Interface::WindowHide(const std::string& window) {
    if (widgets.int_window) widgets.int_window->Hide(window);
}

bool Interface::GetIntShown() {
    return widgets.int_window && widgets.int_window->GetIntShown();
}

void Interface::DialogHintShow(const std::string& dlg_room) {
    if (!widgets.int_dialog_hint) return;
    sound.SoundSfx("aud_clk_menu");
    widgets.int_dialog_hint->Show(dlg_room);
}

void Interface::DialogHintHide() {
    if (widgets.int_dialog_hint) widgets.int_dialog_hint->Hide();
}

void Interface::StrategyGuideShow() {
    if (widgets.int_strategy_guide) widgets.int_strategy_guide->Show();
}

void Interface::MapShow() {
    if (widgets.int_map) widgets.int_map->Show();
}

// -- zones

void Interface::ConstructFrameSubroom(double w, double h) {
    if (widgets.int_frame_subroom) widgets.int_frame_subroom->Construct(w, h);
}

void Interface::ShowFrameSubroom(const Keys& fade, const Keys& way, const Keys& growth) {
    if (widgets.int_frame_subroom) widgets.int_frame_subroom->Show(fade, way, growth);
}

void Interface::HideFrameSubroom(const Keys& fade, const Keys& way, const Keys& growth) {
    if (widgets.int_frame_subroom) widgets.int_frame_subroom->Hide(fade, way, growth);
}

// -- tips

void Interface::TutorialShow(const std::string& text_id, bool block_input, Vec at,
                             const std::vector<Arrow>& arrows) {
    if (widgets.int_tutorial) widgets.int_tutorial->Show(text_id, block_input, at, arrows);
}

void Interface::TutorialHide() {
    if (widgets.int_tutorial) widgets.int_tutorial->Hide();
}

// -- the developers' console

void Interface::CheaterUpdateRoom(const std::string& to) {
    engine.calls.call_if_offered("cheater", "UpdateRoom", {to});
}

void Interface::CheaterUpdateSubroom(const std::string& zone) {
    engine.calls.call_if_offered("cheater", "StartUpdateSubroom", {zone});
}

} // namespace game
