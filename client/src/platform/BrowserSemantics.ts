import { browserDocument } from './RuntimeHost';

const UNSEEN = `position: absolute; width: 1px; height: 1px; margin: -1px; overflow: hidden; clip-path: inset(50%);
  white-space: nowrap;`;

/** A hidden text of the page that screen readers speak politely whenever it changes. In the app it only keeps values. */
export class SemanticStatus {
  readonly element = browserDocument()?.createElement('div');
  readonly dataset: DOMStringMap = this.element?.dataset ?? {};
  isDisposed = false;
  private value = '';
  private identity = '';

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
    this.value = text ?? '';
    if (this.element) this.element.textContent = this.value;
  }

  setAttribute(name: string, value: string): void {
    this.element?.setAttribute(name, value);
  }

  remove(): void {
    this.isDisposed = true;
    this.element?.remove();
    this.value = '';
  }
}
