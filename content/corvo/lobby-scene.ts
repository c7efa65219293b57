import { AssetObject, size, vec2 } from '../../v2/src/packages/write';
import { piece } from './build/pieces';

interface Placed {
  readonly at?: readonly [x: number, y: number, z?: number];
  readonly size?: readonly [w: number, h: number];
  readonly children?: readonly AssetObject[];
}

/** A node whose place stands in one list, as readers of this scene expect it. Its y runs up from the middle. */
function placed(
  name: string,
  { at: [x, y, z = 0] = [0, 0], size: box = [0, 0], children = [] }: Placed = {},
): AssetObject {
  const node = new AssetObject('cc.Node', {
    _name: name,
    _parent: null,
    _children: children,
    _contentSize: size(...box),
    _anchorPoint: vec2(0.5, 0.5),
    _trs: [x, y, z, 0, 0, 0, 1, 1, 1, 1],
  });
  for (const child of children) child.fields._parent = node;
  return node;
}

/** Where a card shows the stakes of its tier, seen from its middle. */
export const STAKES = { at: [0, -104], size: [190, 40] } as const;
export const ENTER = { at: [0, -214], size: [250, 74] } as const;

const card = (x: number, z: number) =>
  placed('Option', { at: [x, 18, z], size: [230, 330], children: [placed('BetRangeTxt', STAKES)] });

/** Three cards in a ring: the chosen one in front, the others behind it to its right and left. */
export const LOBBY_SCENE = piece(
  'lobby scene',
  () => null,
  ({ bundle }) => {
    const canvas = placed('Canvas', {
      size: [960, 540],
      children: [
        placed('OptionGroup', { children: [card(0, 20), card(330, -130), card(-330, -130)] }),
        placed('EnterBtn', ENTER),
        placed('LockOptionImg', { at: [0, 236], size: [300, 52] }),
      ],
    });
    bundle.scene('scene/Lobby', [canvas]);
  },
  'main',
);
