// Buttons, dialogs and the frame of zones, as rooms and rules reach them. A call to a widget that
// the level lacks does nothing.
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
#include "game/rules/hint_highlight.h"

namespace game {

// -- hint and skip

void Interface::ButtonHintShow() {
    ask<IntButtonHint>(&IntButtonHint::Show);
}

void Interface::ButtonHintHide() {
    ask<IntButtonHint>(&IntButtonHint::Hide);
}

void Interface::ButtonHintReload(double share) {
    ask<IntButtonHint>(&IntButtonHint::Reload, share);
}

double Interface::ButtonHintGetTime() const {
    return ask<IntButtonHint>(&IntButtonHint::GetTime);
}

void Interface::ButtonHintChangeParams(Vec at) {
    ask(&IntButtonHint::ChangeParams, at);
}

void Interface::ButtonHintSpent() {
    ButtonHintReload(1);
    ask(&IntButtonHint::StartAnimReloadBegin);
}

void Interface::ButtonHintReloadGameUpdate() {
    ask(&IntButtonHint::ReloadGameUpdate);
}

void Interface::ButtonSkipShow() {
    ask<IntButtonSkip>(&IntButtonSkip::Show);
}

void Interface::ButtonSkipHide() {
    ask<IntButtonSkip>(&IntButtonSkip::Hide);
}

void Interface::ButtonSkipReload(double share) {
    ask<IntButtonSkip>(&IntButtonSkip::Reload, share);
}

double Interface::ButtonSkipGetTime() const {
    return ask<IntButtonSkip>(&IntButtonSkip::GetTime);
}

// -- rules and reset of a puzzle

void Interface::ButtonInfoShow(const std::string& minigame) {
    ask(&IntButtonInfo::Show, minigame);
}

void Interface::ButtonInfoHide() {
    if (!find<IntButtonInfo>()) return;
    ask(&IntButtonInfo::Hide);
    DialogHide(); // the rules may be open
}

std::string Interface::ButtonInfoShowForGame() const {
    return ask(&IntButtonInfo::ShowForGame);
}

void Interface::ButtonResetShow() {
    ask(&IntButtonReset::Show);
}

void Interface::ButtonResetHide() {
    ask(&IntButtonReset::Hide);
}

void Interface::ButtonMapLock(bool locked) {
    ask(locked ? &IntButtonMap::Lock : &IntButtonMap::UnLock);
}

// -- texts

void Interface::BBTShow(const std::string& text_id, const Speaker& speaker) {
    ask(&IntBlackBarText::Show, text_id, speaker);
}

void Interface::BBTHide() {
    ask(&IntBlackBarText::Hide);
}

void Interface::BBTHideLipSink(const std::string& zone) {
    ask(&IntBlackBarText::HideLipSink, zone);
}

void Interface::ClearView() {
    hint_highlight.DeleteHintFx();
    BBTHide();
    DialogTaskMakeWay();
}

void Interface::DialogShow(const std::string& text_id, Vec at) {
    ask(&IntDialog::Show, text_id, at);
}

void Interface::DialogShowBelow(const std::string& text_id) {
    ask(&IntDialog::ShowBelow, text_id);
}

void Interface::DialogHide() {
    ask(&IntDialog::Hide);
}

void Interface::DialogStay() {
    ask(&IntDialog::Stay);
}

void Interface::PopupShow(const std::string& text_id, const std::vector<std::string>& parameters) {
    ask(&IntPopup::Show, text_id, parameters);
}

void Interface::PopupHide() {
    ask(&IntPopup::Hide);
}

void Interface::PanelNotificationShow(const Notification& notification) {
    ask(&IntPanelNotification::Show, notification);
}

// -- dialogs

void Interface::DialogVideoShow(const std::string& video, bool block_input, Action skip,
                                double skip_delay) {
    if (!find<IntDialogVideo>()) return;
    WidgetSetInput(InterfaceWidget_Inventory, false);
    ClearView();
    ask(&IntDialogVideo::Show, video, block_input, std::move(skip), skip_delay);
}

void Interface::DialogVideoHide() {
    if (!find<IntDialogVideo>()) return;
    DialogVideoSubtitleHide();
    WidgetSetInput(InterfaceWidget_Inventory, true);
    ask(&IntDialogVideo::Hide);
}

std::optional<std::string> Interface::GetDialogVideoActive() const {
    return ask(&IntDialogVideo::GetDialogVideoActive);
}

void Interface::DialogVideoSubtitleShow(const std::string& text_id) {
    ask(&IntDialogVideo::ShowSubtitle, text_id);
}

void Interface::DialogVideoSubtitleHide() {
    ask(&IntDialogVideo::HideSubtitle);
}

void Interface::DialogCharacterShow(const std::string& text_id, Action go_on, Action skip) {
    ask<IntDialogCharacter>(&IntDialogCharacter::Show, text_id, std::move(go_on), std::move(skip),
                            0);
}

void Interface::DialogCharacterHide() {
    ask<IntDialogCharacter>(&IntDialogCharacter::Hide);
}

void Interface::DialogStoryShow(const std::string& text_id, Action go_on, Action skip,
                                double skip_delay) {
    ask<IntDialogStory>(&IntDialogStory::Show, text_id, std::move(go_on), std::move(skip),
                        skip_delay);
}

void Interface::DialogStoryHide() {
    ask<IntDialogStory>(&IntDialogStory::Hide);
}

void Interface::WindowShow(const std::string& window, const Action& opener, Vec from) {
    ask(&IntWindow::Show, window, opener, from);
}

void Interface::WindowHide(const std::string& window) {
    ask(&IntWindow::Hide, window);
}

bool Interface::GetIntShown() {
    return ask(&IntWindow::GetIntShown);
}

void Interface::DialogHintShow(const std::string& dlg_room) {
    if (!find<IntDialogHint>()) return;
    sound.SoundSfx("aud_clk_menu");
    ask(&IntDialogHint::Show, dlg_room);
}

void Interface::DialogHintHide() {
    ask(&IntDialogHint::Hide);
}

void Interface::StrategyGuideShow() {
    ask(&IntStrategyGuide::Show);
}

void Interface::MapShow() {
    ask(&IntMap::Show);
}

// -- zones

void Interface::ConstructFrameSubroom(double w, double h) {
    ask(&IntFrameSubroom::Construct, w, h);
}

void Interface::ShowFrameSubroom(const Keys& fade, const Keys& way, const Keys& growth) {
    ask(&IntFrameSubroom::Show, fade, way, growth);
}

void Interface::HideFrameSubroom(const Keys& fade, const Keys& way, const Keys& growth) {
    ask(&IntFrameSubroom::Hide, fade, way, growth);
}

// -- tips

void Interface::TutorialShow(const std::string& text_id, bool block_input, Vec at,
                             const std::vector<Arrow>& arrows) {
    ask(&IntTutorial::Show, text_id, block_input, at, arrows);
}

void Interface::TutorialHide() {
    ask(&IntTutorial::Hide);
}

// -- panels that few levels have

void Interface::PanelscrSaveTime() {
    engine.calls.call_if_offered(InterfaceWidget_Panelscr, "SaveTime");
}

void Interface::CheaterUpdateRoom(const std::string& to) {
    engine.calls.call_if_offered("cheater", "UpdateRoom", {to});
}

void Interface::CheaterUpdateSubroom(const std::string& zone) {
    engine.calls.call_if_offered("cheater", "StartUpdateSubroom", {zone});
}

} // namespace game
