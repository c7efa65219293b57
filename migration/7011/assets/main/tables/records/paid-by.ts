import { BulletTypeTableEnum } from './bullets';

const BY_FEATURE: Readonly<Record<number, string>> = { 103: 'SF_51', 104: 'SF_52' };
const { Bullet_11: TIGER, Bullet_12: DRAGON, NormalBullet } = BulletTypeTableEnum;

/** The code under which the server says that a hit has killed or missed. Of ordinary fish and large bullets it may be critical. */
export function mechanismOf(targetId: number, bulletType: number): string {
  if (bulletType === TIGER || bulletType === DRAGON) return 'MN_059';
  return bulletType === NormalBullet && targetId <= 18 ? 'MN_058' : 'MN_056';
}

/** The code of the result that holds a target's own win: some targets pay by the show that they set off. */
export const paidBy = (targetId: number, bulletType: number): string =>
  BY_FEATURE[targetId] ?? mechanismOf(targetId, bulletType);
