/*
 * Wraps processModelData and restarts the fire after a rage change of the player's own. The button
 * is looked at before and after the game handles the message, and both must find it held.
 */
import type { GameLogic } from '../hosted/logic';
import type { Hook } from './captures/special-lifecycle';

interface RageChange {
  readonly index?: number;
  readonly open?: unknown;
}

/** A player who holds the fire button goes on firing when his cannon begins to rage, and when it ends. */
export function installPelkoCrazyHold(logic: GameLogic, canContinue: () => boolean): Hook {
  const process = logic.processModelData;
  let isOver = false;
  // Fire that already runs by itself, or is blocked, needs no restart and counts as not held.
  const isHeld = () => {
    const { _mouseBehavior: mouse, _autoShootStatus: isAutomatic } = logic;
    if (!mouse || isAutomatic || mouse._autoShoot || mouse._block || mouse._drillblock) return false;
    return mouse._strMouse2dAction === 'down' && mouse._flagLongpress && !mouse._leaveClick && canContinue();
  };
  // A change without a boolean open says nothing about the rage.
  const isOwnRage = (name: string, [change]: readonly unknown[]) => {
    const { index, open } = (change ?? {}) as RageChange;
    return name === '_useCrazyProp' && index === logic._viewModel?._playerTableId && typeof open === 'boolean';
  };
  if (typeof process === 'function') {
    logic.processModelData = (name, values) => {
      if (isOver) return undefined;
      // Taken before the call, since handling the message may change the mouse state.
      const wasHeld = isOwnRage(name, values) && isHeld();
      const result = process.call(logic, name, values);
      if (wasHeld && !isOver && isHeld()) logic._mouseBehavior!.reStartAutoShoot();
      return result;
    };
  }
  return {
    dispose() {
      isOver = true;
    },
  };
}
