import { node } from '../build/nodes';
import type { OriginalNodeSpec } from '../records/look';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { TOP } from './pictures';

/**
 * The numbers of the bar's nodes. They can't be chosen: whoever shows a recorded hall finds its parts by them, and so do the
 * fonts of its labels. They rise in the order in which the nodes are painted.
 */
export const TOP_NODES = {
  bar: 1,
  charm: { plate: 3, icon: 6, amount: 11, end: 17 },
  player: { box: 20, plate: 23, head: 26, frame: 29, nickname: 33 },
  gold: { plate: 39, icon: 42, amount: 46, end: 50 },
  diamond: { plate: 53, icon: 56, end: 59, amount: 63 },
} as const;

/** Labels have numbers of their own, which are as fixed. */
export const TOP_LABELS = { charm: 12, nickname: 34, gold: 47, diamond: 65 } as const;

interface Purse {
  readonly x: number;
  readonly width: number;
  readonly press: string;
  readonly icon: RecoveredSpriteFrame;
  /** Of the amount's text. */
  readonly size: number;
  /** The small button. */
  readonly end: 'add' | 'help';
}

/** A plate for an amount, with an icon on its left end and a small button on its right end. */
function purse(name: 'charm' | 'gold' | 'diamond', { x, width, press, icon, size, end }: Purse): OriginalNodeSpec {
  const ids = TOP_NODES[name];
  const parts = [
    node(ids.icon, 'icon', [66, 66], { at: [20 - width / 2, 1], picture: icon }),
    node(ids.end, end, [40, 40], { at: [width / 2 - 22, 0], picture: TOP[end] }),
    node(ids.amount, 'amount', [width - 104, 40], {
      at: [5, 0],
      colour: [255, 232, 150],
      text: { id: TOP_LABELS[name], text: '—', size, line: size + 2 },
    }),
  ];
  const children = parts.slice().sort((a, b) => a.id - b.id);
  return node(ids.plate, name, [width, 52], { at: [x, 0], picture: TOP.purse, press }, children);
}

const { player } = TOP_NODES;

/**
 * The player bar. Both clients hide the charm and the diamonds; the player and the coins are their way to the profile.
 */
export const TOP_BAR = node(TOP_NODES.bar, 'top', [970, 100], { at: [485, 50] }, [
  purse('charm', { x: 484, width: 190, press: 'go2CharmDescript', icon: TOP.charm, size: 22, end: 'help' }),
  node(player.box, 'player', [300, 88], { at: [-319, 0], press: 'go2PlayerInfo' }, [
    node(player.plate, 'plate', [236, 52], { at: [32, 0], picture: TOP.name_plate }),
    node(player.head, 'head', [72, 72], { at: [-106, 0], picture: TOP.head }),
    node(player.frame, 'head_frame', [88, 88], { at: [-106, 0], picture: TOP.head_frame }),
    node(player.nickname, 'nickname', [178, 36], {
      at: [38, 0],
      text: { id: TOP_LABELS.nickname, text: '玩家', size: 22, line: 24, align: 0 },
    }),
  ]),
  purse('gold', { x: -15, width: 250, press: 'go2StoreGold', icon: TOP.coin, size: 30, end: 'add' }),
  purse('diamond', { x: 247, width: 220, press: 'go2StoreDiamond', icon: TOP.diamond, size: 30, end: 'add' }),
]);
