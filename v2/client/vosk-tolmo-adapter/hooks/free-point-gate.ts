import { requireValue } from '../../../src/primitives';
import type { VoskSceneFeature } from '../../../src/vosk/records';
import { isRangeLevel } from '../../../src/vosk/weapons';
import type { HostedClass, HostedMethod } from '../../vosk-page/module-hook';
import { withMember } from '../../vosk-page/replace';
import type { GameMain } from '../hosted/game';

interface StrikingMain extends GameMain {
  /** Whether the player has the points that a shot costs. */
  checkPointEnough(...parameters: unknown[]): boolean;
}

/** The bonus type of free bullets in 38002. */
const FREE_BULLETS = 2;

/** Game 38002: strikes that free bullets pay for need no points, and none are sent while the player exchanges. */
export function installTolmoWdFreePointGate(
  type: HostedClass,
  currentFeature: () => VoskSceneFeature | undefined,
  cannonLevel: () => number | undefined,
): void {
  const prototype = type.prototype as { sendSpShoot?: HostedMethod };
  const { sendSpShoot } = prototype;
  requireValue(typeof sendSpShoot === 'function', 'VOSK_WD_RANGE_SHOOT_CONTRACT');

  function isFree(main: StrikingMain): boolean {
    const feature = currentFeature();
    return (
      isRangeLevel(38002, cannonLevel() ?? 0) &&
      main.customBonusGameType === FREE_BULLETS &&
      feature?.kind === 'FreeBullets' &&
      feature.phase === 'shooting' &&
      feature.remainingShots > 0 &&
      !feature.pendingShots
    );
  }

  prototype.sendSpShoot = function (this: unknown, ...parameters) {
    const main = this as StrikingMain;
    if (main.isSendExchange || main.exchangeUI?.exchangeNode?.active) return undefined;
    const strike = () => sendSpShoot.apply(main, parameters);
    return isFree(main) ? withMember(main, 'checkPointEnough', () => true, strike) : strike();
  };
}
