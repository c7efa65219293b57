import { Color } from '../math';
import { Component } from '../node/component';

interface Picture {
  repaint(): void;
}

const waiting: Picture[] = [];

/** Paints it before the next frame is drawn. */
export const paintSoon = (picture: Picture): void => void waiting.push(picture);

/** Paints what has changed since the last frame. */
export function paintAll(): void {
  for (const each of waiting.splice(0)) {
    try {
      each.repaint();
    } catch (error) {
      reportError(error);
    }
  }
}

/** A component that draws its node. It paints at most once a frame, and only after changes. */
export abstract class Renderable extends Component {
  static override readonly saved: readonly string[] = ['enabled', 'color'];

  readonly #color = new Color();
  #waits = false;

  /** The component's own colour: set it anew to change it. Its alpha holds for the node's children too. */
  get color(): Readonly<Color> {
    return this.#color;
  }
  set color(color: Readonly<Pick<Color, 'r' | 'g' | 'b' | 'a'>>) {
    if (this.#color.equals(color)) return;
    const { tint } = this.#color;
    this.#color.set(color);
    if (this.enabledInHierarchy) this.node.fade(undefined, this.#color.a / 255);
    if (tint !== this.#color.tint) this.changed();
  }

  /** Asks for a new picture. */
  changed(): void {
    if (this.#waits) return;
    this.#waits = true;
    paintSoon(this);
  }

  repaint(): void {
    this.#waits = false;
    if (this.enabledInHierarchy) this.paint();
  }

  protected abstract paint(): void;
  /** Takes the picture away. */
  protected clear(): void {
    this.node.view.draw.clear();
  }

  override onEnable(): void {
    this.node.fade(undefined, this.#color.a / 255);
    this.changed();
  }

  override onDisable(): void {
    // A hidden node keeps its picture for when it shows again.
    if (!this.enabled) this.onDestroy();
  }

  override onDestroy(): void {
    this.node.fade(undefined, 1);
    this.clear();
  }

  override onBoxChanged(): void {
    this.changed();
  }
}
