import type { Insets } from './ViewportGeometry';

const SIDES = ['left', 'right', 'top', 'bottom'];

/** Reads how much of each side of the page the device covers: only style rules know, so an unseen element carries them. */
export class SafeAreaProbe {
  private readonly element = document.createElement('div');
  private readonly watch: ResizeObserver;

  /** `changed` hears of covered parts alone: a phone that is turned about keeps its size, and its notch changes sides. */
  constructor(changed = () => {}) {
    this.element.setAttribute('aria-hidden', 'true');
    // Each side has another share in its size: only so the observer hears of a notch that changes sides.
    const [left, right, top, bottom] = SIDES.map((side) => `env(safe-area-inset-${side}, 0px)`);
    this.element.style.cssText = `position: fixed; left: 0; top: 0; visibility: hidden; pointer-events: none;
      padding: ${top} ${right} ${bottom} ${left};
      width: calc(${left} + 2 * ${right}); height: calc(${top} + 2 * ${bottom});`;
    document.body.append(this.element);
    let known = this.read().join();
    this.watch = new ResizeObserver(() => {
      const before = known;
      known = this.read().join();
      if (known !== before) changed();
    });
    this.watch.observe(this.element);
  }

  /** For a stage that stands in the page turned by so many degrees. */
  insets(turn: 0 | 90 | -90): Insets {
    const [left, right, top, bottom] = this.read();
    if (turn === 90) return { left: top, right: bottom, top: right, bottom: left };
    if (turn === -90) return { left: bottom, right: top, top: left, bottom: right };
    return { left, right, top, bottom };
  }

  remove(): void {
    this.watch.disconnect();
    this.element.remove();
  }

  private read(): [number, number, number, number] {
    const style = getComputedStyle(this.element);
    const width = (side: string) => parseFloat(style.getPropertyValue(`padding-${side}`)) || 0;
    return [width('left'), width('right'), width('top'), width('bottom')];
  }
}

/** Without this the page is kept out of the covered parts, and draws bars there. */
export function coverWholeScreen(): void {
  const meta = document.querySelector<HTMLMetaElement>('meta[name="viewport"]');
  if (!meta || meta.content.includes('viewport-fit')) return;
  meta.content = `${meta.content || 'width=device-width,initial-scale=1'},viewport-fit=cover`;
}
