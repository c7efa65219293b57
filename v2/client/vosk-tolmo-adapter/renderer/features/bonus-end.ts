import type { AimingShootManager } from '../../hosted/aim';
import { guardNativeEndReset } from '../../hosted/end-reset';
import type { ShootManager } from '../../hosted/game';
import type { BonusContext } from './BonusContext';
import { LASER, LIGHTNING } from './bonus-codes';
import { isSharedLightning } from './bonus-start';
import { holdStill } from './hold-still';
import type { SourcePayload } from './source-payload';
import { takeSeat } from './take-seat';

/** Their player fires them himself. */
const AIMED: readonly unknown[] = [LASER, LIGHTNING];

/** The end of a bonus game. Another player's that his seat no longer shows ends without a sign. */
export function endBonus(context: BonusContext, payload: SourcePayload, handle: () => void): void {
  const { s: seat, b: code, __voskFeature: feature } = payload;
  const isCovered = feature !== undefined && !context.owners.owns(feature, seat);
  if (isCovered && !context.room.isOwn(seat)) return;
  if (feature?.kind === 'FreeBullets' && showsAnother(context, seat, code)) return;
  if (feature?.kind === 'Laser') context.laser.ifMade?.end(seat, feature.eventId);
  const end = () => (isCovered ? endCovered : endOnSeat)(context, payload, handle);
  if (isSharedLightning(context, code)) context.chains.get().run(() => context.lightning.get().withSeat(seat, end));
  else end();
}

function showsAnother({ room }: BonusContext, seat: number, code: number | undefined): boolean {
  const shown = room.main.customBonusGameType;
  return room.isOwn(seat) && shown !== undefined && shown !== code;
}

/** What the player's game has laid over the screen goes. His cannon stays with the newer one. */
function endCovered({ room }: BonusContext, { s: seat }: SourcePayload, handle: () => void): void {
  const shooter: Partial<AimingShootManager> & ShootManager = room.manager('ShootManager');
  const { customBonusGameType: shown } = room.main;
  const { isBonusLock: wasLocked } = shooter;
  guardNativeEndReset(room.manager('TimerManager'), () => false, handle);
  if (!shown) return;
  takeSeat(room, seat, shown);
  if (!wasLocked) shooter.unlockShootByBonus();
}

/** Games 14003 and 38001 take every end for the own player's. */
function endOnSeat({ room, owners }: BonusContext, payload: SourcePayload, handle: () => void): void {
  const { s: seat, b: code, __voskFeature: feature } = payload;
  const { game, main } = room;
  if (game === 38002) return handle();
  if (room.isOwn(seat)) {
    // It may be over before it is fired: the authority's time goes on while the page is hidden, and the game's doesn't.
    if (AIMED.includes(code)) room.manager('ShootManager').cancelWaitForShoot?.();
    if (!feature) return handle();
    return guardNativeEndReset(room.manager('TimerManager'), () => owners.owns(feature, seat), handle);
  }
  const own = main.inBonusGameType;
  try {
    if (game === 14003) holdStill(main.playerInfoUI, 'playSeatBonusAnimationOff', handle);
    else handle();
  } finally {
    main.inBonusGameType = own;
  }
}
