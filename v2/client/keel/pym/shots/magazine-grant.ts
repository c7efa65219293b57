import { requireValue } from '../../../../src/primitives';
import { countUnitOf } from '../../../../src/pym/magazine';
import { PYM_REFILL } from '../../../../src/pym/weapons';
import type { PymMagazineGrant } from '../../../../src/records/pym-capture';
import type { CapturedPart, PymHit } from './hit';
import type { PymMagazineRow } from '../room-state';

/** The free weapon that a capture brings, on the fish that the shot itself hit. */
export function magazineGrant(hit: PymHit, captured: CapturedPart): PymMagazineGrant | undefined {
  const { grant } = hit.event;
  if (!captured.root || grant?.nativeWeaponType === undefined) return undefined;
  const { nativeWeaponType: type, grantId, power, refillId, remaining = 0, count = remaining } = grant;
  if (refillId !== undefined) requireValue(isMachineRefill(hit, captured, grant), 'KEEL_PYM_REFILL_BINDING');
  const countUnit = countUnitOf(hit.memory.sourceId, type);
  const single = countUnit === 'projectiles';
  return {
    type,
    count: single ? 1 : count,
    remaining: single ? 1 : remaining,
    countUnit,
    grantId,
    power,
    cannonId: '1',
    ...(refillId !== undefined && { refillId }),
    ...(!grant.active && { queued: true }),
  };
}

/** Only one weapon is ever refilled: the machine gun of 7003, by a free shot of its own on the treasure machine. */
function isMachineRefill({ memory, event, shot }: PymHit, { fish }: CapturedPart, grant: PymMagazineRow): boolean {
  return (
    memory.sourceId === PYM_REFILL.pack &&
    fish.symbol === PYM_REFILL.symbolId &&
    event.free === true &&
    grant.nativeWeaponType === PYM_REFILL.type &&
    shot.nativeWeaponType === PYM_REFILL.type &&
    grant.refillId === `${grant.grantId}_refill_${event.shotSeq}` &&
    grant.grantId === event.grantId &&
    grant.refillPolicy === PYM_REFILL.policy &&
    grant.count === PYM_REFILL.count &&
    grant.power === shot.power &&
    grant.active === true
  );
}
