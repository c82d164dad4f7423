// The inventory, as rooms and rules reach it. A level may have none.
#include "game/core/profile_state.h"
#include "game/interface/hud_buttons.h"
#include "game/interface/int_complex_inv.h"
#include "game/interface/int_cube.h"
#include "game/interface/int_inventory.h"
#include "game/interface/interface.h"
#include "game/rules/hint_highlight.h"

namespace game {

void Interface::InventoryItemAdd(const std::string& item, const std::string& from, Action arrived) {
    if (!find<IntInventory>()) return;
    ask(&IntInventory::AddObject, item, from, std::move(arrived));
    hint_highlight.DeleteHintFx();
}

void Interface::InventoryItemRemove(const std::string& item) {
    ask(&IntInventory::DeleteObject, item);
}

void Interface::InventoryShowObject(const std::string& item) {
    ask<IntInventory>(&IntInventory::ShowObject, item);
}

void Interface::InventoryOpen() {
    ask(&IntInventory::Show, true);
}

void Interface::InventoryShowAnim() {
    ask(&IntInventory::ShowAnim);
}

void Interface::InventoryClose() {
    ask(&IntInventory::MouseLeave);
}

void Interface::InventoryHold(bool on) {
    ask(&IntInventory::TempLock, on);
}

const std::map<std::string, int>& Interface::InventoryItemAddFly() const {
    static const std::map<std::string, int> none;
    const IntInventory* inventory = find<IntInventory>();
    return inventory ? inventory->InventoryItemAddFly() : none;
}

// -- the pin

void Interface::InventoryAutoHideSet(bool flag, bool force) {
    ask(&IntInventory::SetAutohide, flag, force);
    ask(&IntButtonLock::SetLock, flag);
}

bool Interface::InventoryAutoHideGet() const {
    return !find<IntInventory>() || ask(&IntInventory::GetAutohide);
}

void Interface::InventoryAutoHideSave() {
    if (find<IntInventory>()) profile.state()["inventory_autohide"] = InventoryAutoHideGet();
}

void Interface::InventoryAutoHideLoad() {
    InventoryAutoHideSet(as_flag(profile.state().value("inventory_autohide", Value())), true);
}

// -- close-ups of items

std::string Interface::GetCurrentComplexInv() const {
    return ask(&IntComplexInv::IsOnScreen) ? ask(&IntComplexInv::GetCurrentName) : "";
}

void Interface::ComplexInvShow(const std::string& item) {
    ask(&IntComplexInv::Show, item);
}

void Interface::ComplexInvHide() {
    ask(&IntComplexInv::Hide);
}

// -- the puzzle box

void Interface::CubeLoad() {
    ask(&IntCube::Load);
}

} // namespace game
