/*
 * Builds the node trees of two neighbouring tabs, one to equip or buy the chosen cannon and one to
 * raise its stars. In both, a press on `normal` carries onSelectLabel with '0' or '1', while
 * `select` holds the tab's content; only the second tab starts with `select` hidden. `price`,
 * `raise` and `stars` are built as the module loads and hung in further down, so they have to
 * stand above their users. The number that opens a node call differs for every node, which is why
 * `descriptionLine` takes its three as arguments.
 */
import { node } from '../build/nodes';
import { CLIPS } from './clips';
import { BUTTON_SKIN, WEAPONS } from './pictures';

/**
 * Red, green and blue. Several nodes are handed the same array, so `as const` keeps typed code
 * from changing one and recolouring the others.
 */
const GREEN = [40, 71, 15] as const;
const BROWN = [90, 29, 13] as const;
const BLUE = [0, 75, 159] as const;
/**
 * Flips left and right; twice gives the plain picture again, as -1 × -1 = 1. It turns positions
 * too: `stars` at 97.5 inside the mirrored `select` lands at -97.5, which with the tab's own 97.5
 * makes 0. The first tab reaches the same middle with -97.5 + 97.5.
 */
const MIRRORED = [-1, 1] as const;
/** Equip, equipped and buy stand in one place; one of them shows at a time. */
const BUTTON_PLACE = [103.5, -443.6] as const;

/** One line of a cannon's description, to be copied. */
const descriptionLine = (item: number, star: number, desc: number) =>
  node(item, 'item', [180, 20], { at: [97.5, -250], hidden: true }, [
    node(star, 'star', [43, 42], { at: [-100, 0], scale: 0.5, picture: WEAPONS.xingxing }),
    node(desc, 'desc', [160, 20], {
      at: [-80, 10],
      anchor: [0, 1],
      colour: BLUE,
      text: { text: '', size: 20, line: null, align: 0, valign: 0, wrap: true },
    }),
  ]);

/**
 * Amount and coin start hidden while the red caption shows. The caption lies across the amount's
 * place, so showing both would print one over the other.
 */
const price = node(168, 'p', [148, 80], {}, [
  node(169, 'price', [80, 32], { at: [20, 0], hidden: true, text: { text: '1000', size: 32 } }),
  node(172, 'New Sprite', [47, 47], { at: [-48, 0], hidden: true, picture: WEAPONS.jinbi }),
  node(175, 'la', [128, 32], { colour: [255, 0, 0], text: { text: '非卖限定', size: 32 } }),
  node(179, 'unlock', [0, 33], { colour: GREEN, text: { text: '', size: 26 } }),
]);

/** The chosen cannon: equip or buy it. */
export const BUTTONS_TAB = node(138, 'toggle1', [195, 74], { at: [-97.5, 0] }, [
  node(139, 'normal', [195, 55], { picture: WEAPONS.yeqian_0, fill: 'sliced', press: ['onSelectLabel', '0'] }, [
    node(140, 'swl_2', [62, 35], { picture: WEAPONS.shuxing_0 }),
  ]),
  node(147, 'select', [195, 55], { picture: WEAPONS.yeqian_1, fill: 'sliced' }, [
    node(148, 'remain_time', [0, 26], { at: [97.5, -390], colour: GREEN, text: { text: '', size: 26 } }),
    node(151, 'equipBtn', [170, 74], { at: BUTTON_PLACE, hidden: true, picture: BUTTON_SKIN, press: 'equipWeapon' }, [
      node(152, 'zhuangbeifront', [120, 45], { colour: GREEN, text: { text: 'Trang bị ', size: 32 } }),
    ]),
    node(160, 'alreadyBtn', [170, 74], { at: BUTTON_PLACE, hidden: true, picture: BUTTON_SKIN }, [
      node(161, 'yozhuangbeifront', [120, 40], { colour: GREEN, text: { text: 'Đã trang bị ', size: 32 } }),
    ]),
    node(
      167,
      'levelupBtn',
      [170, 74],
      { at: BUTTON_PLACE, picture: BUTTON_SKIN, press: 'buyWeapon', holds: [CLIPS.priceShake] },
      [price],
    ),
    descriptionLine(189, 190, 193),
    node(197, 'desc', [180, 200], { at: [97.5, -290] }),
    node(199, 'layout', [166, 22], { at: [97.5, -190] }, [
      node(200, 'jszjmlz', [134, 26], { at: [-16, 0], picture: WEAPONS.jszjmlz }),
      node(203, 'value', [32, 26], { at: [67, 0], text: { text: '20', size: 26 } }),
    ]),
    node(208, 'swl_1', [58, 31], { picture: WEAPONS.shuxing_1 }),
  ]),
]);

