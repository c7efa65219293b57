import { Director, director, Game, game } from '../../../../../hosted/engine';
import { LifecycleEvent } from './events';
import { notify } from './mvc';

/** Tells all parts when the game is seen and hidden, and of each frame before it begins. */
export function followLifecycle(): void {
  game.on(Game.EVENT_SHOW, () => notify(LifecycleEvent.ON_SHOW));
  game.on(Game.EVENT_HIDE, () => notify(LifecycleEvent.ON_HIDE));
  director.on(Director.EVENT_BEFORE_UPDATE, () => notify(LifecycleEvent.ON_BEFORE_UPDATE));
}
