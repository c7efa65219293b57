/*
 * Maps picture names of the help in game 7001 to functions that draw them, all in the sea theme.
 * The symbols are read once at import and cut into pay-table pages, while a picture is drawn only
 * when its function is called. Sizes and positions are written out by hand in the entries.
 */
import { sourcePack } from '../../v2/src/numeric/source-packs';
import { picture, type Canvas } from '../kit';
import { closeButton } from '../interface/battle-hud';
import * as help from '../interface/help';
import { SEA } from '../interface/theme';
import { FROST, SUPER_FROST } from './weapons-7001';

const { symbols } = sourcePack(7001);
/**
 * Gives back a function, so nothing is drawn yet. A page takes four symbols: page(2) shows those
 * at indexes 8 to 11. The file numbers skip 6, so PayTable7 is page(5), with indexes 20 to 23, and
 * PayTable8 is page(6).
 */
const page = (index: number) => () => help.payTable(SEA, symbols.slice(index * 4, index * 4 + 4));

/** The pictures of the help pages, by the names of the help tables. */
export const HELP_7001: Readonly<Record<string, () => Canvas>> = {
  GP_Mask_png: () => picture(8, 8, (pen) => pen.fillRect(0, 0, 8, 8)),
  Battle_Help_Board_png: () => help.helpBoard(SEA, 920, 520),
  Battle_Help_BTN01_png: closeButton,
  Battle_Help_Menu_BTN01_png: () => help.helpTab(SEA, false),
  Battle_Help_Menu_BTN02_png: () => help.helpTab(SEA, true),
  Battle_Help_BTN_png: () => help.helpArrow(SEA),
  Battle_Help_Item01_png: () => help.pageDot(SEA, true),
  Battle_Help_Item_png: () => help.pageDot(SEA, false),

  Battle_Help_PayTable1_png: page(0),
  Battle_Help_PayTable2_png: page(1),
  Battle_Help_PayTable3_png: page(2),
  Battle_Help_PayTable4_png: page(3),
  Battle_Help_PayTable5_png: page(4),
  Battle_Help_PayTable7_png: page(5),
  Battle_Help_PayTable8_png: page(6),

  Battle_Help_GameFeature7_01_png: () => help.featureGun(SEA, FROST, 190, 230),
  Battle_Help_GameFeature7_02_png: () => help.featureGun(SEA, SUPER_FROST, 190, 230),
  Battle_Help_GameFeature1_01_7001_png: () => help.featureCreature(SEA, '火炮蟹', 190, 190),
  Battle_Help_GameFeature1_02_7001_png: () => help.featureCreature(SEA, '钻头蟹', 190, 190),
  Battle_Help_GameFeature4_01_png: () => help.featureCreature(SEA, '招财金蟾', 200, 200),
  // Three names share one creature; the third picture differs in its width, 450 instead of 250.
  Battle_Help_GameFeature3_01_png: () => help.featureCreature(SEA, '幸运转盘', 250, 200),
  Battle_Help_GameFeature3_02_png: () => help.featureCreature(SEA, '幸运转盘', 250, 200),
  Battle_Help_GameFeature3_03_png: () => help.featureCreature(SEA, '幸运转盘', 450, 200),

  Battle_Help_Info1_cn_png: () => help.interfacePage(SEA, [[FROST, 225, 180], [SUPER_FROST, 150, 180]]),
  Battle_Help_Info2_cn_png: () => help.interfacePage(SEA, [['auto', 62, 214], ['lock', 352, 214], ['menu', 352, 302]]),
  Battle_Help_Info3_cn_png: () => help.interfacePage(SEA, [['sound', 108, 162], ['help', 108, 256], ['home', 108, 344]]),
};
