import { isHidden } from '../../../../client/src/platform/RuntimeHost';
import { cannonPosition } from '../../../src/combat/domain';
import type { Shooter } from '../../battle-base/part';
import { state } from '../../main';
import type { Scene } from '../driver';

/**
 * Whether a player's shots are drawn. While the page is hidden no frame ends what is drawn, and an hour of others' shots
 * would pile up; the player's own are few, and may win him a game.
 */
export const isWatched = (sessionId: string): boolean => !isHidden() || sessionId === state.route?.sessionId;

export const shooterOf = ({ view }: Scene, sessionId: string, seat: number): Shooter => ({
  own: sessionId === state.route?.sessionId,
  now: Date.now(),
  cannon: cannonPosition(seat),
  muzzle: view.muzzleOrigin(seat),
  shown: view.perspective.point,
});
