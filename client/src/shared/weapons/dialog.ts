/*
 * Builds the node tree of the weapon dialog as constant data: a close button, a hidden pop-up for
 * a new level, and a panel with two tabs whose `content` node is left empty. Smaller trees are
 * made first and then hung into `DIALOG`. Positions count from the parent's middle with y upwards,
 * and handlers are given by name only. Ids must stay unique throughout the tree, also between the
 * separately built parts.
 */
import { node } from '../build/nodes';
import type { OriginalNodeSpec } from '../records/look';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { CLIPS } from './clips';
import { BUTTON_SKIN, FRAME, WEAPONS } from './pictures';

const BLACK = [0, 0, 0] as const;
/**
 * Shared by the panel, its background, the page holder and the loading cover, so they keep one
 * size. Children placed at its rim have this size worked into their numbers: the tab bar, 74 high,
 * stands at 310 - 37 = 273.
 */
const PANEL = [1068, 620] as const;
/**
 * Stretches a node over its whole parent. Where a node has both `at` and `edges`, the two describe
 * one place and must be changed together: the pop-up's tip, 40 high and 137 above the bottom of a
 * box of 500, stands at -250 + 137 + 20 = -93.
 */
const ALL_EDGES = { left: 0, right: 0, top: 0, bottom: 0 };

/** The pop-up that tells of a new cannon level. */
const newLevel = node(8, 'new_wp', [500, 500], { hidden: true }, [
  node(9, 'ani', [237, 237], { scale: 2, picture: WEAPONS.guangxiao, plays: [CLIPS.halo] }),
  node(13, 'tip', [360, 40], {
    at: [0, -93],
    edges: { centreX: 0, bottom: 137 },
    text: { text: '新的等级，恭喜您！', size: 40 },
  }),
  node(17, 'opt', [386, 100], { at: [0, -180], hidden: true, edges: { centreX: 0, bottom: 20 } }, [
    node(18, 'shengjiicon_1', [166, 70], { at: [-100, 0], picture: WEAPONS.shengjiicon, press: 'closeSelf' }, [
      node(19, 'New Label', [96, 32], { colour: BLACK, text: { text: '算了吧', size: 32 } }),
    ]),
    node(28, 'shengjiicon', [170, 74], { at: [100, 0], picture: BUTTON_SKIN, press: 'onGo2Game' }, [
      node(29, 'New Label', [128, 32], { colour: BLACK, text: { text: '前往渔场', size: 32 } }),
    ]),
  ]),
  node(42, 'a1', [389, 50], { at: [0, 210], scale: 0.6, edges: { centreX: 0, top: 25 } }, [
    node(43, 'beilvfront', [225, 37], { at: [-82, 0], picture: WEAPONS.beilvfront }),
    node(46, 'pre0', [15, 32], { at: [60, 0], text: { text: '1', size: 32 } }),
    node(49, 'shengjijiantou', [35, 28], { at: [100, 0], picture: WEAPONS.jiantou }),
    node(53, 'after0', [24, 32], { at: [140, 0], text: { text: '2', size: 32 } }),
  ]),
  node(59, 'charm', [160, 30], { at: [0, 160] }, [
    node(60, 'mlzfront', [103, 36], { at: [-28, 0], picture: WEAPONS.mlzfront }),
    node(63, 'mlz0', [47, 28], { at: [56, 0], text: { text: '+90', size: 28, align: 0 } }),
  ]),
]);

/**
 * Each caption has the same node name, so only the id tells them apart.
 */
const caption = (
  id: number,
  size: readonly [number, number],
  at: readonly [number, number],
  picture: RecoveredSpriteFrame,
) => node(id, 'swl_0', size, { at, picture });

/**
 * Two tabs of 534 fill the 1068 of the panel, with centres at -267 and 267. The first tab's
 * checkmark is mirrored by a scale of -1, which would also mirror its caption; that caption
 * therefore carries -1 itself and reads the right way round. This is why it is built with `node`
 * and not with `caption`, which takes no scale. The second checkmark is not mirrored, so only its
 * small ornament is flipped.
 */
