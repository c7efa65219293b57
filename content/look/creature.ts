import type { Creature } from '../creatures/creature';
import { apart, type Pen } from '../kit';
import { drawPosed } from '../rig/posed';

export interface CreaturePlace {
  x: number;
  y: number;
  /** Part of the swimming stroke, 0 to 1. */
  share?: number;
  /** Degrees clockwise. */
  turn?: number;
  /** Swims to the right. */
  right?: boolean;
}

/** A swimming animal around a point. They look to the left unless told otherwise. */
export function drawCreature(pen: Pen, creature: Creature, place: CreaturePlace): void {
  const { x, y, share = 0.1, turn = 0, right = false } = place;
  apart(pen, () => {
    pen.translate(x, y);
    pen.rotate((turn * Math.PI) / 180);
    if (right) pen.scale(-1, 1);
    const clips = { swim: { frames: 24, moves: creature.swim } };
    drawPosed(pen, { name: 'creature', frameRate: 24, parts: creature.parts, clips }, 'swim', share);
  });
}
