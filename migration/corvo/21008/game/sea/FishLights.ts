import { Renderable } from '../../../../../hosted/engine';
import type { AttachedEmitters } from '../../../../../v2/src/mirror-corvo/particles/AttachedEmitters';
import { flatLight } from '../../../../../v2/src/mirror-corvo/particles/color';
import { corvoSymbol } from '../../../../../v2/src/mirror-corvo/source';
import { lightPicture } from '../art/art';
import type { FishBody } from './FishBody';

/** The flames, orbs and stars that a fish carries, laid over its picture. */
export class FishLights extends Renderable {
  emitters!: AttachedEmitters;
  body!: FishBody;
  /** Of its model. */
  scale = 1;
  /** Since they were last drawn. */
  private seconds = 0;

  override update(seconds: number): void {
    this.seconds += seconds;
    this.changed();
  }

  protected paint(): void {
    const { emitters, body, scale, seconds } = this;
    const [, middle = 0, ahead = 0] = corvoSymbol(body.symbol)?.center ?? [];
    const { draw } = this.node.view;
    draw.clear();
    emitters.step(seconds, (picture, _, y, z, size, color) => {
      // The picture looks left, and drawings run downwards.
      const left = (ahead - z) * scale;
      const top = (middle - y) * scale + body.swingAt(left / body.width + 0.5);
      const look = { ...flatLight(color), blend: 'add' } as const;
      draw.image(lightPicture(picture), left - size / 2, top - size / 2, size, size, look);
    });
    this.seconds = 0;
  }
}