/**
 * The caption for the highest level and the group with the cost share the middle of the button.
 * The group lets its text, icon and number be shown or hidden as one. The number is anchored at
 * its left end, so more digits grow away from the icon.
 */
const raise = node(242, 'panel_charge', [170, 71], { at: [0, -200], picture: WEAPONS.shengjiicon, press: 'starUp' }, [
  node(243, 'active', [27, 27], { at: [74, 26], hidden: true, picture: WEAPONS.tishi }),
  node(246, 'max_level', [135, 32], { colour: BROWN, text: { text: '已达最高级', size: 26 } }),
  node(249, 'node', [0, 0], {}, [
    node(250, 'text', [120, 26], { at: [0, 14], colour: BROWN, text: { text: '升星', size: 26 } }),
    node(254, 'zuanshi', [88, 78], { at: [-30, -14], scale: 0.35, picture: WEAPONS.zuanshi }),
    node(257, 'num', [100, 28], {
      at: [-8, -14],
      anchor: [0, 0.5],
      colour: BROWN,
      text: { text: '999', size: 28, align: 0 },
    }),
  ]),
]);

/**
 * The edges of `progress` repeat its position: scaled by 0.85 it is 224.4 wide, which leaves (380
 * - 224.4) / 2 = 77.8 at the right, and 246.5 + 90 - 14.45 = 322.05 below. Change size, scale,
 * place and edges together.
 */
const stars = node(224, 'shengxing', [380, 493], { at: [97.5, -210], scale: MIRRORED }, [
  node(225, 'bg', [360, 170], { at: [0, 140], picture: WEAPONS.biaotidi, fill: 'sliced' }),
  node(228, 'wuqilj_13', [74, 60], { at: [0, 160], picture: WEAPONS.wuqilj_13 }),
  node(
    231,
    'progress',
    [264, 34],
    { at: [0, 90], scale: 0.85, picture: WEAPONS.jindudi, fill: 'sliced', edges: { right: 77.8, bottom: 322.05 } },
    [
      node(232, 'bar', [255, 26], { picture: WEAPONS.jindu, fill: 'bar' }),
      node(235, 'time', [60.06, 32], { colour: [107, 40, 0], text: { text: '0/100', size: 24, line: 32 } }),
    ],
  ),
  raise,
  descriptionLine(265, 266, 269),
  node(273, 'desc', [180, 200], { at: [0, -40] }),
]);

/** Raise the chosen cannon's stars. The tab is the first one mirrored, so its content is mirrored back. */
export const STARS_TAB = node(214, 'toggle2', [195, 74], { at: [97.5, 0] }, [
  node(
    215,
    'normal',
    [195, 55],
    { scale: MIRRORED, picture: WEAPONS.yeqian_0, fill: 'sliced', press: ['onSelectLabel', '1'] },
    [node(216, 'swl_2', [61, 33], { scale: MIRRORED, picture: WEAPONS.shengxing_0 })],
  ),
  node(223, 'select', [202, 55], { scale: MIRRORED, hidden: true, picture: WEAPONS.yeqian_1, fill: 'sliced' }, [
    stars,
    node(277, 'swl_1', [57, 29], { scale: MIRRORED, picture: WEAPONS.shengxing_1 }),
  ]),
]);
