import { attempt, report } from '../../battle-base/attempt';
import type { BattlePart, Frame } from '../../battle-base/part';
import type { Scene } from '../driver';
import { PARTS, type Moment } from './list';
import type { Parts } from './roles';

/** Makes the parts. One that fails is missing, and the others play. */
export function makeParts(scene: Scene): void {
  for (const { name, make } of PARTS) {
    const part = attempt(() => make(scene));
    if (part) Object.assign(scene.parts, { [name]: part });
  }
}

/** Calls one hook of every part. What fails in one keeps neither the others nor the caller from going on. */
export function eachPart(parts: Parts, call: (part: BattlePart) => void): void {
  for (const { name } of PARTS) {
    const part = parts[name];
    if (part) attempt(() => call(part));
  }
}

const TICKING = new Map<Moment, readonly (typeof PARTS)[number][]>(
  PARTS.map(({ ticks }) => [ticks, PARTS.filter((row) => row.ticks === ticks)]),
);

export function tickParts(parts: Parts, moment: Moment, now: number, frame: Frame): void {
  for (const { name, packs } of TICKING.get(moment)!) {
    const part: BattlePart | undefined = parts[name];
    if (!part?.tick || packs?.includes(frame.pack) === false) continue;
    try {
      part.tick(now, frame);
    } catch (error) {
      report(error);
    }
  }
}

/** What the player has won and will yet see, in money units. */
export const unseenPrizes = (parts: Parts): number =>
  PARTS.reduce((sum, { name }) => sum + ((parts[name] as BattlePart | undefined)?.unseen ?? 0), 0);

/** Asked several times in a frame. */
export function anyPart(parts: Parts, flag: 'blocking' | 'presenting' | 'obscuring'): boolean {
  for (const { name } of PARTS) if ((parts[name] as BattlePart | undefined)?.[flag]) return true;
  return false;
}
