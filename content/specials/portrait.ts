import type { Pen } from '../kit';
import { creature } from '../creatures/catalogue';
import { arched, DRAGON_SIZE, isDragon } from '../interface/dragon';
import { boundsOf } from '../rig/bounds';
import { drawPosed } from '../rig/posed';
import type { Rig } from '../rig/rig';

/** A moment of their swimming in which most animals look alive. */
const MOMENT = 0.2;

/** Draws an animal into a box around the pen's origin, as large as it fits. */
export function portrait(pen: Pen, name: string, width: number, height: number): void {
  if (isDragon(name)) {
    const fit = Math.min(width / DRAGON_SIZE.width, height / DRAGON_SIZE.height);
    pen.scale(fit, fit);
    return arched(pen, name);
  }
  const { parts: all, swim } = creature(name, 100);
  // Its lights would end at the box's edges.
  const parts = all.filter(({ add }) => !add);
  const rig: Rig = { name, frameRate: 30, parts, clips: { swim: { frames: 1, moves: swim } } };
  const box = boundsOf(rig);
  const fit = Math.min(width / box.width, height / box.height);
  pen.scale(fit, fit);
  pen.translate(-box.x - box.width / 2, -box.y - box.height / 2);
  drawPosed(pen, rig, 'swim', MOMENT);
}
