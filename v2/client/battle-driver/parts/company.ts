import type { Scene } from '../driver';
import { pictureFailed, pymVisual } from '../pym-visual';
import { PARTS, type Moment } from './list';
import type { BattlePart, Frame } from './part';
import type { Parts } from './roles';

/** Makes the parts that exist. One that fails is missing, and the others play. */
export function makeParts(scene: Scene): void {
  for (const { name, make } of PARTS) {
    const part = make && pymVisual(() => make(scene));
    if (part) Object.assign(scene.parts, { [name]: part });
  }
}

/** Calls one hook of every part. What fails in one keeps neither the others nor the caller from going on. */
export function eachPart(parts: Parts, call: (part: BattlePart) => void): void {
  for (const { name } of PARTS) {
    const part = parts[name];
    if (part) pymVisual(() => call(part));
  }
}

export function tickParts(parts: Parts, moment: Moment, now: number, frame: Frame): void {
  for (const { name, ticks, packs } of PARTS) {
    const part: BattlePart | undefined = parts[name];
    if (ticks !== moment || !part?.tick || packs?.includes(frame.pack) === false) continue;
    try {
      part.tick(now, frame);
    } catch (error) {
      pictureFailed(error);
    }
  }
}

/** Asked several times in a frame. */
export function anyPart(parts: Parts, flag: 'blocking' | 'presenting' | 'obscuring'): boolean {
  for (const { name } of PARTS) if ((parts[name] as BattlePart | undefined)?.[flag]) return true;
  return false;
}
