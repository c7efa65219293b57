import { effectNode, keysAt } from '../build/motion';
import { picture, spriteMap } from '../build/sprites';
import { CANNONS } from '../cannons/rows';
import type { RecoveredEffectClip, WeaponMotionLibrary } from '../records/motion';
import type { RecoveredSpriteFrame } from '../records/sprite';
import { CANNON_PARTS } from './cannons/pictures';
import { MUZZLES } from './weapons/motion-pictures';

const SAMPLE = 30;
const keys = keysAt(SAMPLE);
const DURATION = 12 / SAMPLE;
const FLASH_SECONDS = 4 / SAMPLE;

/** A shot from the catalogue's picture of it. */
function shot(id: number, size: readonly [width: number, height: number]): RecoveredSpriteFrame {
  const { bullet: url } = CANNONS.find((cannon) => cannon.id === id)!;
  const name = url.slice(url.lastIndexOf('/') + 1, url.lastIndexOf('.'));
  return picture({ set: 'bullet', name, url, size, origin: 'original-current-weapon' });
}

const SHOTS: Readonly<Record<number, RecoveredSpriteFrame>> = {
  1: shot(1, [40, 70]),
  2: shot(2, [48, 84]),
  3: shot(3, [52, 84]),
  4: shot(4, [44, 80]),
  5: shot(5, [50, 84]),
  6: shot(6, [50, 84]),
  7: shot(7, [57, 99]),
  8: CANNON_PARTS.zidanppt,
  9: shot(9, [15, 107]),
  14: shot(14, [52, 90]),
  15: shot(15, [46, 96]),
};

/** Cannons without a fire of their own borrow one. */
const FIRES: Readonly<Record<number, readonly RecoveredSpriteFrame[]>> = {
  ...MUZZLES,
  3: MUZZLES[4],
  9: MUZZLES[1],
  14: MUZZLES[5],
  15: MUZZLES[7],
};

/** The shot flies with its head first; for a moment the fire that drove it out is around it. */
function bulletClip(id: number): RecoveredEffectClip {
  const fire = FIRES[id]!;
  const frames = fire.map(({ uuid }, index) => ({ at: (index * FLASH_SECONDS) / fire.length, frame: uuid }));
  const props = { active: keys({ 0: 1, [FLASH_SECONDS * SAMPLE]: 0 }) };
  return {
    name: `bullet${id}`,
    duration: DURATION,
    speed: 1,
    sample: SAMPLE,
    nodes: [
      effectNode('fire', -1, { initialFrame: fire[0]!.uuid, frames, props }),
      effectNode('bullet', -1, { initialFrame: SHOTS[id]!.uuid, trimmed: true }),
    ],
  };
}

const ids = Object.keys(SHOTS).map(Number);

/** The ordinary shots. Cannons 10 to 13 have looks of their own in other libraries. */
export const FISHING_STANDARD_BULLET_ART: WeaponMotionLibrary = {
  sprites: spriteMap(Object.values(SHOTS), Object.values(FIRES).flat()),
  effects: Object.fromEntries(ids.map((id) => [`bullet${id}`, bulletClip(id)])),
  weapons: Object.fromEntries(ids.map((id) => [id, { bullet: `bullet${id}` }])),
};
