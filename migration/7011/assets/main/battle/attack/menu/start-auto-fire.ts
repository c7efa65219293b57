import { notify } from '../../../framework/mvc';
import { AIMenuEvent } from '../events';
import { COUNT_MAX } from './parts';

/** What the player has chosen in the menu. */
export interface AutoFireChoice {
  /** In the order in which they were chosen. */
  readonly buttons: readonly number[];
  readonly count: number;
  /** 0 where the player doesn't care. */
  readonly credit: number;
  readonly odds: number;
}

/** Without a target nothing begins. */
export function startAutoFire({ buttons, count, credit, odds }: AutoFireChoice): void {
  if (buttons.length === 0) return;
  notify(AIMenuEvent.ON_CLICK_CONFIRM_BUTTON, buttons);
  const isCounted = count < COUNT_MAX;
  notify(AIMenuEvent.IS_USE_AI_FIRE_COUNT, isCounted);
  if (isCounted) notify(AIMenuEvent.SET_AI_FIRE_COUNT, count);
  else notify(AIMenuEvent.SET_AI_FIRE);
  notify(AIMenuEvent.SET_CREDIT, credit);
  notify(AIMenuEvent.SET_ODDS, odds);
  notify(AIMenuEvent.ON_AI_BUTTON);
}
