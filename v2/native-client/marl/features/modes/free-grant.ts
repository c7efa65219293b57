/*
 * Plays the announcement of won free bullets: the skeleton's first animation, a short stay, then a
 * curved flight to a point that the caller supplies. Badge and amount ride on an attachment point
 * of the skeleton. What is drawn follows from the age passed in, apart from the skeleton, which
 * advances by the time since the last draw. Nothing here ends the view by itself: `expiry` tells
 * when it is over, and `dispose` removes it.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { FREE_BULLETS } from '../../../../src/mirror-marl/art/modes';
import { between } from '../../../../src/presentation/easing';
import type { VexaSpine38 } from '../../../kit/skeleton';
import type { PaintNumber } from '../../art/label-atlas';
import type { MakeSprite } from '../../art/sprites';
import { CENTRE, ramp, share } from '../motion';
import { fitted } from '../nodes';

export interface FreeGrantView {
  readonly expiry: number;
  draw(age: number): void;
  dispose(): void;
}

const STAYS_MS = 500;
const FLIGHT_MS = 500;
const ARC = 110;

interface GrantArt {
  readonly actor: () => VexaSpine38;
  readonly badge: MakeSprite;
  readonly digits: PaintNumber;
}

/** Tells in the middle of the screen how many free bullets a player has won. Then they fly to his cannon. */
export function freeGrant(
  art: GrantArt,
  layer: SceneNode,
  amount: number,
  point: () => Point | undefined,
  own: boolean,
): FreeGrantView {
  const [first, next] = FREE_BULLETS.animations;
  const shade = own ? layer.add(new SceneNode('shade')) : undefined;
  // Twice 1280 by 720 and centred on `CENTRE`, so the shade reaches well past the stage on all
  // sides.
  shade?.draw.rect(-640, -360, 2560, 1440, { fill: '#00000064' });
  const root = layer.add(new SceneNode('free-bullets')).at(CENTRE.x, CENTRE.y).scale(0.6);
  root.input = 'off';
  const actor = art.actor();
  root.add(actor.node);
  const number = root.add(new SceneNode('number'));
  number.add(fitted(art.badge(), { width: 174, height: 106 })).at(-52, 0);
  art.digits(number.add(new SceneNode('amount')).at(76, -10), String(amount), 87, 230);
  actor.play(first, false);
  const intro = actor.duration(first) * 1000;
  let drawnAt = 0;
  return {
    expiry: intro + STAYS_MS + FLIGHT_MS,
    draw(age) {
      if (age >= intro) actor.play(next, true);
      // An age that goes back must not give the skeleton a negative step.
      actor.tick(Math.max(0, age - drawnAt) / 1000);
      drawnAt = age;
      const place = actor.attachmentPoint(FREE_BULLETS.amountPoint);
      if (place) number.at(place.x, place.y);
      const way = share(age - intro - STAYS_MS, FLIGHT_MS);
      // The point is asked for at each draw, so the flight follows a cannon that moves. Without a
      // point it stays in the middle.
      const { x, y } = between(CENTRE, point() ?? CENTRE, way);
      // The arc is highest halfway, at 110 * 0.5 * 0.5 = 27.5 above the straight line, and is 0 at
      // both ends. The scale is 0.325 there.
      root.at(x, y - ARC * way * (1 - way)).scale(ramp(0.6, 0.05, way));
    },
    dispose() {
      shade?.destroy();
      root.destroy();
    },
  };
}
