/*
 * Plays the effects for one award: digits at the player's place, then money from the boss's mouth,
 * then the sound. Each stage needs more of the game to be ready than the one before, so an award
 * may end after the digits. The function that is created remembers the last roar that was heard.
 */
import { isPoint } from '../../../../src/vosk/numbers';
import type { ModuleRegistry } from '../../../vosk-page/modules';
import type { EffectInvoker } from '../../hosted/effects';
import type { PelkoMain } from '../../hosted/game';
import type { GuiSystem } from '../../hosted/interface';
import { constantsOf } from '../../hosted/modules';
import { playSound } from '../../hosted/sound';
import type { RoarAward } from './award';
import { pelkoRoarMouthWorld } from './mouth';

/** Shows what the boss's roar pays: digits that jump at the player, and money that flies to him. */
export function createPelkoRoarRewardFx(
  main: PelkoMain,
  registry: ModuleRegistry,
  ownSeat: number,
): (award: RoarAward) => void {
  let lastHeard = 0;
  return ({ fishId, seat, ordinal, amount }) => {
    const invoker = main._aniEffectViewSystem?._aniEffect;
    const { ANI_JumpDigits: digits, ANI_Money: money } =
      constantsOf(registry, 'AniEffectDefinitions').AniEffectID ?? {};
    showPelkoRoarDigits(main._guiSystem, invoker, digits, seat, amount);
    if (!invoker?.executeAnimation || money === undefined) return;
    // The goal only tells whether this seat has a place for money to fly to. The animation is
    // given the mouth's position and the seat.
    const goal = invoker.getCommand?.(money)?._moneyEffect?._positionInfo?.[seat];
    const mouth = isPoint(goal) ? pelkoRoarMouthWorld(main._fishSystem, registry, fishId) : undefined;
    if (!mouth) return;
    const { x, y } = mouth;
    invoker.executeAnimation({ command: money, other: { isPlayer: seat === ownSeat, playerIndex: seat, x, y } });
    // One roar pays several players, and is heard once.
    if (ordinal <= lastHeard) return;
    // Reached only once money has flown, so an award that shows none leaves the sound to the next
    // player of the same roar.
    lastHeard = ordinal;
    playSound(registry, 'sounds/moneydrop');
  };
}

export function showPelkoRoarDigits(
  gui: GuiSystem | undefined,
  invoker: EffectInvoker | undefined,
  command: number | undefined,
  seat: number,
  points: number,
): void {
  const place = gui?.getPlayerTextDigitsInfoData?.()[seat];
  // Compared with undefined, so that a command of 0 would still count.
  if (command === undefined || !invoker?.executeAnimation || !isPoint(place)) return;
  const { x, y } = place;
  invoker.executeAnimation({ command, other: { showNumber: points, x, y } });
}