const tabs = node(82, 'New ToggleGroup', [1068, 74], { at: [0, 273], edges: { centreX: 0, top: 0 } }, [
  node(83, 'toggle1', [534, 67], { at: [-267, 0] }, [
    node(84, 'Background', [534, 67], {}, [
      caption(85, [81, 39], [0, 0], WEAPONS.wuqi_0),
      node(88, 'active', [27, 27], { at: [60, 16], picture: WEAPONS.tishi, hidden: true }),
    ]),
    node(92, 'checkmark', [534, 67], { scale: [-1, 1], picture: WEAPONS.tydk7, fill: 'sliced' }, [
      node(93, 'tydk6', [76, 22], { at: [0, -24], picture: WEAPONS.tydk6 }),
      node(96, 'swl_0', [87, 45], { scale: [-1, 1], picture: WEAPONS.wuqi_1 }),
    ]),
  ]),
  node(104, 'toggle2', [534, 67], { at: [267, 0] }, [
    node(105, 'Background', [65, 107], {}, [
      caption(106, [81, 39], [0, 0], WEAPONS.pifu_0),
      node(109, 'active', [27, 27], { at: [60, 16], picture: WEAPONS.tishi }),
    ]),
    node(113, 'checkmark', [534, 67], { picture: WEAPONS.tydk7, fill: 'sliced' }, [
      node(114, 'tydk6', [76, 22], { at: [0, -24], scale: [-1, 1], picture: WEAPONS.tydk6 }),
      caption(117, [87, 45], [0, 0], WEAPONS.pifu_1),
    ]),
  ]),
]);

/** One ornament in four corners, mirrored to point outwards. */
const corners: readonly OriginalNodeSpec[] = [
  node(133, 'tydk1', [78, 70], { at: [-485, 200], scale: [-1, 1], picture: FRAME.corner }),
  node(136, 'tydk1', [78, 70], { at: [485, 200], picture: FRAME.corner }),
  node(139, 'tydk1', [78, 70], { at: [-485, -260], scale: [-1, -1], picture: FRAME.corner }),
  node(142, 'tydk1', [78, 70], { at: [485, -260], scale: [1, -1], picture: FRAME.corner }),
];

/** The weapon dialog's shell: a panel with two tabs around an empty page. */
export const DIALOG = node(1, 'weapon_dialog', [1280, 720], { at: [640, 360], edges: ALL_EDGES }, [
  node(2, 'closeBtn', [65, 65], {
    at: [580, 300],
    picture: FRAME.close,
    edges: { right: 27.5, top: 27.5 },
    press: 'closeSelf',
  }),
  newLevel,
  node(71, 'panel', PANEL, { at: [0, -14], holds: [CLIPS.panelIn] }, [
    node(72, 'bg', PANEL, { picture: FRAME.panel, fill: 'sliced', edges: ALL_EDGES }),
    node(76, 'btdk_2', [1068, 74], {
      at: [0, 273],
      picture: FRAME.tabBar,
      fill: 'sliced',
      edges: { centreX: 0, top: 0 },
    }),
    node(79, 'wqfront', [59, 35], { at: [0, 273], edges: { top: 19.5 } }),
    tabs,
    node(128, 'tydk5', [4, 67], { at: [0, 273], picture: WEAPONS.tydk5 }),
    node(131, 'content', PANEL, { edges: ALL_EDGES }),
    ...corners,
    node(145, 'bggrounding', [1020, 520], { at: [0, -30], hidden: true, picture: WEAPONS.bggrounding, fill: 'sliced' }),
    node(148, 'page_loading', PANEL, { alpha: 180 / 255, edges: ALL_EDGES }, [
      node(149, 'icon', [95, 96], { picture: WEAPONS.jiazai }),
    ]),
  ]),
]);
