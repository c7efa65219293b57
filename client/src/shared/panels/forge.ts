/*
 * Describes the weapon upgrade panel in three branches: the weapon with four material cards around
 * it, the information column, and the sparks. The branches are built as constants first, with
 * costs and charm nested in the information column, and FORGE_PANEL hangs them under one root.
 * Numbers are handed out by hand with gaps, because the small builders claim further numbers after
 * the one they are given. The single motion finds the sparks by number 193.
 */
import {
  evenKeys,
  panelClips,
  panelEffects,
  panelNodes,
  part,
  type PanelMotion,
  type PanelTree,
} from '../build/panels';
import type { OriginalPanelSpec } from '../records/panel';
import { HOST } from './hostPictures';

/**
 * Serves both as the source of the panel and as the first half of each particle reference, so the
 * two stay in step.
 */
const SOURCE = 'resources/prefab/weapon/upgrade_duanzao.prefab';
/**
 * Flips a part left to right; inside a parent that is flipped too, the two cancel out.
 */
const MIRRORED = [-1, 1] as const;

/**
 * What differs between two material cards. The id opens a block of numbers: the card takes id, id
 * + 1, id + 4, id + 9 and id + 12, so a card with id 3 reaches up to 15 and the next can start at
 * 19.
 */
interface Card {
  id: number;
  at: PanelTree['at'];
  size: PanelTree['size'];
  /**
   * Shown as it stands, such as 60/100; nothing here splits or computes it.
   */
  count: string;
  /** The right cards; a left one is mirrored as a whole and its text mirrored back. */
  left?: boolean;
  /**
   * Flips the background picture alone. On a left card this undoes the flip of the card, -0.9
   * times -1 being 0.9, so the picture appears as drawn.
   */
  mirroredGround?: boolean;
}

/** A material with how many of it there are. */
const material = ({ id, at, size, count, left, mirroredGround }: Card) =>
  part(id, left ? 'wqdz2' : 'wqdz1', at, size, { scale: left ? [-0.9, 0.9] : 0.9 }, [
    part(id + 1, 'bg', [0, 0], [122, 204], { picture: HOST.duanzaoka, ...(mirroredGround && { scale: MIRRORED }) }),
    part(id + 4, 'grounding43', [0, -28], [118, 118], { scale: MIRRORED, picture: HOST.duanzaokuang }),
    part(id + 9, 'yunshiicon', [0, -28], [90, 90], { picture: HOST.yunshiicon }),
    part(id + 12, 'count', [0, 62], [110, 28], { text: [count, 24], ...(left && { scale: MIRRORED }) }),
  ]);

/**
 * The cards stand in mirrored pairs, 163 to either side of the weapon's middle. The size of a card
 * is just its own box: the lower pair says 44 by 13 yet carries the same 122 by 204 background, as
 * the pictures inside have sizes of their own.
 */
const weapon = part(2, 'weapon', [-180, 66], [278, 500], {}, [
  material({ id: 3, at: [163, -130], size: [122, 204], count: '60/100', mirroredGround: true }),
  material({ id: 19, at: [-163, -130], size: [122, 204], count: '60/100', mirroredGround: true, left: true }),
  material({ id: 35, at: [163, 85], size: [44, 13], count: '60/100' }),
  material({ id: 51, at: [-163, 85], size: [44, 13], count: '6000/1000', left: true }),
  part(67, 'dizuo', [0, 144], [446, 162], { picture: HOST.dizuo }),
  part(70, 'wuqisj2', [-96, -235], [22, 22], { picture: HOST.wuqisj2 }),
  part(73, 'wuqisj2', [96, -235], [22, 22], { picture: HOST.wuqisj2 }),
  part(76, 'up', [0, -74], [406, 354], { picture: HOST.up }),
  part(79, 'wpBullet', [0, -60], [33, 72], { picture: HOST.wpBullet }),
  part(82, 'pao', [0, 113], [100, 150], { anchor: [0.5, 1] }),
  part(84, 'jrtjgrounding1', [0, -235], [286, 48], { picture: HOST.jrtjgrounding1 }),
  part(87, 'wpName', [-3, -235], [200, 40], { text: ['忍之焰', 36] }),
]);

/**
 * Scales multiply down the tree: the icon is 90 wide, scaled by 0.8 itself and by 0.8 through its
 * frame, so it shows at 57.6. Three labels share one name, which leaves the number as the way to
 * tell them apart. The checkmark starts hidden, so the toggle begins unticked.
 */
