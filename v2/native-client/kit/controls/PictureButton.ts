import { SceneNode, type Label, type Rect, type TextStyle } from '../../../../engine/index';
import { around, drawFitted, type Size, type Spot } from './pictures';
import { takePresses } from './presses';
import { centredText } from './texts';
import type { FrameArt } from '../picture/frame-art';

export interface Faces {
  readonly up: FrameArt;
  readonly down?: FrameArt;
  /** While the button is switched on. */
  readonly on?: FrameArt;
  /** Lies over the picture then. */
  readonly light?: FrameArt;
}

export interface ButtonPlan {
  /** What the button is called where it can't be seen. */
  readonly caption: string;
  /** Writes the caption on the button too. */
  readonly title?: Title;
  /** Of the picture. */
  readonly size: Size;
  readonly faces: Faces;
  /** Its middle; some buttons are placed later. */
  readonly at?: Spot;
  /** Where the picture lies from there. */
  readonly offset?: Spot;
  /** Where it takes presses, if not over its picture. */
  readonly area?: Rect;
  /** Without one the button is dim and does nothing. */
  readonly press: (() => void) | undefined;
}

export interface Title extends TextStyle {
  readonly at: Spot;
  readonly box: Size;
}

/** How much is seen of a control that does nothing now. */
export const DIM = 0.55;

/** A button that shows another picture while it is held, or switched on. What else is on it goes into its node. */
export class PictureButton {
  readonly node: SceneNode;
  readonly title: Label | undefined;
  private readonly face: SceneNode;
  private faces: Faces;
  private readonly size: Size;
  private shown: FrameArt | undefined;
  private shownLight: FrameArt | undefined;
  private held = false;
  private on = false;

  constructor(parent: SceneNode, plan: ButtonPlan) {
    const { caption, title, size, faces, at = [0, 0], offset = [0, 0], area, press } = plan;
    this.faces = faces;
    this.size = size;
    this.node = parent.add(new SceneNode(caption)).at(...at);
    this.face = this.node.add(new SceneNode()).at(...offset);
    const hold = (held: boolean) => {
      this.held = held && !!press;
      this.paint();
    };
    takePresses(this.node, area ?? around(size), caption, { click: press, hold });
    if (!press) this.node.alpha = DIM;
    if (title) this.title = centredText(this.node, caption, title.box, ...title.at, title);
    this.paint();
  }

  switch(on: boolean): void {
    this.on = on;
    this.paint();
  }

  dress(faces: Faces): void {
    this.faces = faces;
    this.paint();
  }

  private paint(): void {
    const { faces, held, on } = this;
    const art = (held ? faces.down : on ? faces.on : undefined) ?? faces.up;
    const light = on && !held ? faces.light : undefined;
    if (art === this.shown && light === this.shownLight) return;
    this.shown = art;
    this.shownLight = light;
    this.face.draw.clear();
    drawFitted(this.face, art, this.size);
    if (light) drawFitted(this.face, light, this.size);
  }
}
