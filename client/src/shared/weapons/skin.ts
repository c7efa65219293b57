/*
 * Builds the cannon skin page as one constant node tree. Its left half shows a battle scene at
 * reduced scale, made of layers that share one size, scale and corner, above a clipped strip for
 * icons; the right half holds the card. The templates and the fish are part of the tree too, but
 * their coordinates put them far outside the page. Ids need only be unique and do not follow the
 * order of the children.
 */
import { node } from '../build/nodes';
import { BUTTONS_TAB, STARS_TAB } from './skinTabs';
import { CLIPS } from './clips';
import { WEAPONS } from './pictures';

const SCREEN = [1280, 720] as const;
/**
 * Shrinks 1280 x 720 to 652.8 x 367.2, which the frame of 660 x 375 just encloses. The offsets in
 * `previewLayer` follow from it: half the width is 326.4, and 80 - 183.6 = -103.6 puts the lower
 * edge level with that of `layer1`. A new scale needs new offsets.
 */
const PREVIEW_SCALE = 0.51;
/** Middle of the left half, which holds the preview above the strip of icons. */
const LEFT = -195;

/** A layer of the preview. It hangs on its lower left corner, so that battle places hold in it. */
const previewLayer = (id: number, name: string, children: readonly ReturnType<typeof node>[] = []) =>
  node(id, name, SCREEN, { at: [LEFT - 326.4, -103.6], anchor: [0, 0], scale: PREVIEW_SCALE, mask: true }, children);

/**
 * Places here are screen coordinates from the lower left corner. x 640 is the middle of the screen
 * and lands on `LEFT`: -195 - 326.4 + 640 x 0.51 = -195. The two buttons stand 140 to either side
 * of it.
 */
const cannon = previewLayer(22, 'weaponNode', [
  node(23, 'animation34', [270, 270], { at: [640, 110] }),
  node(21, 'bg', [226, 126], { at: [640, 60], picture: WEAPONS.paotai }),
  node(27, 'sp', [100, 150], { at: [640, 90], anchor: [0.5, 0] }),
  node(29, 'laser_power_bar', [193, 39], { at: [860, 40], picture: WEAPONS.jiguangtiao, press: 'onLaserFireReady' }, [
    node(30, 'bar', [193, 39]),
    node(33, 'ani', [0, 0], { hidden: true }),
  ]),
  node(42, 'lvl_lbl', [73, 32], { at: [640, 24], text: { text: '1000', size: 32 } }),
  node(45, 'bnt_sub', [68, 63], { at: [500, 40], picture: WEAPONS.jian, fill: 'sliced' }),
  node(48, 'bnt_add', [68, 63], { at: [780, 40], picture: WEAPONS.jia, fill: 'sliced' }),
]);

/**
 * `content` hangs by its top edge at 62, half the view's height, so rows added to it extend
 * downwards and the view's mask cuts them off. The scroll bar's edges of -63 make it taller than
 * the strip: 124 + 126 = 250.
 */
const icons = node(77, 'icons', [640, 124], { at: [LEFT, -196] }, [
  node(
    78,
    'scrollBar',
    [12, 250],
    { at: [314, 0], hidden: true, colour: [238, 217, 227], edges: { right: 0, top: -63, bottom: -63 } },
    [node(79, 'bar', [10, 30], { at: [0, 110], colour: [236, 241, 245] })],
  ),
  node(85, 'view', [640, 124], { mask: true }, [node(84, 'content', [640, 124], { at: [0, 62], anchor: [0.5, 1] })]),
]);

/** Templates stand outside the page; a controller copies them. */
const iconTemplate = node(93, 'iconitem', [120, 115], { at: [1698, -206], press: 'onClickSelectWeapon' }, [
  node(94, 'bg', [118, 118], { picture: WEAPONS.tubiaodi }),
  node(97, 'icon', [81, 86], { picture: WEAPONS.tubiao }),
  node(100, 'select', [114, 114], { picture: WEAPONS.xuanzhong, plays: [CLIPS.chosen] }),
  node(104, 'own', [59, 48], { at: [30, -34], colour: [255, 194, 0], picture: WEAPONS.yiyongyou }),
  node(107, 'active', [30, 30], { at: [46, 46], picture: WEAPONS.tishi }),
]);

/**
 * The middle piece, 13 high, is stretched ninefold to 117 and so reaches up to 58.5. The head, 51
 * high at 70, begins at 44.5; the overlap keeps the joint closed.
 */
const tongueTemplate = node(113, 'bullet_6', [46, 150], { at: [1500, 0], hidden: true }, [
  node(114, 'mid', [21, 13], { scale: [1, 9], picture: WEAPONS.shetou }),
  node(117, 'head', [33, 51], { at: [0, 70], picture: WEAPONS.shetoujian }),
]);

/**
 * Has the place and size of the page's first `bg`, so its children count from the middle of that
 * backing. Its left edge, 334 - 190 = 144, stays clear of the preview's frame, which ends at -195
 * + 330 = 135.
 */
const card = node(121, 'item05', [380, 493], { at: [334, -16] }, [
  node(122, 'bg', [360, 88], { at: [0, 150], picture: WEAPONS.biaotidi, fill: 'sliced' }),
  node(125, 'bullet', [33, 72], { at: [0, 90], hidden: true, picture: WEAPONS.zidan }),
  node(128, 'weapon', [100, 150], { at: [0, 40] }),
  node(130, 'bg2', [190, 47], { at: [0, 150], picture: WEAPONS.mingzidi, fill: 'sliced' }),
  node(133, 'name', [170, 32], { at: [0, 150], colour: [255, 146, 17], text: { text: '忍之焰', size: 32 } }),
]);

/** The cannon skin page: a preview over the icon strip on the left, the chosen cannon's card on the right. */
export const SKIN = node(1, 'skin', [980, 540], {}, [
  node(2, 'bg', [380, 493], { at: [334, -16], picture: WEAPONS.bggrounding, fill: 'sliced' }),
  node(5, 'layer1', SCREEN, { at: [LEFT, 80], scale: PREVIEW_SCALE, picture: WEAPONS.layer1 }),
  previewLayer(8, 'gameNode'),
  previewLayer(11, 'bulletNode'),
  cannon,
  node(55, 'wqpfgrounding', [660, 375], { at: [LEFT, 80], picture: WEAPONS.wqpfgrounding, fill: 'sliced' }),
  node(58, 'cqljicon', [85, 88], { at: [LEFT - 270, 210], picture: WEAPONS.cqljicon, press: 'onSkinDraw' }, [
    node(59, 'active', [27, 27], { at: [34, 32], picture: WEAPONS.tishi }),
    node(62, 'free', [71, 71]),
  ]),
  node(69, 'tpcion', [80, 88], { at: [LEFT + 270, 210], picture: WEAPONS.tpcion, press: 'onSkinVote' }),
  node(74, 'bg', [660, 128], { at: [LEFT, -196], picture: WEAPONS.bggrounding, fill: 'sliced' }),
  icons,
  iconTemplate,
  tongueTemplate,
  card,
  node(14, 'fish', [82, 65], { at: [1673, -571], picture: WEAPONS.yu, holds: [CLIPS.fishSwim] }),
  node(137, 'New ToggleGroup', [390, 74], { at: [334, 193.6], edges: { top: 39.4 } }, [BUTTONS_TAB, STARS_TAB]),
]);
