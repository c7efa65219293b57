/*
 * Builds a small board whose slots are empty parts for others to fill. The slots hang from the
 * board, so the clips move the board alone and the slots follow.
 */
import { glow, panel, type Skin } from '../kit';
import { keys } from '../rig/motion';
import { art, type Motion, type Part, type Rig } from '../rig/rig';

const grow: Motion = keys([0, { scaleX: 0.1, scaleY: 0.1 }], [0.6, { scaleX: 1.14, scaleY: 1.14 }], [1, {}]);
/**
 * Growth played backwards: it swells to 1.14 at 0.4 and ends at a tenth of its size.
 */
const shrink: Motion = (share) => grow(1 - share);
const hop: Motion = keys(
  [0, {}],
  [0.3, { scaleX: 1.25, scaleY: 1.25 }],
  [0.6, { scaleX: 0.94, scaleY: 0.94 }],
  [1, {}],
);

/** The board of free shots beside a cannon. The client hangs words and digits into the slots, the first on top. */
export function countBoard(
  name: string,
  skin: Skin,
  slots: readonly string[],
  clips: { in: string; idle: string; out?: string; again?: string },
): Rig {
  const face = art(-62, -46, 124, 92, (pen) => {
    glow(pen, 0, 0, 60, skin.top, 0.5);
    panel(pen, { x: -54, y: -38, w: 108, h: 76 }, { skin, radius: 18, rim: 5 });
  });
  // There are places for two slots at most, and a single one sits in the middle.
  const heights = slots.length > 1 ? [-18, 14] : [0];
  // The last two clips exist only if they are given a name; spreading an absent one adds nothing.
  return {
    name,
    frameRate: 30,
    parts: [
      { name: 'Board', art: face },
      ...slots.map((slot, i): Part => ({ name: slot, parent: 'Board', at: [0, heights[i]!] })),
    ],
    clips: {
      [clips.in]: { frames: 12, moves: { Board: grow } },
      [clips.idle]: { frames: 30 },
      ...(clips.out && { [clips.out]: { frames: 10, moves: { Board: shrink } } }),
      ...(clips.again && { [clips.again]: { frames: 16, moves: { Board: hop } } }),
    },
  };
}
