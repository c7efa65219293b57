import type { PymCapture } from '../../../src/records/pym';
import type { ImpactBody, SpecialShot, TableMember } from '../../battle-base/records';
import type { PymMagazineState } from '../../pym/magazines/PymMagazineState';

/**
 * What an impact changes for its shooter: balance, bonus sums and magazine. No picture has a say in it. `captures` are
 * those that nobody has counted before.
 */
export function settle(
  member: TableMember,
  { sessionId, roomSeq, balance, combat }: ImpactBody,
  captures: readonly PymCapture[],
  ledger: PymMagazineState,
  ownPower: number,
): void {
  const { bonus, mechanic } = combat;
  const bare = { power: member.power ?? ownPower, cannonId: '1' };
  for (const { payout } of captures) {
    const grant = payout.magazineGrant;
    if (grant && !grant.queued) member.magazine = ledger.grant({ sessionId, roomSeq }, grant, member.magazine, bare);
  }
  const special = mechanic.dragon7001;
  if (special?.countUnit === 'contacts' || special?.countUnit === 'projectiles') {
    const { type, remaining = 0, countUnit, inFlight, grantId } = special;
    const magazine = { ...bare, ...member.magazine, type, remaining, countUnit, inFlight, grantId };
    member.magazine = isInForce(special) ? magazine : undefined;
  }
  member.balance = balance;
  member.bonusGold = add(member.bonusGold, bonus.gold);
  member.bonusFish = add(member.bonusFish, bonus.fish);
}

const isInForce = ({ remaining = 0, countUnit, inFlight }: SpecialShot): boolean =>
  remaining > 0 || (countUnit === 'projectiles' && inFlight === true);

/** Whole numbers of any size. */
const add = (sum = '0', more: string): string => String(BigInt(sum) + BigInt(more));
