import { fallbackFont } from './text/fallback-font';

/** Nearly always the browser gives the picture back, and within a moment. */
const PATIENCE_MS = 5000;
/** So long between two frames, and the page was hidden. */
const PAUSE_MS = 1000;
const WORDS = '画面中断了，点击这里重新加载。';

/**
 * A picture that the browser has taken away for good. Who sees nothing must not go on firing, so the frames rest, and a button
 * over the whole page loads it anew.
 */
export class LostPicture {
  private lastAt = 0;
  private missingMs = 0;
  private button: HTMLElement | undefined;

  /** Asked before each frame. */
  isGone(isLost: boolean, now = performance.now()): boolean {
    const passed = Math.min(now - this.lastAt, PAUSE_MS);
    this.lastAt = now;
    this.missingMs = isLost && !isCovered() ? this.missingMs + passed : 0;
    const isGone = this.missingMs > PATIENCE_MS;
    if (isGone) this.button ??= offerReload();
    else this.end();
    return isGone;
  }

  end(): void {
    this.button?.remove();
    this.button = undefined;
  }
}

/** A page that lies over this one has a picture of its own. */
const isCovered = () =>
  document.elementsFromPoint(innerWidth / 2, innerHeight / 2).some((element) => element instanceof HTMLIFrameElement);

function offerReload(): HTMLElement {
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: WORDS });
  Object.assign(button.style, {
    position: 'fixed',
    inset: '0',
    width: '100%',
    zIndex: '2147483647',
    border: '0',
    background: '#083553',
    color: '#ffffff',
    font: `20px ${fallbackFont.css('sans-serif')}`,
  });
  button.addEventListener('click', () => outermost(window).location.reload());
  document.body.append(button);
  return button;
}

/** A hosted game stands in the client's page, and that may stand in a page of somebody else's. */
function outermost(page: Window): Window {
  try {
    return page.parent === page || page.parent.origin !== page.origin ? page : outermost(page.parent);
  } catch {
    return page;
  }
}
