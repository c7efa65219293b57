import { replaceMember } from '../../vosk-page/replace';

export interface AudioController {
  playEffect?(cue: unknown, ...rest: unknown[]): unknown;
}

export interface ShotAudioScope {
  /** Shows a shot: it sounds once, or not at all when it was on its way before. */
  launch<Result>(isResumed: boolean | undefined, work: () => Result): Result;
  dispose(): void;
}

/** The hosted game may play a shot's sound several times for one launch. */
export function installShotAudioScope(audio: AudioController, shootCue: unknown): ShotAudioScope | undefined {
  const { playEffect } = audio;
  if (typeof playEffect !== 'function') return undefined;
  /** Whether the shot that is being shown may still sound; nothing while none is. */
  let maySound: boolean | undefined;
  const dispose = replaceMember(audio, 'playEffect', (cue, ...rest) => {
    if (cue === shootCue && maySound !== undefined) {
      if (!maySound) return undefined;
      maySound = false;
    }
    return playEffect.call(audio, cue, ...rest);
  });
  return {
    dispose,
    launch(isResumed, work) {
      const outer = maySound;
      maySound = !isResumed;
      try {
        return work();
      } finally {
        maySound = outer;
      }
    },
  };
}
