import { node, type Text } from '../build/nodes';
import type { OriginalNodeSpec } from '../records/look';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { TOP } from './pictures';

interface Purse {
  id: number;
  name: string;
  x: number;
  width: number;
  press: string;
  icon: readonly [id: number, picture: RecoveredSpriteFrame];
  amount: Pick<Text, 'id' | 'size'> & { node: number };
  end: readonly [id: number, name: 'add' | 'help'];
}

/** A plate for an amount, with an icon on its left end and a small button on its right end. */
function purse({ id, name, x, width, press, icon, amount, end }: Purse): OriginalNodeSpec {
  const { node: amountNode, ...text } = amount;
  const parts = [
    node(icon[0], 'icon', [66, 66], { at: [20 - width / 2, 1], picture: icon[1] }),
    node(end[0], end[1], [40, 40], { at: [width / 2 - 22, 0], picture: TOP[end[1]] }),
    node(amountNode, 'amount', [width - 104, 40], {
      at: [5, 0],
      colour: [255, 232, 150],
      text: { text: '—', line: text.size + 2, ...text },
    }),
  ];
  const children = parts.toSorted((a, b) => a.id - b.id);
  return node(id, name, [width, 52], { at: [x, 0], picture: TOP.purse, press }, children);
}

/**
 * The player bar. Both clients hide the charm and the diamonds; the player and the coins are their way to the profile.
 */
export const TOP_BAR = node(1, 'top', [970, 100], { at: [485, 50] }, [
  purse({
    id: 3,
    name: 'charm',
    x: 484,
    width: 190,
    press: 'go2CharmDescript',
    icon: [6, TOP.charm],
    amount: { node: 11, size: 22 },
    end: [17, 'help'],
  }),
  node(20, 'player', [300, 88], { at: [-319, 0], press: 'go2PlayerInfo' }, [
    node(23, 'plate', [236, 52], { at: [32, 0], picture: TOP.name_plate }),
    node(26, 'head', [72, 72], { at: [-106, 0], picture: TOP.head }),
    node(29, 'head_frame', [88, 88], { at: [-106, 0], picture: TOP.head_frame }),
    node(33, 'nickname', [178, 36], { at: [38, 0], text: { text: '玩家', size: 22, line: 24, align: 0 } }),
  ]),
  purse({
    id: 39,
    name: 'gold',
    x: -15,
    width: 250,
    press: 'go2StoreGold',
    icon: [42, TOP.coin],
    amount: { node: 46, size: 30 },
    end: [50, 'add'],
  }),
  purse({
    id: 53,
    name: 'diamond',
    x: 247,
    width: 220,
    press: 'go2StoreDiamond',
    icon: [56, TOP.diamond],
    amount: { node: 63, id: 65, size: 30 },
    end: [59, 'add'],
  }),
]);
