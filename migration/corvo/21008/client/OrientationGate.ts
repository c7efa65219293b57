/*
 * Covers the page with a prompt and swallows input while the window is taller than it is wide.
 * install() hooks size changes and input events, then measures once. Later changes run update(),
 * which sets isBlocked, and swallow() reads that flag for each input event. The listeners share
 * one signal, so dispose() ends them together, and update() does nothing from then on.
 */
import { TEXTS } from '../texts';

const INPUTS = ['pointerdown', 'mousedown', 'touchstart', 'touchmove', 'keydown'];
const ID = 'mirror-corvo-orientation-prompt';
const LOOK = `position:fixed;inset:0;z-index:2147483646;display:none;flex-direction:column;align-items:center;
  justify-content:center;gap:28px;background:#031727f5;color:#fff;font:600 20px/1.7 sans-serif;text-align:center;
  white-space:pre-line;touch-action:none`;
const BUTTON_LOOK = `padding:12px 28px;border:1px solid #ffffff80;border-radius:10px;background:none;color:#fff;
  font:inherit;font-size:16px`;

/** Keeps the game from being played on an upright window, and asks the player to turn it. He may also leave. */
export class OrientationGate {
  isBlocked = false;
  private prompt: HTMLElement | undefined;
  private lastSize = '';
  private readonly life = new AbortController();

  constructor(
    private readonly page: Window,
    private readonly stopFire: () => void,
    private readonly leave: () => void,
    private readonly font: () => string | undefined,
  ) {}

  install(): void {
    const { signal } = this.life;
    for (const change of ['resize', 'orientationchange']) {
      const follow = () => {
        // Fire stops here even when update() returns early because the window has no size.
        this.stopFire();
        this.update();
      };
      this.page.addEventListener(change, follow, { signal });
    }
    // Capturing on the window comes before the listeners of the elements below, so what is
    // swallowed never reaches them. Browsers may ignore preventDefault() in touch listeners on a
    // window unless passive is false.
    for (const input of INPUTS)
      this.page.addEventListener(input, (event) => this.swallow(event), { capture: true, passive: false, signal });
    this.update();
  }

  private swallow(event: Event): void {
    // The prompt's button must still get its events, or the player could not leave.
    if (!this.isBlocked || (event.target instanceof HTMLButtonElement && this.prompt?.contains(event.target))) return;
    if (event.cancelable) event.preventDefault();
    event.stopImmediatePropagation();
  }

  update(): void {
    const { innerWidth: width, innerHeight: height } = this.page;
    if (this.life.signal.aborted || !(width > 0 && height > 0)) return;
    // A square window counts as playable: 390x844 is blocked, 844x390 and 800x800 are not.
    const isUpright = height > width;
    const size = `${width}x${height}`;
    if (size !== this.lastSize || isUpright !== this.isBlocked) this.stopFire();
    this.lastSize = size;
    this.isBlocked = isUpright;
    this.prompt ??= this.makePrompt();
    this.prompt.style.display = isUpright ? 'flex' : 'none';
    if (isUpright) this.prompt.style.fontFamily = this.font() ?? '';
  }

  private makePrompt(): HTMLElement {
    const { document } = this.page;
    const prompt = document.createElement('div');
    prompt.id = ID;
    prompt.style.cssText = LOOK;
    const text = document.createElement('p');
    text.role = 'status';
    text.ariaLive = 'polite';
    text.textContent = TEXTS.upright;
    const button = document.createElement('button');
    button.textContent = TEXTS.home;
    button.style.cssText = BUTTON_LOOK;
    button.onclick = this.leave;
    prompt.append(text, button);
    document.body.append(prompt);
    return prompt;
  }

  dispose(): void {
    this.life.abort();
    this.prompt?.remove();
  }
}
