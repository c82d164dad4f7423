// The messages that the game's core and its widgets send to each other.
#pragma once

namespace game {

inline constexpr char Event_ButtonGuide_Click[] = "Event_ButtonGuide_Click";
inline constexpr char Event_ButtonHint_Click[] = "Event_ButtonHint_Click"; // {hint_state}
inline constexpr char Event_ButtonInfo_Click[] = "Event_ButtonInfo_Click";
inline constexpr char Event_ButtonReset_Click[] = "Event_ButtonReset_Click";
inline constexpr char Event_ButtonSkip_Click[] = "Event_ButtonSkip_Click"; // {skip_ready}
inline constexpr char Event_ButtonLock_Click[] = "Event_ButtonLock_Click";
inline constexpr char Event_ButtonMap_Click[] = "Event_ButtonMap_Click";
inline constexpr char Event_ButtonMenu_Click[] = "Event_ButtonMenu_Click";
inline constexpr char Event_FrameSubroom_Click[] = "Event_FrameSubroom_Click";
inline constexpr char Event_Tutorial_Click[] = "Event_Tutorial_Click";     // {button_id}
inline constexpr char Event_HoHint_NoObjects[] = "Event_HoHint_NoObjects"; // nobody listens yet
inline constexpr char Event_DialogHo_Show[] = "Event_DialogHo_Show";
inline constexpr char Event_DialogHo_Hide[] = "Event_DialogHo_Hide";
inline constexpr char Event_PanelNotification_Click[] =
    "Event_PanelNotification_Click"; // {notification_type, num}
inline constexpr char Event_Inventory_Lock_Change[] = "Event_Inventory_Lock_Change"; // {changeto}
inline constexpr char Command_Game_Mode[] = "Command_Game_Mode";                     // {mode}
// These move the task panel or the inventory one step to the front or to the back. Nobody sends
// them yet.
inline constexpr char Command_TaskPanel_IncreaseZ[] = "Command_TaskPanel_IncreaseZ";
inline constexpr char Command_TaskPanel_DecreaseZ[] = "Command_TaskPanel_DecreaseZ";
inline constexpr char Command_Inventory_IncreaseZ[] = "Command_Inventory_IncreaseZ";
inline constexpr char Command_Inventory_DecreaseZ[] = "Command_Inventory_DecreaseZ";
inline constexpr char Command_Effect_ShowHoHint[] =
    "Command_Effect_ShowHoHint"; // {hint, itempanel}

} // namespace game
