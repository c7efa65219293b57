/*
 * Describes the chest-opening dialog: the chest, the card of a prize, a scrolling list of prizes
 * and a row of share buttons. The motions name their target by its number in the tree, and several
 * of them drive the same chest node, one for each stage of the opening. BOX_PANEL combines tree
 * and clips and adds the chest pictures; BOX_CLIPS is derived from it and from the same motions,
 * so it has to follow.
 */
import { evenKeys, panelClips, panelEffects, panelNodes, part, type PanelMotion } from '../build/panels';
import type { OriginalPanelSpec } from '../records/panel';
import { HOST } from './hostPictures';

const SCREEN = [1280, 720] as const;

/**
 * Takes two numbers, id for the plate and id + 1 for its label, so the number after each id passed
 * in must stay free: 78 also uses 79, and 87 also uses 88.
 */
const button = (id: number, name: string, x: number, caption: string) =>
  part(id, name, [x, 0], [170, 74], { scale: 0.9, picture: HOST.grounding29 }, [
    part(id + 1, 'label', [0, 0], [150, 44], { text: [caption, 40] }),
  ]);

/**
 * The scrolled content is anchored at its left edge and placed at -350, half of the view's width
 * of 700, so it begins flush with the view and grows to the right when it is widened. The share
 * buttons and the tabs text lie at nearly the same height, 277 and 278, and the share screen
 * starts hidden.
 */
const tree = part(1, 'baoxiang_kaiqi', [640, 360], SCREEN, {}, [
  part(2, 'bg', [0, 0], SCREEN, { picture: HOST.baoxiangbeijing }),
  // The template of one prize; it stands far outside the dialog.
  part(7, 'it_template', [-163, -2391], [135, 175], {}, [
    part(8, 'bg', [0, 0], [135, 175], { picture: HOST.kapian }),
    part(11, 'icon0', [0, -16], [100, 100], { scale: 0.7 }),
    part(14, 'count', [0, 56], [120, 32], { text: ['111', 28] }),
    part(17, 'times', [0, -72], [120, 24], { text: ['', 20] }),
  ]),
  part(21, 'item', [140, 222], [700, 240], {}, [
    part(22, 'tips', [-180, -96], [320, 32], { text: ['Mở được vật phẩm sau: ', 28] }),
    part(26, 'scroll_view', [0, 0], [700, 360], {}, [
      part(27, 'view', [0, 0], [700, 360], {}, [part(28, 'content', [-350, 0], [700, 180], { anchor: [0, 0.5] })]),
      part(33, 'scrollBar', [0, 170], [800, 20], { alpha: 0, hidden: true }, [
        part(34, 'bar', [-318.1, 10], [828.1, 20], { anchor: [0, 1] }),
      ]),
    ]),
  ]),
  part(47, 'bxkqicon', [-352, -92], [341, 341], {}, [
    part(48, 'tishi', [120, -120], [50, 50], { picture: HOST.tishi, hidden: true }, [
      part(49, 'num', [0, 0], [44, 34], { text: ['2', 30] }),
    ]),
    part(54, 'New Particle', [0, 0], [0, 0], { scale: 2, particle: 'resources/dialog/baoxiang_kaiqi.prefab#55' }),
    part(57, 'boxname', [0, 190], [320, 44], { text: ['', 40] }),
  ]),
  part(63, 'icon', [-370, -60], [225, 242], { picture: HOST.kapian }, [
    part(64, 'icon0', [0, -20], [140, 140]),
    part(67, 'count', [0, 84], [200, 34], { text: ['111', 30] }),
    part(70, 'times', [0, -100], [200, 28], { text: ['111', 24] }),
  ]),
  part(76, 'share_screen', [0, 0], SCREEN, { hidden: true }, [
    part(77, 'btns', [0, 277], [400, 80], {}, [
      button(78, 'ok', -105, 'Xác nhận '),
      button(87, 'xuanyao', 105, 'Chia sẻ '),
    ]),
  ]),
  part(100, 'tabs', [0, 278], [400, 32], { text: ['Click màn hình tiếp tục ', 25] }),
]);

const PULSE = evenKeys(2, 1, 0.8, 1);
/**
 * The first 0.4 is the length in seconds, the second the starting scale: the chest grows from 0.4
 * past its full size to 1.1 and settles at 1.
 */
const SWELL = evenKeys(0.4, 0.4, 1.1, 1);

/**
 * The final y of box_item_01, 222, repeats the place of node 21 in the tree, so moving that node
 * means changing the key as well. box_02 begins and ends at rotation 0, which lets it repeat
 * without a jerk.
 */
const MOTIONS: Readonly<Record<string, PanelMotion>> = {
  box_item_01: { node: 21, duration: 0.5, props: { y: evenKeys(0.5, 420, 222), opacity: evenKeys(0.5, 0, 255) } },
  box_01: { node: 47, duration: 0.4, props: { scaleX: SWELL, scaleY: SWELL } },
  box_02: { node: 47, duration: 0.6, repeats: true, props: { rotation: evenKeys(0.6, 0, 4, -4, 0) } },
  box_03: { node: 47, duration: 0.3, props: { scaleY: evenKeys(0.3, 1, 0.85, 1.05, 1) } },
  box_04: { node: 47, duration: 0.3, props: { opacity: evenKeys(0.3, 255, 0) } },
  box_card_01: { node: 63, duration: 0.4, props: { scaleX: evenKeys(0.4, 0, 1) } },
  any_key: { node: 100, duration: 2, sample: 60, repeats: true, props: { scaleX: PULSE, scaleY: PULSE } },
};

/**
 * With satisfies the record is checked but keeps its own inferred type, so boxFrames remains
 * readable on it. That list counts from zero: baoxiang1 is entry 0 and baoxiang8 is entry 7.
 */
export const BOX_PANEL = {
  source: 'resources/dialog/baoxiang_kaiqi.prefab',
  root: 1,
  nodes: panelNodes(tree),
  clips: panelClips('box', MOTIONS),
  /** The chests by rank. */
  boxFrames: [
    HOST.baoxiang1,
    HOST.baoxiang2,
    HOST.baoxiang3,
    HOST.baoxiang4,
    HOST.baoxiang5,
    HOST.baoxiang6,
    HOST.baoxiang7,
    HOST.baoxiang8,
  ].map(({ uuid }) => uuid),
} satisfies OriginalPanelSpec & { boxFrames: readonly string[] };

export const BOX_CLIPS = panelEffects('box', BOX_PANEL, 'res/ani_clip/dialog', MOTIONS);
