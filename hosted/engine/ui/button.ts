/*
 * Turns what the pointer does on a node's view into clicks and into one of four looks. Pointer
 * events, `interactable` and enabling change a few private flags, and `#show` then works out the
 * look from them and puts it on the target as a colour, a sprite frame or a size. Clicks take a
 * path of their own, which doesn't depend on the look.
 */
import type { SpriteFrame } from '../draw/sprite-frame';
import { Renderable } from '../draw/renderable';
import { Sprite } from '../draw/sprite';
import { Color, type Vec3 } from '../math';
import { Component } from '../node/component';
import type { Node } from '../node/node';
import { callHandlers, type ClickHandler } from './handlers';
import { tween, type Tween } from '../tween/tween';

type Look = 'normal' | 'hover' | 'pressed' | 'disabled';

const TRANSITIONS = { NONE: 0, COLOR: 1, SPRITE: 2, SCALE: 3 } as const;

/** Emits "click" on its node, and calls its handlers. */
export class Button extends Component {
  static readonly Transition = TRANSITIONS;
  static readonly EventType = { CLICK: 'click' } as const;
  static override readonly saved = ['enabled', 'interactable'];

  handlers: ClickHandler[] = [];
  /** What shows the button's state; its own node where none is set. */
  target: Node | null = null;
  transition: number = TRANSITIONS.NONE;
  normalColor: Readonly<Color> = Color.WHITE;
  hoverColor: Readonly<Color> = Color.WHITE;
  pressedColor: Readonly<Color> = new Color(200, 200, 200);
  disabledColor: Readonly<Color> = new Color(124, 124, 124);
  normalSprite: SpriteFrame | null = null;
  hoverSprite: SpriteFrame | null = null;
  pressedSprite: SpriteFrame | null = null;
  disabledSprite: SpriteFrame | null = null;
  /** How large a pressed button is. */
  pressedScale = 1.2;
  /** Seconds that the change of size takes. */
  duration = 0.1;

  #interactable = true;
  #pressed = false;
  #over = false;
  #fullSize: Vec3 | undefined;
  #zooming: Tween<Node> | undefined;
  #listening = false;

  get interactable(): boolean {
    return this.#interactable;
  }
  set interactable(value: boolean) {
    if (value === this.#interactable) return;
    this.#interactable = value;
    // While it takes nothing, "up" and "out" are ignored too, so a press kept here would still
    // show once it is interactable again.
    if (!value) this.#pressed = this.#over = false;
    if (this.node) this.#show();
  }

  override onEnable(): void {
    this.node.input.hold();
    // Disabling leaves the listeners on the view, so a second round of them would make one click
    // count twice.
    if (!this.#listening) this.#listen();
    this.#show();
  }

  override onDisable(): void {
    this.node.input.release();
    this.#pressed = this.#over = false;
    this.#show();
  }

  #listen(): void {
    this.#listening = true;
    const { view } = this.node;
    const turn = (pressed: boolean, over: boolean) => {
      // Repeats are dropped, so that a zoom under way isn't begun anew by an event that changes
      // nothing.
      if (!this.#takes || (pressed === this.#pressed && over === this.#over)) return;
      this.#pressed = pressed;
      this.#over = over;
      this.#show();
    };
    view.on('down', () => turn(true, true));
    view.on('up', () => turn(false, this.#over));
    view.on('over', () => turn(this.#pressed, true));
    // Leaving ends the press as well: a finger that comes back shows "hover", not "pressed".
    view.on('out', () => turn(false, false));
    view.on('click', (event) => {
      if (!this.#takes) return;
      // A button on a button is a click on the upper one alone.
      event.stop();
      this.click();
    });
  }

  get #takes(): boolean {
    return this.#interactable && this.enabledInHierarchy;
  }

  /** What a click does, whether it may click now or not. */
  click(): void {
    // Handlers run before the node's event, and get nothing but their own data.
    callHandlers(this.handlers);
    this.node.emit(Button.EventType.CLICK, this);
  }

  #show(): void {
    // The order matters: disabled outdoes pressed, and pressed outdoes hover.
    const look: Look = !this.#interactable ? 'disabled' : this.#pressed ? 'pressed' : this.#over ? 'hover' : 'normal';
    const target = this.target ?? this.node;
    if (this.transition === TRANSITIONS.COLOR) {
      const picture = target.getComponent(Renderable);
      // The look is the first half of a field's name: "hover" reads `hoverColor`.
      if (picture) picture.color = this[`${look}Color`];
    } else if (this.transition === TRANSITIONS.SPRITE) {
      const sprite = target.getComponent(Sprite);
      const frame = this[`${look}Sprite`] ?? this.normalSprite;
      if (sprite && frame) sprite.spriteFrame = frame;
    } else if (this.transition === TRANSITIONS.SCALE) this.#zoom(target, look === 'pressed');
  }

  #zoom(target: Node, pressed: boolean): void {
    // Without an earlier press there is no size to go back to.
    if (!pressed && !this.#fullSize) return;
    // Kept until the way back is done. A press while the target still shrinks from 1.2 to 1 thus
    // aims at 1.2 again, not at 1.2 times some size in between.
    const full = (this.#fullSize ??= target.scale.clone());
    const scale = pressed ? full.clone().times(this.pressedScale) : full;
    this.#zooming?.stop();
    this.#zooming = tween(target).to(this.duration, { scale });
    // The game may give it another size between presses.
    if (!pressed) this.#zooming.call(() => (this.#fullSize = undefined));
    this.#zooming.start();
  }
}
