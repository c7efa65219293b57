import type { Pen } from '../kit';
import { creature } from '../creatures/catalogue';
import { DRAGONS } from '../creatures/animals/screen-dragon';
import { drawPosed, jointMatrices } from '../rig/posed';

/** The moment of its flight when a dragon arches its back. */
const ARCHED = 0.26;
const MIDDLE = 'Body~7';

export const isDragon = (name: string): boolean => name in DRAGONS;

/** The room that an arched dragon takes. At rest it would be as stiff as a plank. */
export const DRAGON_SIZE = { width: 530, height: 320 } as const;

/** Draws a dragon with its middle at the pen's origin. */
export function arched(pen: Pen, name: string): void {
  const { parts, swim } = creature(name, 100);
  const rig = { name, frameRate: 30, parts, clips: { swim: { frames: 1, moves: swim } } };
  const [, , , , x, y] = jointMatrices(rig, rig.clips.swim, ARCHED).get(MIDDLE)!;
  pen.translate(-x, -y);
  drawPosed(pen, rig, 'swim', ARCHED);
}
