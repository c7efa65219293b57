import { TORVANE_AIM_DATA } from '../../v2/src/combat/TorvaneAimData';
import type { SourcePackSymbol } from '../../v2/src/records/source-pack';
import { keys } from '../rig/motion';
import { artsOf, type Clip, type Motion, type Part, type Rig } from '../rig/rig';
import { roaring } from './animals/beast';
import { creature } from './catalogue';
import type { Creature } from './creature';
import { petrifiable } from './stone';

/** How much longer a creature is than the box in which shots touch it. */
const REACH = 1.16;

/** Frames in which a screen dragon crosses the stage. */
const SCREEN_FLIGHT = TORVANE_AIM_DATA.duration;

/** A symbol's armature with the clips that its table row asks for. */
export function symbolRig(symbol: SourcePackSymbol, frameRate: number, scale = 1): Rig {
  const { moveLabelName: swim, dieLabelName: die, stoneLabelName: stone } = symbol.sourceSymbol;
  const { width } = symbol.geometry.collider;
  const plain = creature(symbol.name, (width * REACH) / scale);
  const made = stone === swim ? plain : petrifiable(plain, stone);
  const frames = symbol.sourceSymbol.isDragon
    ? SCREEN_FLIGHT
    : Math.round(frameRate * Math.min(1.8, 0.75 + width / 190));
  const clips: Record<string, Clip> = {
    [swim]: { frames, moves: made.swim },
    ...made.clips,
    ...SPECIAL[symbol.key]?.(made, frames),
  };
  if (die !== swim) clips[die] = { frames: frameRate, moves: { ...made.swim, Root: dying } };
  return { name: armatureOf(symbol), frameRate, parts: rooted(made.parts), clips };
}

const armatureOf = ({ art }: SourcePackSymbol) =>
  art.type === 'dragonbones' ? art.config.armatureName : art.config.clipName;

/** Hangs the whole creature on one joint, so that it can be shaken and shrunk. */
const rooted = (parts: readonly Part[]): Part[] => [
  { name: 'Root', bare: true },
  ...parts.map((part) => (part.parent ? part : { ...part, parent: 'Root' })),
];

const dying: Motion = (share) => {
  const { scaleX = 1 } = keys([0, {}], [0.12, { scaleX: 1.16 }], [0.6, { scaleX: 1.04 }], [1, { scaleX: 0.7 }])(share);
  return {
    turn: Math.sin(share * 44) * 9 * (1 - share),
    x: Math.sin(share * 61) * 4 * (1 - share),
    scaleX,
    scaleY: scaleX,
  };
};

/** Clips that a single symbol has beyond the common ones. */
const SPECIAL: Readonly<Record<string, (made: Creature, frames: number) => Record<string, Clip>>> = {
  // The boss walks four times, roars once and walks on: its reader knows both lengths.
  dragon7001_102: (made) => ({
    swim: { frames: 39, moves: made.swim },
    atk: { frames: 38, moves: roaring(made, 18 / 38) },
  }),
  // Its cannon grows with the player's own.
  dragon7001_201: (made, frames) => {
    const load = made.parts.find(({ name }) => name === 'Load')!;
    const guns = artsOf(load)
      .map(([name]) => name)
      .filter((name) => !name.endsWith('_Stone'));
    const levels = guns.map((show, i): [string, Clip] => [
      `swim_LV${i + 1}`,
      { frames, moves: { ...made.swim, Load: (share) => ({ ...made.swim['Load']?.(share), show }) } },
    ]);
    return Object.fromEntries(levels);
  },
};
