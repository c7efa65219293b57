/*
 * Turns each entry of the cast into a skin picture, a surface and a model with its bones, clips
 * and hit nodes. One side view, drawn flat and tinted, serves both as the texture and as the
 * outline of the hull, so that picture and body fit. Spine, hull and hit box all follow from one
 * length, which grows with the symbol's number, and the clips move the spine by its bones' names.
 */
import { component, vec3, type MeshPiece } from '../../../v2/src/packages/write';
import { drawSwimmer, swimmer } from '../../hosted/art/swimmer';
import { skin, type Row } from '../../hosted/bundle/rows';
import { hullOf, trimmed } from '../../hosted/models/hull';
import { surface } from '../../hosted/models/surfaces';
import { picture, type Canvas } from '../../kit';
import { model, type ModelClip, type BoneMoves } from '../build/model';
import { RUNNING_LIGHT } from '../build/lustre';
import { plain, type Vector } from '../build/nodes';
import { deepened } from '../look';
import { CAST, radiusOf, type Swimmer } from './cast';

export const PLAIN = 'effect/plain';
/** Dots for each unit of the sea: screens show up to two. */
const FINE = 1.6;
/**
 * Shares of the length, head first. For a fish of 100 the first bone lies 26 ahead of the middle
 * and the last 43 behind it. The hull is given the same list.
 */
const SPINE = [0.76, 0.6, 0.45, 0.3, 0.17, 0.07];
const boneAt = (i: number) => `Spine${i + 1}`;

export const symbolPath = (symbol: number): string => `battle/3d/prefab/Symbol/Fish_${String(symbol).padStart(2, '0')}`;
export const lengthOf = (symbol: number): number => radiusOf(symbol) * 2.1 + 18;

/** From the side, looking right. */
export const portrait = ({ creature, hue, light }: Swimmer, length: number): Canvas => {
  // The canvas measures two lengths each way with the fish in its middle, so that fins have room
  // before the empty border is trimmed.
  const size = length * FINE;
  const drawn = trimmed(
    picture(size * 2, size * 2, (pen) => {
      pen.translate(size, size);
      drawSwimmer(pen, swimmer(creature, length, { scale: FINE }), 0);
    }),
  );
  // Turned before the light is added, so that the light keeps the colour the cast gives it.
  const turned = hue
    ? picture(drawn.width, drawn.height, (pen) => {
        pen.filter = `hue-rotate(${hue}deg)`;
        pen.drawImage(drawn, 0, 0);
      })
    : drawn;
  return deepened(turned, light);
};

/** What is drawn along x swims along z. */
export const ahead = (piece: MeshPiece): MeshPiece => {
  const points = Array.from(piece.points);
  // A quarter turn about the upright axis: (1, 0, 0) becomes (0, 0, 1). It is no mirroring, so
  // triangles keep the side they face.
  for (let i = 0; i < points.length; i += 3) [points[i], points[i + 2]] = [-points[i + 2]!, points[i]!];
  return { ...piece, points };
};

const STEPS = 12;

/** A wave that runs down a spine and grows on the way; it begins anew where it ends. */
export function waving(
  count: number,
  seconds: number,
  degrees: number,
  { beats = 1, roll = 0, name = boneAt } = {},
): Record<string, BoneMoves> {
  return Object.fromEntries(
    Array.from({ length: count }, (_, bone) => {
      const behind = bone / count;
      const turn = Object.fromEntries(
        Array.from({ length: STEPS * beats + 1 }, (__, step): [number, Vector] => {
          const share = step / (STEPS * beats);
          // Bones farther back lag: the fourth of six is at 0.5 and runs 0.36 of a wave late. With
          // whole beats the last key equals the first.
          const wave = Math.sin((share * beats - behind / 1.4) * 2 * Math.PI);
          const lean = bone === 0 ? roll * Math.sin(share * 2 * Math.PI) : 0;
          // The head swings against the tail. At 24 degrees the first bone reaches 8.4 the other
          // way, and the last of six about 19.
          return [share * seconds, [0, degrees * (bone === 0 ? -0.35 : behind ** 1.2) * wave, lean]];
        }),
      );
      return [name(bone), { turn }];
    }),
  );
}

/** It rolls over, sinks a little and grows small. */
export const DYING_SECONDS = 0.9;
export const dying = (count: number, at: Vector): ModelClip => ({
  seconds: DYING_SECONDS,
  bones: {
    ...waving(count, DYING_SECONDS, 34, { beats: 3 }),
    [boneAt(0)]: {
      turn: { 0: [0, 0, 0], 0.2: [-12, 20, 40], 0.5: [8, -10, 150], [DYING_SECONDS]: [0, 30, 200] },
      at: { 0: at, 0.2: [at[0], at[1] + 26, at[2]], [DYING_SECONDS]: [at[0], at[1] - 10, at[2]] },
      scale: { 0: [1, 1, 1], 0.15: [1.15, 1.15, 1.15], 0.55: [0.9, 0.9, 0.9], [DYING_SECONDS]: [0.05, 0.05, 0.05] },
    },
  },
});

/** Where a fish is hit and locked. Readers take both as offsets from its place. */
export const targets = (length: number, high: number, wide = high): ReturnType<typeof plain>[] => [
  plain('BoxNode', {
    components: [component('cc.BoxCollider', { center: vec3(0, 0, 0), size: vec3(wide, high, length) })],
  }),
  plain('LockNode', { at: [0, high * 0.2, 0], components: [component('LockSymbolComponent')] }),
];

const fish = (look: Swimmer, symbol: number): Row[] => {
  const path = symbolPath(symbol);
  const length = lengthOf(symbol);
  const { thickness = 0.13, bend = 24, stroke = 1 + symbol * 0.04 } = look;
  let drawn: Canvas | undefined;
  const side = () => (drawn ??= portrait(look, length));
  const texture = `${path}/skin`;
  const place = (i: number) => (SPINE[i]! - 0.5) * length;
  const first: Vector = [0, 0, place(0)];
  const bones = Object.fromEntries(
    SPINE.map((_, i) => [
      boneAt(i),
      i === 0 ? { at: first } : { parent: boneAt(i - 1), at: [0, 0, place(i) - place(i - 1)] as const },
    ]),
  );
  return [
    skin(texture, side),
    surface(texture, look.gilded ? RUNNING_LIGHT : PLAIN, 'clear'),
    model({
      path,
      skin: texture,
      bones,
      // The trimmed picture is measured in dots, so this scale brings its width back to exactly
      // one length.
      limbs: () => {
        const { width } = side();
        return [
          { piece: ahead(hullOf(side(), { thickness, bones: SPINE, scale: length / width, origin: [0.5, 0.5] })) },
        ];
      },
      clips: {
        Idle: { seconds: stroke, loop: true, bones: waving(SPINE.length, stroke, bend, { roll: 5 }) },
        Die: dying(SPINE.length, first),
      },
      beside: () => targets(length, length * 0.45),
    }),
  ];
};

/**
 * The place in the cast becomes the symbol's number, so moving an entry changes its path, length
 * and default stroke.
 */
export const FISH: readonly Row[] = CAST.flatMap(fish);
