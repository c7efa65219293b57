/*
 * Plays the sounds of a pack as its moment reaches them, and remembers them in the clock rather
 * than in the view.
 */
import { AFTER_CHOICE, type SecretClock, type SecretMoment } from './secret-clock';

type Comes = (moment: SecretMoment, holdMs: number) => boolean;

const CUES: readonly (readonly [cue: string, comes: Comes])[] = [
  ['SecretStart', () => true],
  ['SecretShow', ({ elapsed }, holdMs) => elapsed >= holdMs],
  ['SecretSelect', ({ sinceChoice }) => sinceChoice >= 0],
  ['RouletteScore', ({ sinceChoice }) => sinceChoice >= AFTER_CHOICE.cheers],
];

/** Each cue is heard once, however often the panel is drawn anew. */
export function playCues(
  { played }: SecretClock,
  moment: SecretMoment,
  holdMs: number,
  play: (cue: string) => void,
): void {
  // A game resumed after its choice meets the first three conditions at once and plays those cues
  // in one call.
  for (const [cue, comes] of CUES) {
    if (played.has(cue) || !comes(moment, holdMs)) continue;
    played.add(cue);
    play(cue);
  }
}
