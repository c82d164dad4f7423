#include "game/levels/level/story.h"

#include "game/presentation/cursor.h"

namespace game {

const std::vector<std::string> MAIN_STORY = {
    // first act: in front of the house
    "opn_entrypoint", "dlg_entrypoint_jack1", "get_goodball", "get_amuletelf1", "get_cone1",
    "get_casket", "use_amuletelf1", "win_casket1", "get_goldenfeather", "use_goldenfeather_case",
    "clk_casefeather", "clk_flashback1", "get_paper", "clk_cakepaper", "get_cake", "use_cake",
    "get_cherry", "get_postalcheck", "use_postalcheck", "clk_mailboxpackage", "get_giftknife",
    "get_catfigurine", "use_giftknife_case", "get_thermos", "use_thermos", "dlg_entrypoint_goody",
    "get_elf", "use_elf_window",
    // first act: hall
    "opn_hall", "clk_flashback2", "get_monogram", "get_lockpart1", "get_titmouse", "get_thongs",
    "use_monogram", "get_lighter", "get_lockpart2", "use_lighter", "opn_underfirtreeho",
    "win_underfirtreeho", "use_giftknife_gift", "get_sealingtape", "clk_giftcover",
    "clk_giftletter", "get_bullfinch", "get_cone2", "use_titmouse", "use_bullfinch",
    "get_lockpart3", "get_bunchofrowan", "use_bunchofrowan", "use_cone", "clk_cone", "clk_apples",
    "clk_bunchofrowan", "clk_balloons", "clk_bow", "clk_bow1", "clk_tape", "clk_snow",
    "get_christmaswreath", "get_lockpart4", "use_lockpart",
    // first act: study
    "opn_cabinet", "get_silverwing", "get_coal", "use_catfigurine", "get_snowflake1", "get_photo1",
    "get_butterfly", "get_balerina", "use_silverwing", "get_brokenrackets", "get_bucket",
    "get_wadding", "use_wadding", "use_coal", "use_bucket", "get_snowflake2", "use_snowflake1",
    "use_snowflake2", "win_citymg", "get_photo2", "get_santasrendeer", "use_santasrendeer",
    "get_buttons", "use_buttons", "get_paperdove", "clk_paperdove1", "clk_paperdove2",
    "clk_paperdove3", "get_snowshoespaper", "get_goldenwing", "use_goldenwing", "get_smallaxe",
    "get_photo3", "use_photo", "win_photowall", "clk_photowall", "get_photoadress", "use_smallaxe",
    "get_branch", "clk_brokenrackets", "use_snowshoespaper", "use_branch", "use_sealingtape",
    "clk_selingtape", "use_thongs", "clk_thongs", "get_snowshoes", "use_snowshoes",
    "use_photoadress",
    // first act: street and sledge scene
    "opn_street", "get_solvent", "get_brokenbrush", "use_solvent", "get_needlthreads",
    "get_insulatingtape", "use_insulatingtape", "get_brush", "use_brush", "opn_sledge",
    "win_sledge", "clk_sledge",
    // first act: square before the toy shop
    "opn_nearshop", "get_garland", "win_garland", "use_elf_garland", "get_elfclimber",
    "use_elfclimber", "get_mittens", "use_mittens", "get_coalsscoop", "use_coalsscoop",
    "clk_shopdoor",
    // first act: toy shop
    "opn_shop", "clk_boltinshop", "dlg_shop_michael1", "get_lostwallet", "clk_lostwallet",
    "clk_lostwalletopen", "get_amuletpalette", "get_twocoins", "get_amuletelf2", "use_amuletelf2",
    "win_casket2", "get_snowqueen", "use_snowqueen", "win_icecastle", "get_ironbowl",
    "use_amuletpalette", "get_paints", "use_ironbowl", "get_frozenpitch", "use_frozenpitch",
    "get_stickymass", "use_stickymass", "use_paints", "win_statuemg", "dlg_shop_michael2",
    "get_moneybag1", "use_goldenfeather_shop", "use_paper", "dlg_shop_michael3", "get_alexnote",
    "get_gateskey", "use_gateskey",
    // first act: mansion and knight scene
    "opn_mansion", "use_alexnote", "dlg_mansion_alex1", "get_girlsdoll", "clk_floweronchain",
    "get_floweronchain", "clk_anim", "get_rasp", "use_rasp_worktable", "get_figurwomen",
    "use_rasp_tree", "get_figurboy", "get_scarf", "use_rasp_icecastle", "get_figurmaster",
    "use_figurmaster", "use_figurboy", "use_figurwomen", "win_showcase", "get_knighthelm",
    "use_knighthelm", "opn_knightho", "win_knightho", "use_scarf", "get_sled", "use_sled",
    // first act: river, bubble shooter, brooch and snowball scene
    "opn_river", "use_girlsdoll", "dlg_river_chloe1", "get_brokenbrooch", "get_bluntscates",
    "get_bread", "use_bread", "get_emerald", "get_magnet", "get_button", "use_button", "clk_button",
    "get_goldsprayer", "use_bluntscates", "get_scates", "use_scates", "get_forceps",
    "get_fishingline", "use_fishingline", "get_linedmagnet", "use_linedmagnet_icehole1",
    "clk_linedmagnet1", "use_linedmagnet_icehole2", "clk_linedmagnet2", "use_linedmagnet_icehole3",
    "get_ironpattern", "get_amuletelf3", "use_amuletelf3", "win_casket3", "get_firtree",
    "use_firtree", "use_elf_smallwindow", "win_seedmg", "get_diamond", "use_floweronchain",
    "use_forceps", "use_diamond", "use_emerald", "use_ironpattern", "clk_ironpattern",
    "clk_forceps", "clk_diamond", "clk_emerald", "use_goldsprayer", "clk_brokenbrooch",
    "get_chloebrooch", "use_chloebrooch", "opn_elfho", "win_elfho", "use_goodbrooch",
    "dlg_river_chloe2", "dlg_mansion_alex2", "get_moneybag2", "use_moneybag", "clk_outro1",
    // second act: workshop
    "opn_workshop", "clk_sewingtableanim", "get_pillow", "clk_buffetanim", "clk_buffetcup",
    "get_diarykey", "get_amuletmonequin", "use_pillow", "get_piterdiary", "use_diarykey",
    "win_flashback", "get_amuletelf4", "clk_workshopbertagoldvid", "use_amuletelf4", "win_casket4",
    "get_hatamulet", "use_hatamulet", "use_amuletmonequin", "clk_doortoupopen",
    // second act: landing
    "opn_secondfloor", "get_bell1", "get_tweezers", "use_tweezers_doortodressroom1",
    "get_woodhorse", "use_tweezers_doortodressroom2", "get_candy1", "use_woodhorse", "get_sparkler",
    "get_choppedfigure", "use_sparkler", "get_aflamesparkler", "use_aflamesparkler",
    "use_tweezers_floorshelfs1", "get_angel", "use_tweezers_floorshelfs2", "get_candy2",
    "use_angel", "win_angels", "clk_doortobedroom",
    // second act: bedroom and dots game
    "opn_bedroom", "clk_mouseanim", "get_glue", "get_firurepart", "get_panicleofeathers",
    "use_firurepart", "use_glue", "get_figure", "use_figure", "win_figures", "get_bulb",
    "get_apron", "use_elf_panicleofeathers", "use_apron", "get_elfcleaner", "use_bulb",
    "use_elfcleaner", "get_skewers", "use_skewers", "win_mousemg", "get_mousemessage", "clk_hoof2",
    "clk_hoof", "get_hoof", "use_hoof", "get_loupe", "clk_loupe", "use_loupe", "get_list",
    "use_list", "dlg_workshop_goody2", "get_bell2", "get_mouse", "use_bell1", "use_bell2",
    "win_sound",
    // second act: Thimble Street
    "opn_citystreets", "use_mouse_citystreets", "get_woodhorse2", "get_collar", "use_woodhorse2",
    "get_rope", "get_bear", "use_rope", "get_lead", "use_lead", "get_candy3", "use_christmaswreath",
    "clk_doortojewelryshopopen",
    // second act: jewellery shop, musicians scene and code
    "opn_jewelryshop", "get_puzzle1", "get_fife", "use_fife", "opn_musicansho", "win_musicansho",
    "clk_candyprizeopen", "get_candy4", "get_wolf", "use_bear", "use_wolf", "clk_phonetablecsket",
    "get_whitethreads", "get_amuletelf5", "use_amuletelf5", "win_casket5", "get_horn", "use_horn",
    "get_crown", "get_puzzle2", "use_crown", "get_amuletcake", "use_amuletcake", "use_cherry",
    "get_pretzel", "get_powder", "use_powder", "win_code", "get_clasp", "get_specs", "use_specs",
    "get_candy5", "use_candy", "get_key", "get_torneddiplom", "use_key",
    // second act: dressing room and hats game
    "opn_dressroom", "get_frame", "get_puzzle3", "use_puzzle", "win_tag", "get_pliers",
    "get_hatbase", "use_pliers", "clk_manequinopn", "use_mouse_manequin", "get_ruby",
    "get_diplompart", "use_diplompart", "clk_diplomant_1", "clk_diplomant_2", "clk_diplomant_3",
    "clk_diplomant_4", "clk_diplomant_5", "use_frame", "get_diplom", "use_diplom", "get_feather",
    "get_goldenbuttons", "use_feather", "use_ruby", "use_bells", "use_needlthreads",
    "get_carnivalhat", "use_carnivalhat", "win_hatsmg", "get_camisole1", "get_confectioner",
    "get_goldenthreads",
    // second act: jewellery scene, sketch and end at the sewing table
    "use_confectioner", "get_lily1", "get_mitten", "use_mitten", "get_lily2", "use_lily1",
    "use_lily2", "get_latchkey", "get_camisole2", "use_latchkey", "opn_jewelryho", "win_jewelryho",
    "use_lionpen", "get_oldbook", "get_camisole3", "use_camisole", "clk_camisole", "clk_camisole2",
    "clk_camisole3", "get_sketch", "use_whitethreads", "use_clasp", "use_goldenthreads",
    "use_sketch", "use_goldenbuttons", "use_elf_sewingtable",
    // third act: yard
    "opn_newyard", "dlg_newyard_abigail31", "get_housekey", "use_housekey", "get_amuletelf6",
    "use_amuletelf6", "win_casket6", "get_shell", "use_shell", "get_mosaicbow", "get_sharpteeth",
    "get_toyhouse", "use_sharpteeth_angels", "get_splinter", "use_mosaicbow", "use_splinter",
    "get_firedsplinter", "use_firedsplinter", "clk_newhalldoor1", "clk_newhalldoor2",
    // third act: hall and balcony scene
    "opn_newhall", "get_letterscasket", "get_nimbus", "use_nimbus", "get_balconyhandle",
    "get_seastar1", "use_balconyhandle", "clk_balcony", "opn_winterbalcony", "win_winterbalcony",
    "use_seastar1", "use_seastar2", "win_newfireplace", "get_umbrella", "get_sandpaper",
    "use_elf_umbrella", "get_elfumbrella", "use_elfumbrella", "get_pipebillet", "get_smallwheel",
    "use_sandpaper", "use_sharpteeth_pipebillet", "get_magicpipe", "use_magicpipe", "win_cerber",
    "use_twocoins", "get_casketpart1", "clk_shugar",
    // third act: upper floor
    "opn_floor", "get_casketpart2", "use_pretzel", "get_amuletelf7", "use_amuletelf7",
    "win_casket7", "get_newangel", "win_casket", "use_newangel", "get_oldbook2", "get_boytoy",
    "use_toyhouse", "use_boytoy", "get_casketpart3", "get_drumstick", "use_casketpart",
    "get_hinrletter", "get_toytrain", "use_oldbook", "use_oldbook2", "use_hinrletter",
    "clk_newfireplace1", "clk_newfireplace2", "get_abigailletter1", "clk_flashback31",
    "get_griffonhead", "get_railroadpart", "use_griffonhead", "win_atticdoor",
    // third act: attic and train scene
    "opn_attic", "get_humanform", "clk_openangryoven", "get_recipecookies", "get_bakingtray",
    "use_railroadpart", "use_toytrain", "use_elf_railroad", "opn_train", "win_train",
    "clk_trainelfreturn", "use_beargirl", "get_dough", "get_funnyracoon", "use_funnyracoon",
    "clk_boxwithtoys1", "clk_boxwithtoys2", "clk_boxwithtoys3", "clk_boxwithtoys4", "get_spoon",
    "get_faceprint", "use_spoon", "get_sugarspoon", "get_newbutton1", "use_recipecookies",
    "use_humanform", "use_dough", "use_sugarspoon", "use_faceprint", "get_ovencookies",
    "use_ovencookies", "get_abigailletter2", "clk_flashback32", "get_dragon1", "get_newbutton2",
    "use_newbutton", "clk_newbutton1", "clk_newbutton2", "get_dragon2", "use_dragon1",
    "use_dragon2", "clk_doortobackyard",
    // third act: back yard and maze
    "opn_backyard", "clk_startclimbs", "get_harefoot", "get_ball1", "get_mosaicmoon",
    "use_harefoot", "use_drumstick", "get_clockworkmouse", "get_mosaicsun", "use_mosaicmoon",
    "use_mosaicsun", "get_mousekey", "get_ball2", "use_smallwheel", "use_mousekey",
    "get_mouseready", "use_mouseready", "win_labyrinth", "get_slapstick", "get_ovalframe",
    "use_slapstick", "get_ball3", "use_ball", "get_nippers", "use_nippers_arbourroof",
    "get_abigailletter3", "clk_flashback33", "use_abigailletter", "get_fullcasket",
    "use_fullcasket", "dlg_newyard_abigail32", "get_oldphoto", "get_map", "use_map", "win_snowpath",
    // third act: chapel and arbour scene
    "opn_chapel", "get_crystalflower", "use_crystalflower", "opn_icearbour", "win_icearbour",
    "use_nippers_childrenstruck", "get_stovepart", "get_truck", "use_stovepart", "get_cookiesready",
    "use_oldphoto", "get_photoboy", "use_photoboy", "use_truck", "use_cookiesready",
    "dlg_chapel_jack31", "get_jackalbum", "use_jackalbum", "dlg_newyard_abigail33",
    // third act: final battle
    "clk_vidonopenfight", "use_goodball", "win_fight", "clk_outro3"};

const std::vector<LevelTask> MAIN_TASKS = {
    // first act
    {"dlg_entrypoint_jack1"},
    {"clk_flashback1"},
    {"opn_cabinet"},
    {"win_photowall"},
    {"dlg_shop_michael1"},
    {"dlg_shop_michael3"},
    {"dlg_mansion_alex1"},
    {"dlg_river_chloe1"},
    {"dlg_river_chloe2"},
    // second act
    {"opn_workshop"},
    {"clk_workshopbertagoldvid"},
    {"clk_mouseanim"},
    {"dlg_workshop_goody2"},
    {"get_clasp"},
    {"get_sketch", "opn_newyard"},
    // third act
    {"dlg_newyard_abigail31"},
    {"get_letterscasket"},
    {"use_casketpart"},
    {"get_abigailletter1"},
    {"get_abigailletter2"},
    {"get_abigailletter3"},
    {"dlg_newyard_abigail32"},
    {"dlg_chapel_jack31"},
    {"clk_vidonopenfight"}};

const std::vector<Companion> MAIN_COMPANIONS = {{"get_elf", "elf", Cursor::ELF},
                                                {"get_mouse", "mouse", Cursor::MOUSE},
                                                {"use_elf_sewingtable", "elf", Cursor::ELF}};

} // namespace game
