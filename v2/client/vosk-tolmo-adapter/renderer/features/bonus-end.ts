import { guardNativeEndReset } from '../../hosted/end-reset';
import type { BonusContext } from './BonusContext';
import { isSharedLightning } from './bonus-start';
import { holdStill } from './hold-still';
import type { SourcePayload } from './source-payload';

/** The end of a bonus game. One that the seat no longer shows ends without a sign. */
export function endBonus(context: BonusContext, payload: SourcePayload, handle: () => void): void {
  const { s: seat, b: code, __voskFeature: feature } = payload;
  if (feature && !context.owners.owns(feature, seat)) return;
  if (feature?.kind === 'FreeBullets' && showsAnother(context, seat, code)) return;
  if (feature?.kind === 'Laser') context.laser.ifMade?.end(seat, feature.eventId);
  const end = () => endOnSeat(context, payload, handle);
  if (isSharedLightning(context, code)) context.chains.get().run(() => context.lightning.get().withSeat(seat, end));
  else end();
}

function showsAnother({ room }: BonusContext, seat: number, code: number | undefined): boolean {
  const shown = room.main.customBonusGameType;
  return room.isOwn(seat) && shown !== undefined && shown !== code;
}

/** Games 14003 and 38001 take every end for the own player's. */
function endOnSeat({ room, owners }: BonusContext, payload: SourcePayload, handle: () => void): void {
  const { s: seat, __voskFeature: feature } = payload;
  const { game, main } = room;
  if (game === 38002) return handle();
  if (room.isOwn(seat)) {
    // It may be over before it is fired: the authority's time goes on while the page is hidden, and the game's doesn't.
    room.manager('ShootManager').cancelWaitForShoot?.();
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
