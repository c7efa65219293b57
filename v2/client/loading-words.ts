import { prefersStillness } from '../../client/src/platform/prefers-stillness';

/** What the player reads and sees while he waits for a game: that it goes on, and how far it is where that is known. */
export class LoadingWords {
  readonly element = document.createElement('div');
  private readonly line = document.createElement('p');
  private readonly track = document.createElement('div');
  private readonly bar = document.createElement('div');
  private share = 0;

  constructor(private words: string) {
    this.element.style.cssText = COLUMN;
    this.line.style.cssText = 'margin:0';
    this.track.style.cssText = TRACK;
    this.bar.style.cssText = BAR;
    this.track.setAttribute('aria-hidden', 'true');
    this.track.append(this.bar);
    this.element.append(this.line, this.track);
    this.write();
    // Runs on while the page itself is busy.
    this.bar.animate(prefersStillness() ? FADING : WANDERING, { duration: 1600, iterations: Infinity });
  }

  say(words: string): void {
    this.words = words;
    this.write();
  }

  /** How much has come, from 0 to 1. */
  told(share: number): void {
    this.share = Math.min(1, Math.max(0, share));
    if (this.share > 0) this.rest();
    this.bar.style.width = `${this.share * 100}%`;
    this.write();
  }

  /** To be called when the words are taken away: browsers keep what moves without end, and all that hangs on it. */
  rest(): void {
    for (const animation of this.bar.getAnimations()) animation.cancel();
  }

  private write(): void {
    const text = this.share > 0 ? `${this.words} ${Math.floor(this.share * 100)}%` : this.words;
    if (this.line.textContent !== text) this.line.textContent = text;
  }
}

const WANDERING = [{ transform: 'translateX(-100%)' }, { transform: 'translateX(300%)' }];
const FADING = [{ opacity: 1 }, { opacity: 0.3 }, { opacity: 1 }];

/** Written here, not in a style sheet: the app's views have none for it. */
const COLUMN = `display:flex;flex-direction:column;align-items:center;gap:10px;text-align:center;
  text-shadow:0 1px 4px #001322;color:#f3f5ee;`;
const TRACK = 'width:240px;height:6px;border-radius:3px;overflow:hidden;background:#00132299;';
const BAR = 'width:33%;height:100%;border-radius:3px;background:#9fd4ea;';

/** Where the words stand over a game's loading picture. */
export const OVER_ART = 'position:absolute;z-index:1;left:0;right:0;bottom:12%;font-size:20px;';
