/*
 * Lets a dropped prop hop out of its fish and then fly to its button while it fades.
 */
import type { Point } from '../../../../../engine/index';
import { clamped, mix } from '../../../../src/presentation/easing';
import { isPropType } from '../../../../src/vosk/props';
import { HOP_MS, hopAt, hopFrom } from '../../art/effects/coins/pelko-coins';
import { effectNode } from '../../art/effects/room-effect';
import { STAGE } from '../../art/stage';
import { drawArt } from '../../../kit/picture/frame-art';
import type { VoskPond } from '../../room/VoskPond';

const FLIGHT_MS = 400;

/** A prop that falls out of a fish, and flies to its button. */
export function showPelkoPropDrop({ art, view, effects, layers }: VoskPond, from: Point, type: unknown): void {
  // Also ends here for games without this set of controls.
  if (!art.pelkoHud || !isPropType(type)) return;
  const node = effectNode(layers.panels, 'prop');
  // Types count from 1, the pictures from 0.
  drawArt(node, art.pelkoHud.props[type - 1]!.drop, 0, 0, 0.6);
  const hop = hopFrom(view.viewPoint(from));
  // The buttons stand 150 apart: type 1 at 340, type 2 at 490, type 3 at 640.
  const button = { x: 1835, y: 340 + 150 * (type - 1) };
  effects.animateRoomEffect({
    node,
    duration: HOP_MS + FLIGHT_MS,
    // Until HOP_MS flown stays 0 and the hop alone decides the place. Then it mixes towards the
    // button: 200 ms later it is halfway and half transparent.
    draw(age) {
      const { x, y } = hopAt(hop, age / HOP_MS);
      const flown = clamped((age - HOP_MS) / FLIGHT_MS);
      node.at(mix(x, button.x, flown), mix(STAGE.height - y, button.y, flown)).alpha = 1 - flown;
    },
  });
}
