#include "game/levels/levelext/story.h"

#include "game/presentation/cursor.h"

namespace game {

const std::vector<std::string> BONUS_STORY = {
    // the parlour: arrival, the Fairy, the snowman
    "opn_entrypointext", "dlg_entrypointext_fairyext1", "get_fairyext", "clk_viddressext",
    "get_snowmanpyramidext", "get_screwdriverhandleext", "get_mulledwineext", "get_snowmanbodyext",
    "get_snowmanheadext", "use_snowmanbodyext", "use_snowmanheadext", "get_snowmanext",
    "use_snowmanext",
    // the corridor
    "opn_corridorext", "get_sunrayext", "get_candleext", "get_mistletoeext1",
    // the parlour: the work table
    "use_sunrayext", "win_worktableext", "get_mousefigureext1", "get_matchesext", "use_matchesext",
    "get_firedcandleext",
    // the corridor: the painting and the door
    "use_firedcandleext", "opn_painthoext", "win_painthoext", "use_mistletoeext",
    // the fitting room
    "opn_dressingroomext", "use_screwdriverhandleext", "get_screwdriverext", "get_coloredglassext1",
    "get_coloredglassext2", "dlg_dressingroomext_fairyext2", "get_amuletthreadsext",
    // the corridor: the flower table
    "use_amuletthreadsext", "get_brokenscissorsext", "get_coloredglassext3",
    // the parlour: behind the mirror's vent
    "use_screwdriverext_mirrorext", "get_boltext", "get_plasticineext", "get_mousefigureext2",
    // the fitting room: the mice on the carousel
    "use_mousefigureext1", "use_mousefigureext2", "get_coloredglassext4",
    // the parlour: the mirror, then the scissors
    "use_coloredglassext", "win_mirrorext", "get_scissorspartext", "get_deerhornsext",
    "use_scissorspartext", "use_boltext", "use_screwdriverext_brokenscissorsext",
    "use_fairyext_brokenscissorsext", "get_fairywithscissorsext",
    // the fitting room: the laces
    "use_fairywithscissorsext", "win_laceext", "get_dresslaceext",
    // the parlour: the laces on the gown
    "use_dresslaceext", "get_ovenhandleext",
    // the fitting room: the oven
    "use_ovenhandleext", "clk_ovenext", "get_emberext", "get_cogext1", "use_mulledwineext",
    // the corridor: the sofa
    "use_emberext", "win_sofaext", "get_sockext", "get_medalioncatext",
    // the fitting room: the cat medallion
    "use_medalioncatext", "get_tweezersext", "get_giftgunext", "get_towelext",
    // the parlour: the mirror's frame, then the sock
    "use_tweezersext", "get_bowext", "get_cogext2", "use_giftgunext", "use_bowext",
    "get_giftsockext",
    // the corridor: the tiles and the cogwheels, then the oven cloth
    "use_giftsockext", "win_flowerstableext", "get_acornext1", "get_potholderext", "get_cogext3",
    "use_cogext", "clk_cogext", "get_coinext1", "get_needleandcottonext", "use_needleandcottonext",
    "get_christmasspotholderext",
    // the fitting room: the hot punch
    "use_christmasspotholderext", "get_hotmulledwineext",
    // the parlour: the frozen cat, the gown, the express route
    "use_hotmulledwineext", "use_towelext", "get_catandmouseext", "use_catandmouseext",
    "get_cinderellastaffext", "get_mouseext", "dlg_entrypointext_fairyext3", "opn_portalext",
    "win_portalext",
    // Icicle Street
    "opn_nearshopext", "clk_shopdoorext", "get_amuletmittenext", "get_acornext2",
    // the parlour: the box on the table
    "use_amuletmittenext", "get_lockpickext", "get_towerext",
    // the fitting room: the wardrobe
    "use_lockpickext", "win_wardrobeext1", "get_skiext", "get_piniatabatext",
    // Icicle Street: the door
    "use_piniatabatext", "clk_shopdoorext1", "clk_shopdoorext2", "clk_shopdoorext3",
    "clk_shopdoorext4", "use_skiext",
    // the Slipper Shop, then the glass tower
    "opn_shopext", "get_instructionext", "get_penguinext", "get_towerroofext", "use_towerroofext",
    "get_acornext3", "get_bunnyext", "get_glasstowerext",
    // Icicle Street: the glass castle
    "use_glasstowerext", "get_tiaraext", "get_bearext",
    // the fitting room: the animals in the wardrobe, then the toy deer
    "use_bearext", "use_penguinext", "use_bunnyext", "win_wardrobeext2", "get_toothpicksext",
    "get_snowmaidenext2", "use_acornext", "use_deerhornsext", "use_plasticineext",
    "use_toothpicksext", "clk_instructionext1", "get_deerext",
    // the Slipper Shop: the golden key and the pearls, then Cinderella's outfit
    "use_deerext", "get_goldenkeyext", "use_goldenkeyext", "get_crystalshoesext", "clk_shoeext",
    "opn_pearlsext", "win_pearlsext", "use_necklaceext", "use_crystalshoesext", "use_tiaraext",
    "get_cinderellasetext",
    // the Slipper Shop: Cinderella's bag and the pantry door
    "use_cinderellasetext", "get_cinderellabagext", "dlg_shopext_fairyext4", "clk_cinderellabagext",
    "get_medalionpawext", "clk_invitationext", "get_invitationext", "get_screwext1",
    "use_medalionpawext", "get_wrenchext", "get_flagext", "clk_pantrydoorext",
    // Icicle Street: the ball of wool
    "use_flagext", "get_tangleext", "use_fairyext_tangleext", "get_fairyclewext",
    // the Slipper Shop: the snow maidens and the box
    "use_fairyclewext", "get_screwext2", "get_snowmaidenext3", "use_snowmaidenext1",
    "use_snowmaidenext2", "use_snowmaidenext3", "win_onboxext", "clk_note_1", "clk_note_2",
    "get_dustext",
    // Icicle Street: the sleigh
    "use_screwext", "use_wrenchext_brokensleighext", "use_mouseext", "use_dustext",
    // the castle forecourt: the Sergeant
    "opn_nearcastleext", "use_invitationext", "get_jarext", "clk_jacrclick", "get_toysmithsext",
    "get_coinext2", "use_wrenchext_lucext", "get_coinext3", "get_hairstickext",
    "use_hairstickext_icesculptureext", "get_coinext4", "use_coinext", "clk_coinext",
    "get_valerianext", "use_valerianext", "get_valerianjarext", "use_valerianjarext",
    "get_unloadedcrossbowext", "clk_guardiankeyext", "win_yardext",
    // the hall, then the mask
    "opn_hallext", "get_rewardext", "get_ribbonext", "get_maskext", "clk_maskext1", "use_ribbonext",
    "use_hairstickext_maskext", "clk_maskext2", "get_pearlflowerext", "clk_maskext3",
    "clk_maskext4", "clk_maskext5", "get_fishingrodext",
    // the castle forecourt: the hatch and the medal, then the saw
    "use_fishingrodext", "get_brokenshacksawext", "use_rewardext", "get_sawhandleext",
    "get_cupidext1", "use_sawhandleext", "use_toysmithsext", "get_sawext",
    // the hall: the chained door
    "use_sawext",
    // the gallery, then the crossbow
    "opn_seconfloorext", "get_fishinglineext", "get_quiverext", "use_fishinglineext",
    "use_quiverext", "get_crossbowext",
    // the castle forecourt: the shooting gallery
    "use_crossbowext", "opn_prizesext", "win_prizesext",
    // the hall: the cupids
    "use_cupidext1", "use_cupidext2", "get_amuletarcherext", "get_emeraldflowerext",
    // the gallery: the archer cat
    "use_amuletarcherext", "get_santacatext", "get_crystalflowerext",
    // the castle forecourt: the three flowers
    "use_crystalflowerext", "use_emeraldflowerext", "use_pearlflowerext", "get_elfcatext",
    "get_cubeext1",
    // the hall: the two cats
    "use_santacatext", "use_elfcatext", "get_cubeext2",
    // the gallery: the way to the balcony
    "use_cubeext", "win_tobalconyext",
    // the last battle
    "use_fairyext_fightext", "win_fightext", "clk_outroext"};

const std::vector<LevelTask> BONUS_TASKS = {
    // in Ella's house
    {"dlg_entrypointext_fairyext1"},
    {"dlg_dressingroomext_fairyext2"},
    {"use_dresslaceext", "use_towelext"},
    {"use_catandmouseext"},
    // in town and at the castle
    {"get_crystalshoesext"},
    {"opn_nearcastleext"},
    {"opn_seconfloorext"},
    {"win_tobalconyext"}};

const std::vector<Companion> BONUS_COMPANIONS = {{"get_fairyext", "fairyext", Cursor::FAIRY}};

} // namespace game