const costs = part(135, 'a4', [0, 92], [340, 150], { picture: HOST.wuqipifu3 }, [
  part(136, 'grounding43', [-110, 0], [118, 118], { scale: 0.8, picture: HOST.grounding43 }, [
    part(137, 'yunshiicon', [0, 0], [90, 90], { scale: 0.8, picture: HOST.yunshiicon }),
  ]),
  part(144, 'New Label', [-110, 58], [100, 24], { text: ['60/100', 20] }),
  part(147, 'New Label', [50, -20], [180, 24], { text: ['使用陨石100%成功', 20] }),
  part(150, 'New Label', [50, 14], [200, 30], { text: ['Tháng này đã điểm danh      ngày, quà nhận thêm: ', 25] }),
  part(154, 'New Toggle', [140, 52], [40, 40], { scale: 0.7 }, [
    part(155, 'Background', [0, 0], [40, 40], { picture: HOST.xuanzedi }, [
      part(156, 'checkmark', [0, 0], [40, 40], { picture: HOST.xuanze, hidden: true }),
    ]),
  ]),
]);

/**
 * Two groups of 150 stand 80 to either side of the middle, which leaves a gap of 10 between them:
 * one ends at -5, the other starts at 5.
 */
const charm = part(166, 'meili', [0, -110], [340, 70], {}, [
  part(167, 'layout', [-80, 0], [150, 30], {}, [
    part(168, 'key', [-36, 0], [103, 28], { picture: HOST.meilizhi }),
    part(171, 'value', [48, 0], [60, 28], { text: ['2000', 26] }),
  ]),
  part(176, 'nextlayout', [80, 0], [150, 30], {}, [
    part(177, 'mlzjt', [-50, 0], [35, 28], { picture: HOST.mlzjt }),
    part(180, 'key', [-10, 0], [103, 28], { picture: HOST.xiaymeilizhi, hidden: true }),
    part(183, 'value', [30, 0], [60, 28], { text: ['2000', 26] }),
  ]),
]);

/**
 * The plates 95 and 117 are siblings of the rows a1 and a3, not their parents, and merely share
 * their places, so moving a row means moving its plate too. The price is anchored at its left
 * edge, so a longer number grows away from the diamond picture.
 */
const info = part(94, 'info', [329, 32], [361, 520], { picture: HOST.duanzaoxinxi }, [
  part(95, 'wuqipifu1', [0, -210], [340, 80], { picture: HOST.wuqipifu1 }),
  part(98, 'a1', [0, -210], [300, 44], {}, [
    part(99, 'pre0', [-66, 0], [140, 40], { text: ['Rèn đến', 36] }),
    part(103, 'after0', [72, 0], [130, 40], { text: ['1100倍', 36] }),
  ]),
  part(109, 'shengjiicon', [0, 216], [170, 74], { picture: HOST.shengjiicon }, [
    part(110, 'wqdzdzfront', [0, 0], [128, 44], { picture: HOST.wqdzdzfront }),
  ]),
  part(117, 'wuqipifu3', [0, -40], [340, 60], { picture: HOST.wuqipifu3 }),
  part(120, 'a3', [0, -40], [300, 50], {}, [
    part(121, 'New Label', [-70, 0], [140, 34], { text: ['Tiêu hao', 30] }),
    part(125, 'zuanshi', [24, 0], [88, 78], { scale: 0.5, picture: HOST.zuanshi }),
    part(128, 'price', [52, 0], [80, 28], { anchor: [0, 0.5], text: ['60', 24] }),
  ]),
  part(132, 'desc', [0, 172], [300, 34], { text: ['成功率：60%', 30] }),
  costs,
  charm,
]);

/**
 * The emitter's reference points at the number after the node's own: node 194 names entry 195 of
 * the prefab. That number must therefore not go to another part.
 */
const sparks = (id: number, name: string, at: PanelTree['at']) =>
  part(id, name, at, [0, 0], { particle: `${SOURCE}#${id + 1}` });

/**
 * Starts hidden as a whole; the four emitters sit near the corners of a rectangle around the
 * weapon.
 */
const effect = part(193, 'effect', [-186, 15], [0, 0], { hidden: true }, [
  sparks(194, 'piao', [-236, -96]),
  sparks(197, 'piao2', [230, -94]),
  sparks(200, 'piao3', [-241, 99]),
  sparks(203, 'piao1', [235, 98]),
]);

/**
 * The active key at frame 0 is needed because the node starts hidden; without it the fade from 255
 * to 0 would run unseen.
 */
const MOTIONS: Readonly<Record<string, PanelMotion>> = {
  duanzaook: { node: 193, duration: 1.5, props: { active: [{ frame: 0, value: 1 }], opacity: evenKeys(1.5, 255, 0) } },
};

export const FORGE_PANEL: OriginalPanelSpec = {
  source: SOURCE,
  root: 1,
  nodes: panelNodes(part(1, 'upgrade', [640, 360], [1020, 500], {}, [weapon, info, effect])),
  clips: panelClips('forge', MOTIONS),
};

export const FORGE_CLIPS = panelEffects('forge', FORGE_PANEL, 'res/ani_clip/weapon', MOTIONS);
