import { prefersStillness } from '../../client/src/platform/prefers-stillness';
import { watchSilence } from '../../files/silence';
import { LINE_UNSTEADY } from './main/player-texts';

/** What the player reads and sees while he waits for a game: that it goes on, how far it is, and that the line is silent. */
export class LoadingWords {
  readonly element = document.createElement('div');
  private readonly line = document.createElement('p');
  private readonly bar = document.createElement('div');
  private readonly light = document.createElement('div');
  private readonly endWatch: () => void;
  private share = 0;
  private isSilent = false;

  constructor(private words: string) {
    this.element.style.cssText = COLUMN;
    this.line.style.cssText = 'margin:0';
    const track = document.createElement('div');
    track.style.cssText = TRACK;
    track.setAttribute('aria-hidden', 'true');
    this.bar.style.cssText = UNKNOWN;
    this.light.style.cssText = LIGHT;
    this.bar.append(this.light);
    track.append(this.bar);
    this.element.append(this.line, track);
    this.write();
    // Whatever comes or doesn't, and while the page itself is busy.
    this.light.animate(prefersStillness() ? FADING : WANDERING, { duration: 1600, iterations: Infinity });
    this.endWatch = watchSilence((isSilent) => {
      this.isSilent = isSilent;
      this.write();
    });
  }

  /** Of something else: how far it is isn't known yet. */
  say(words: string): void {
    this.words = words;
    this.told(0);
  }

  /** How much has come, from 0 to 1. */
  told(share: number): void {
    this.share = Math.min(1, Math.max(0, share));
    this.bar.style.cssText = this.share > 0 ? `${BAR}width:${this.share * 100}%` : UNKNOWN;
    this.write();
  }

  /** To be called when the words are taken away: browsers keep what moves without end, and all that hangs on it. */
  end(): void {
    this.endWatch();
    for (const animation of this.light.getAnimations()) animation.cancel();
  }

  private write(): void {
    const words = this.isSilent ? LINE_UNSTEADY : this.words;
    const text = this.share > 0 ? `${words} ${Math.floor(this.share * 100)}%` : words;
    if (this.line.textContent !== text) this.line.textContent = text;
  }
}

const WANDERING = [{ transform: 'translateX(-100%)' }, { transform: 'translateX(300%)' }];
const FADING = [{ opacity: 1 }, { opacity: 0.3 }, { opacity: 1 }];

/** Written here, not in a style sheet: the app's views have none for it. */
const COLUMN = `display:flex;flex-direction:column;align-items:center;gap:10px;text-align:center;color:#f3f5ee;`;
const TRACK = 'width:240px;border-radius:3px;overflow:hidden;background:#001322;';
const UNKNOWN = 'height:6px;overflow:hidden;';
const BAR = `${UNKNOWN}background:#5fb2d2;`;
const LIGHT = 'width:33%;height:100%;border-radius:3px;background:#d9f2ffc0;';

/** Where the words stand over a game's loading picture, which may be bright. */
export const OVER_ART = `position:absolute;z-index:1;left:0;right:0;bottom:10%;width:fit-content;margin:auto;
  padding:10px 24px 14px;border-radius:14px;background:#001322b0;font-size:20px;`;
