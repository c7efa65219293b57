import type { Node } from '../node/node';
import { Button } from './button';
import { callHandlers, type ClickHandler } from './handlers';

/** A button that is on or off. Emits "toggle" on its node, and calls `checkHandlers` with itself, whenever that changes. */
export class Toggle extends Button {
  static override readonly EventType = { ...Button.EventType, TOGGLE: 'toggle' } as const;
  static override readonly saved = [...Button.saved, 'checkMark', 'isChecked'];

  checkHandlers: ClickHandler[] = [];
  #isChecked = false;
  #checkMark: Node | null = null;

  /** Is to be seen while it is on. */
  get checkMark(): Node | null {
    return this.#checkMark;
  }
  set checkMark(mark: Node | null) {
    this.#checkMark = mark;
    if (mark) mark.active = this.#isChecked;
  }

  get isChecked(): boolean {
    return this.#isChecked;
  }
  set isChecked(checked: boolean) {
    if (checked === this.#isChecked) return;
    this.setChecked(checked);
    // What a package says is no change.
    if (!this.enabledInHierarchy) return;
    callHandlers(this.checkHandlers, this);
    this.node.emit(Toggle.EventType.TOGGLE, this);
  }

  /** Tells nobody. */
  setChecked(checked: boolean): void {
    this.#isChecked = checked;
    if (this.#checkMark) this.#checkMark.active = checked;
  }

  override click(): void {
    this.isChecked = !this.#isChecked;
    super.click();
  }
}
