import { drawPosed } from '../../rig/posed';
import { paintFlash } from '../../weapons/gun-paint';
import { net, shot, type NetLook, type ShotLook } from '../../weapons/rigs';
import { glow, type Colour } from '../../kit';
import type { Paint } from '../bundle/rows';

/** A shot that flies upwards. */
export const bullet =
  (look: ShotLook): Paint =>
  (pen, { w, h }) => {
    const size = Math.min(w / 40, h / 72);
    pen.translate(w / 2, h * 0.42);
    pen.scale(size, size);
    glow(pen, 0, 0, 20, look.colour, 0.7);
    drawPosed(pen, shot('shot', look), 'idle', 0.2);
  };

/** What opens where a shot has hit. */
export const thrownNet =
  (colour: Colour, kind?: NetLook['kind']): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    drawPosed(pen, net('net', { colour, radius: Math.min(w, h) / 2 - 8, kind }), undefined);
  };

/** Fire at a muzzle in the middle, licking upwards. */
export const muzzleFire =
  (colour: Colour): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h * 0.66);
    paintFlash(pen, colour, Math.min(w, h) * 0.42);
  };
