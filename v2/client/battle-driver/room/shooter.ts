/*
 * Gathers the seat's positions and the present time into a record about one shooter.
 */
import { cannonPosition } from '../../../src/combat/domain';
import type { Shooter } from '../../battle-base/part';
import { state } from '../../main';
import type { Scene } from '../driver';

/**
 * Without a route `own` is false for everybody.
 */
export const shooterOf = ({ view }: Scene, sessionId: string, seat: number): Shooter => ({
  own: sessionId === state.route?.sessionId,
  now: performance.now(),
  cannon: cannonPosition(seat),
  muzzle: view.muzzleOrigin(seat),
  shown: view.perspective.point,
});
