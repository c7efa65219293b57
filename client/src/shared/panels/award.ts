/*
 * Describes the prize dialog as data: a tree of numbered parts, two looping motions and a set of
 * bindings. Motions and bindings point at parts by number alone, so renumbering a part means
 * changing those entries too. AWARD_PANEL joins the tree, the clips and the bindings, and
 * AWARD_CLIPS is built last because it needs that finished panel together with the same motions.
 */
import { evenKeys, panelClips, panelEffects, panelNodes, part, type PanelMotion } from '../build/panels';
import type { OriginalPanelSpec } from '../records/panel';
import { PLAYER } from './playerPictures';

const BROWN = [61, 25, 5] as const;
const DIMMED = [167, 167, 167] as const;

const button = (id: number, name: string, x: number, caption: string) =>
  part(id, name, [x, 0], [170, 74], { scale: 0.9, picture: PLAYER.grounding29 }, [
    part(id + 1, 'label', [0, 0], [150, 40], { text: [caption, 30], colour: BROWN }),
  ]);

/**
 * The hdjlgrounding picture is used twice to make one symmetric plate: each copy is 216 wide and
 * stands 108 off the centre, so they meet at x 0, and the one on the right is flipped. Two rows
 * share the name items, so the bindings must tell them apart by the numbers 16 and 28.
 */
const tree = part(1, 'award_dialog', [640, 360], [1280, 720], {}, [
  part(2, 'normalAwardEffect', [0, -130], [237, 237], { scale: 1.7, picture: PLAYER.lingqu_bg }),
  part(6, 'l', [108, -110], [216, 135], { scale: [-1, 1], picture: PLAYER.hdjlgrounding }),
  part(9, 'r', [-108, -110], [216, 135], { picture: PLAYER.hdjlgrounding }),
  part(12, 'jianglifront', [0, -120], [240, 69], { picture: PLAYER.jianglifront }),
  part(15, 'itemParent', [0, 120], [640, 230], {}, [
    part(16, 'items', [0, -61], [118, 107], { colour: DIMMED }, [
      part(17, 'it1', [0, 0], [118, 118], { picture: PLAYER.grounding43 }, [
        part(18, 'sp', [0, 0], [81, 86], { picture: PLAYER.yu0 }),
        part(21, 'num', [45.2, 34.6], [90, 28], { anchor: [1, 0.5], text: ['', 24], rightAligned: true }),
      ]),
    ]),
    part(28, 'items', [0, 61], [640, 107], { colour: DIMMED }),
  ]),
  part(33, 'tab', [0, 278], [400, 32], { text: ['Click màn hình tiếp tục ', 25], colour: [235, 186, 32] }),
  part(38, 'share_screen', [0, 0], [1280, 720], {}, [
    part(39, 'btns', [0, 277], [400, 80], {}, [
      button(40, 'ok', -105, 'Xác nhận '),
      button(49, 'xuanyao', 105, 'Chia sẻ '),
    ]),
  ]),
]);

/**
 * Played at speed 0.1, these 25/24 seconds last about 10.4 real seconds.
 */
const TURN = 25 / 24;
/**
 * The last scale equals the first, so the repeating motion has no jump.
 */
const PULSE = evenKeys(2, 1, 0.8, 1);

const MOTIONS: Readonly<Record<string, PanelMotion>> = {
  /** The rays behind the prize turn once in ten seconds. */
  award_dialog: { node: 2, duration: TURN, speed: 0.1, repeats: true, props: { rotation: evenKeys(TURN, 0, 359) } },
  any_key: { node: 33, duration: 2, sample: 60, repeats: true, props: { scaleX: PULSE, scaleY: PULSE } },
};

export const AWARD_PANEL: OriginalPanelSpec = {
  source: 'resources/dialog/award_dialog.prefab',
  root: 1,
  nodes: panelNodes(tree, true),
  clips: panelClips('award', MOTIONS),
  bindings: {
    node: 1,
    awardDisplay: 16,
    awardDisplay2: 28,
    effect: 2,
    templateItem: 17,
    shareNode: 38,
    tab: 33,
  },
};

export const AWARD_CLIPS = panelEffects('award', AWARD_PANEL, 'res/ani_clip/common', MOTIONS);
