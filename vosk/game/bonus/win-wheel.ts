import type { Point } from '../../../v2/src/records/geometry';
import { playMotion } from '../../../hosted/kit/nodes';
import { nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers, turned } from '../room/Layers';
import { after } from '../room/TimerManager';

/** A wheel turns over a caught fish, and stops at what its prize was multiplied by. */
export function turnWinWheel(at: Point, ratio: number, done: () => void): void {
  const wheel = nodeOf('winWheel');
  if (!wheel) return done();
  Layers.getInstance().coins.addChild(wheel);
  const { x, y } = turned(at);
  wheel.setPosition(Math.min(1620, Math.max(300, x)), Math.min(780, Math.max(300, y)));
  playEffect('wheelTurn');
  after(playMotion(wheel, `Fish_Wheel_winx${ratio}`), () => {
    wheel.destroy();
    done();
  });
}
