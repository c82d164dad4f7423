// The inventory, as rooms and rules reach it. A level may have none.
#include "game/core/names.h"
#include "game/core/profile_state.h"
#include "game/core/room.h"
#include "game/interface/hud_buttons.h"
#include "game/interface/int_complex_inv.h"
#include "game/interface/int_cube.h"
#include "game/interface/int_inventory.h"
#include "game/interface/interface.h"
#include "game/rules/hint_highlight.h"

namespace game {

void Interface::InventoryItemAdd(const std::string& item, const std::string& from, Action arrived) {
    if (!widgets.int_inventory) return;
    widgets.int_inventory->AddObject(item, from, std::move(arrived));
    hint_highlight.DeleteHintFx();
}

void Interface::InventoryItemRemove(const std::string& item) {
    if (widgets.int_inventory) widgets.int_inventory->DeleteObject(item);
}

void Interface::InventoryShowObject(const std::string& item) {
    if (widgets.int_inventory) widgets.int_inventory->ShowObject(item);
}

void Interface::InventoryOpen() {
    if (widgets.int_inventory) widgets.int_inventory->Show(true);
}

void Interface::InventoryShowAnim() {
    if (widgets.int_inventory) widgets.int_inventory->ShowAnim();
}

void Interface::InventoryClose() {
    if (widgets.int_inventory) widgets.int_inventory->MouseLeave();
}

void Interface::InventoryHold(bool on) {
    if (widgets.int_inventory) widgets.int_inventory->TempLock(on);
}

const std::map<std::string, int>& Interface::InventoryItemAddFly() const {
    static const std::map<std::string, int> none;
    return widgets.int_inventory ? widgets.int_inventory->InventoryItemAddFly() : none;
}

// -- the pin

void Interface::InventoryAutoHideSet(bool flag, bool force) {
    if (widgets.int_inventory) widgets.int_inventory->SetAutohide(flag, force);
    if (widgets.int_button_lock) widgets.int_button_lock->SetLock(flag);
}

bool Interface::InventoryAutoHideGet() const {
    return !widgets.int_inventory || widgets.int_inventory->GetAutohide();
}

void Interface::InventoryAutoHideSave() {
    if (widgets.int_inventory) profile.state()["inventory_autohide"] = InventoryAutoHideGet();
}

void Interface::InventoryAutoHideLoad() {
    InventoryAutoHideSet(as_flag(profile.state().value("inventory_autohide", Value())), true);
}

// -- close-ups of items

std::string Interface::GetCurrentComplexInv() const {
    const IntComplexInv* view = widgets.int_complex_inv;
    return view && view->IsOnScreen() ? view->GetCurrentName() : "";
}

void Interface::ComplexInvShow(const std::string& item) {
    if (widgets.int_complex_inv) widgets.int_complex_inv->Show(item);
}

void Interface::ComplexInvHide() {
    if (widgets.int_complex_inv) widgets.int_complex_inv->Hide();
}

// -- the puzzle box

void Interface::CubeLoad() {
    if (widgets.int_cube) widgets.int_cube->Load();
}

} // namespace game
