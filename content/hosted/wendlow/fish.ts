import { curve } from '../../../v2/src/packages/write';
import { HURT_SECONDS, hurtFilm, SWIM_SECONDS, swimFilm, swimFrames } from '../art/fish-rows';
import { aura } from '../art/auras';
import { lockNode } from '../game/fish-marks';
import { clip, pictures, prefab, type Row } from '../bundle/rows';
import { animation, node, sprite, type Branch } from '../bundle/tree';

const CLIPS = 'animation/fish';
const LIGHT = 'texture/fish/lights/court';
export const courtLight = aura('#ff5a2a', '#ffd24a');

/** A fish of its own picture, on a light that turns. */
function alone(name: string, number: number): Row[] {
  const body = `Fish_${number}`;
  const stem = `${CLIPS}/${name}/Fish_${name}`;
  return [
    clip(`${stem}_swim`, { duration: SWIM_SECONDS, loop: true, films: swimFilm(body) }),
    clip(`${stem}_hurt`, { duration: HURT_SECONDS, films: hurtFilm(body) }),
    prefab(
      `prefab/fish/Fish${name}`,
      node(`Fish${name}`, animation(`${stem}_swim`, `${stem}_hurt`), [
        node('MagicLight', { opacity: 170 }, sprite(LIGHT), animation(`${CLIPS}/CourtLight`)),
        node('fish', sprite(swimFrames(body)[0]!)),
      ]),
    ),
  ];
}

/** Places for several fish of one kind, which others put into the slots named "fish". */
export const PLACES = {
  BigThree: [
    [0, 72],
    [-78, -48],
    [78, -48],
  ],
  BigFour: [
    [-72, 62],
    [72, 62],
    [-72, -62],
    [72, -62],
  ],
  Wheel: [[0, 0]],
} as const satisfies Readonly<Record<string, readonly (readonly [x: number, y: number])[]>>;

type SetName = keyof typeof PLACES;

const set = (name: SetName): Row => {
  const slots = PLACES[name].map(([x, y], i): Branch =>
    node(`Slot_${i}`, { at: [x, y], scale: 1.1 }, [node('fish', sprite(swimFrames('Fish_3')[0]!))]),
  );
  const light = node('MagicLight', { opacity: 150, scale: 0.76 }, sprite(LIGHT), animation(`${CLIPS}/CourtLight`));
  return prefab(
    `prefab/fish/Fish${name}`,
    node(`Fish${name}`, [light, ...slots, ...(name === 'Wheel' ? [lockNode] : [])]),
  );
};

/** The game's rare fish: an envelope, sets of fish on one light, and the beast of the deep. */
export const WENDLOW_FISH: readonly Row[] = [
  ...pictures('texture/fish/lights', { court: [460, 460, courtLight] }),
  clip(`${CLIPS}/CourtLight`, { duration: 12, loop: true, curves: { '': [curve('angle', { 0: 0, 12: -360 })] } }),
  ...alone('RedEnvelope', 18),
  ...alone('Boss', 22),
  ...(Object.keys(PLACES) as SetName[]).map(set),
  // Holds the mark of the lock.
  prefab('prefab/fish/FishBonus29', node('FishBonus29', [lockNode])),
];
