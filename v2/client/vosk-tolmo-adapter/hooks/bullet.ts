import { finite } from '../../../src/vosk/bridge';
import type { ModuleHook } from '../../vosk-page/module-hook';
import type { BulletScript } from '../hosted/game';
import { authorityBulletIds } from '../renderer/shots/authority-bullets';
import type { HookedRoom } from './HookedRoom';

/** The hosted games' own constant, so that fractional headings fit to their whole ones. */
const DEGREES_PER_RADIAN = 57.29577951;

export const bulletHooks = (room: HookedRoom): readonly ModuleHook[] => [
  {
    module: `${room.spec.prefix}Bullet`,
    when: room.isExact,
    present: {
      /** What a bullet of the authority hits, the authority tells. */
      onCollisionNew: (own) =>
        function (this: BulletScript, ...parameters: unknown[]) {
          return authorityBulletIds.get(this) === this.id ? undefined : own.apply(this, parameters);
        },
    },
  },
  {
    module: `${room.spec.prefix}Bullet`,
    present: {
      /** The game looks headings up by the whole degree. */
      calculateAngleRad: (own) =>
        function (this: BulletScript, ...parameters: unknown[]) {
          const rotation = finite(this.rotation, -450, 450);
          const speed = finite(this.speed, 1, 10_000);
          if (Number.isInteger(rotation) && Math.abs(rotation) <= 360) return own.apply(this, parameters);
          this.angleRad = rotation / DEGREES_PER_RADIAN;
          this.velocityX = speed * Math.sin(this.angleRad);
          this.velocityY = speed * Math.cos(this.angleRad);
        },
    },
  },
];
