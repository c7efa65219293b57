/** What a button does with a press that it follows itself. `down` returns whether it takes the press. */
export interface PointerHandlers {
  down(event: PointerEvent): boolean;
  move(event: PointerEvent): void;
  up(event: PointerEvent): void;
  cancel(): void;
}

const HELD_QUIET_MS = 1000;
const RELEASED_QUIET_MS = 600;

/** One press at a time on a page button, followed over the whole window. The click that the page makes of it is swallowed. */
export class TwinGesture {
  private handlers: PointerHandlers | undefined;
  private held: { id: number; life: AbortController } | undefined;
  private swallowNext = false;
  private quietUntil = 0;

  constructor(
    private readonly element: HTMLElement,
    /** Whether the button can be pressed right now. */
    private readonly pressable: () => boolean,
  ) {
    element.addEventListener('pointerdown', (event) => this.begin(event));
    element.addEventListener('lostpointercapture', (event) => {
      if (event.pointerId === this.held?.id) this.cancel();
    });
  }

  follow(handlers: PointerHandlers | undefined): void {
    this.cancel();
    this.handlers = handlers;
  }

  cancel(): void {
    if (!this.held) return;
    this.release();
    this.handlers?.cancel();
  }

  /** Whether a click belongs to a press that was followed. Clicks of the keyboard never do. */
  swallows(click: MouseEvent): boolean {
    if (click.detail === 0 || !(this.swallowNext || performance.now() < this.quietUntil)) return false;
    this.swallowNext = false;
    return true;
  }

  private begin(event: PointerEvent): void {
    if (!this.handlers || event.button !== 0 || this.held) return;
    this.swallowNext = false;
    if (!this.pressable() || !this.handlers.down(event)) return;
    const life = new AbortController();
    this.held = { id: event.pointerId, life };
    this.quietUntil = performance.now() + HELD_QUIET_MS;
    keep(event);
    try {
      this.element.setPointerCapture(event.pointerId);
    } catch {
      // The window's events are enough.
    }
    const listen = (type: 'pointermove' | 'pointerup' | 'pointercancel', follow: (event: PointerEvent) => void) =>
      window.addEventListener(type, (next) => next.pointerId === event.pointerId && follow(next), {
        capture: true,
        signal: life.signal,
      });
    listen('pointermove', (next) => {
      keep(next);
      this.handlers?.move(next);
    });
    listen('pointerup', (next) => {
      this.release();
      keep(next);
      this.handlers?.up(next);
    });
    listen('pointercancel', () => this.cancel());
    window.addEventListener('blur', () => this.cancel(), { signal: life.signal });
  }

  private release(): void {
    const { held, element } = this;
    if (!held) return;
    this.held = undefined;
    held.life.abort();
    this.swallowNext = true;
    this.quietUntil = performance.now() + RELEASED_QUIET_MS;
    if (element.hasPointerCapture(held.id)) element.releasePointerCapture(held.id);
  }
}

function keep(event: Event): void {
  event.preventDefault();
  event.stopPropagation();
}
