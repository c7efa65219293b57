/*
 * Makes the game's formation title last as long as the authority says. A start lends the fish
 * manager another playFishComingWave while the game handles the message; that one plays the title
 * with a changed timer delay, or skips it when no time remains. The count of starts ties callbacks
 * to their start, so a later start or a disposal voids them.
 */
import { requireValue } from '../../../src/primitives';
import { finite } from '../../../src/vosk/bridge';
import { withMember } from '../../vosk-page/replace';
import type { AnimationComponent, Constructor } from '../../vosk-page/game-engine';
import type { FishManager, GameMain, Message, TimerManager } from '../hosted/game';

export interface WaveSync {
  /** Starts a formation whose fish show after `remainingMs`. */
  start(payload: Message, remainingMs: number): void;
  dispose(): void;
}

const LONGEST_TITLE_MS = 4000;

/** The title that announces a formation lasts until the authority shows the fish. */
export function installTolmoWaveSync(
  main: GameMain,
  fishManager: FishManager,
  timer: TimerManager,
  animationComponent: Constructor<AnimationComponent>,
): WaveSync {
  /** Counts the starts. What an earlier one has left to do is void. */
  let starts = 0;
  let isDisposed = false;

  function hideTitle(): void {
    const title = fishManager.fishComingWave;
    if (!title?.active) return;
    title.getComponent(animationComponent)?.stop();
    title.active = false;
  }

  function playFor(seconds: number, isCurrent: () => boolean, play: () => void): void {
    const { setTimeout } = timer;
    // The game's own delay is dropped for ours: 2500 ms remaining becomes 2.5 s. The callback
    // checks on firing whether its start is still the latest, as the timer itself is not cleared.
    const delay: TimerManager['setTimeout'] = (callback, _seconds, ...rest) =>
      setTimeout.call(timer, (...values) => isCurrent() && callback(...values), seconds, ...rest);
    // The replaced timer is for this call; other timers of the game must keep their delays.
    withMember(timer, 'setTimeout', delay, play);
  }

  return {
    start(payload, remainingMs) {
      finite(remainingMs, 0, LONGEST_TITLE_MS);
      requireValue(!isDisposed, 'VOSK_RENDERER_DISPOSED');
      const play = fishManager.playFishComingWave;
      requireValue(play && typeof timer.setTimeout === 'function', 'VOSK_SOURCE_WAVE_TIMER');
      const current = ++starts;
      const isCurrent = () => starts === current;
      let showNow: (() => void) | undefined;
      const playTitle = (show: () => void) => {
        if (remainingMs > 0) return playFor(remainingMs / 1000, isCurrent, () => play.call(fishManager, show));
        // A title from an earlier start may still be up, and its own callback is void by now.
        hideTitle();
        showNow = show;
      };
      withMember(fishManager, 'playFishComingWave', playTitle, () => main._onGetFishComing(payload));
      // Held back until the game has handled the message and its method is restored. Handling it
      // may have led to another start or a disposal, which voids this one.
      if (isCurrent()) showNow?.();
    },
    dispose() {
      isDisposed = true;
      // Voids the callbacks of titles that are still running.
      starts++;
      hideTitle();
    },
  };
}
