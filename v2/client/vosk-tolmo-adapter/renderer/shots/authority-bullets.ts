import type { BulletScript } from '../../hosted/game';

/**
 * The bullets whose hits the authority tells, each with the id that it was launched by. The game uses its bullets again, so
 * that one may have another id by now.
 */
export const authorityBulletIds = new WeakMap<BulletScript, number>();
