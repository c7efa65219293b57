import { browserDocument } from './RuntimeHost';

const UNSEEN = `position: absolute; width: 1px; height: 1px; margin: -1px; overflow: hidden; clip-path: inset(50%);
  white-space: nowrap;`;

const SUMS_EVERY_MS = 4000;

/** A hidden text of the page that screen readers speak politely whenever it changes. In the app it only keeps values. */
export class SemanticStatus {
  readonly element = browserDocument()?.createElement('div');
  readonly dataset: DOMStringMap = this.element?.dataset ?? {};
  isDisposed = false;
  private value = '';
  private identity = '';
  /** When sums may be told again, and what waits for that. */
  private nextSums = 0;
  private waiting: ReturnType<typeof setTimeout> | undefined;

  constructor() {
    if (!this.element) return;
    this.element.style.cssText = UNSEEN;
    this.element.setAttribute('role', 'status');
    this.element.setAttribute('aria-live', 'polite');
    document.body.append(this.element);
  }

  get id(): string {
    return this.identity;
  }
  set id(id: string) {
    this.identity = id;
    if (this.element) this.element.id = id;
  }

  get textContent(): string {
    return this.value;
  }
  set textContent(text: string | null | undefined) {
    clearTimeout(this.waiting);
    this.waiting = undefined;
    this.value = text ?? '';
    if (this.element) this.element.textContent = this.value;
  }

  /** For sums that change with every shot: told each time, they would keep a screen reader talking without end. */
  followSums(text: string): void {
    if (text === this.value) return;
    this.value = text;
    if (this.waiting !== undefined) return;
    const tell = () => {
      this.textContent = this.value;
      this.nextSums = performance.now() + SUMS_EVERY_MS;
    };
    const wait = this.nextSums - performance.now();
    if (wait <= 0) tell();
    else this.waiting = setTimeout(tell, wait);
  }

  setAttribute(name: string, value: string): void {
    this.element?.setAttribute(name, value);
  }

  remove(): void {
    this.isDisposed = true;
    this.textContent = '';
    this.element?.remove();
  }
}
