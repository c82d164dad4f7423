// The widgets of this level, each null where the level has none.
#pragma once

namespace game {

class IntInventory;
class IntTaskPanel;
class IntItemPanel;
class IntButtonHint;
class IntButtonSkip;
class IntButtonInfo;
class IntButtonReset;
class IntButtonMap;
class IntButtonLock;
class IntBlackBarText;
class IntDialog;
class IntDialogHint;
class IntDialogHo;
class IntDialogVideo;
class IntDialogStory;
class IntDialogCharacter;
class IntFrameSubroom;
class IntWindow;
class IntPopup;
class IntPause;
class IntStrategyGuide;
class IntTutorial;
class IntMap;
class IntPanelNotification;
class IntComplexInv;
class IntCube;
class IntSimon;
class IntButtonTask;
class IntDialogTask;
class IntPanelscr;

struct Widgets {
    IntInventory* int_inventory = nullptr;
    IntTaskPanel* int_taskpanel = nullptr;
    IntItemPanel* int_itempanel = nullptr;
    IntButtonHint* int_button_hint = nullptr;
    IntButtonSkip* int_button_skip = nullptr;
    IntButtonInfo* int_button_info = nullptr;
    IntButtonReset* int_button_reset = nullptr;
    IntButtonMap* int_button_map = nullptr;
    IntButtonLock* int_button_lock = nullptr;
    IntBlackBarText* int_blackbartext = nullptr;
    IntDialog* int_dialog = nullptr;
    IntDialogHint* int_dialog_hint = nullptr;
    IntDialogHo* int_dialog_ho = nullptr;
    IntDialogVideo* int_dialog_video = nullptr;
    IntDialogStory* int_dialog_story = nullptr;
    IntDialogCharacter* int_dialog_character = nullptr;
    IntFrameSubroom* int_frame_subroom = nullptr;
    IntWindow* int_window = nullptr;
    IntPopup* int_popup = nullptr;
    IntPause* int_pause = nullptr;
    IntStrategyGuide* int_strategy_guide = nullptr;
    IntTutorial* int_tutorial = nullptr;
    IntMap* int_map = nullptr;
    IntPanelNotification* int_panel_notification = nullptr;
    IntComplexInv* int_complex_inv = nullptr;
    IntCube* int_cube = nullptr;
    IntSimon* int_simon = nullptr;
    IntButtonTask* int_button_task = nullptr;
    IntDialogTask* int_dialog_task = nullptr;
    IntPanelscr* int_panelscr = nullptr;
};

} // namespace game
