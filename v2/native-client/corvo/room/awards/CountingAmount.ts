import type { SceneNode } from '../../../../../engine/index';
import { clamped } from '../../../../src/presentation/easing';
import type { PictureFont } from '../../../kit/picture/picture-font';
import type { CorvoPond } from '../CorvoPond';
import { PaintedNumber } from '../hud/PaintedNumber';
import { corvoMoney } from '../money';

/** An amount that an extra multiple makes larger before the player's eyes. Without one it stands there whole. */
export class CountingAmount {
  readonly number: PaintedNumber;
  /** The multiple, where there is one. */
  readonly stamp: PaintedNumber | undefined;

  constructor(
    parent: SceneNode,
    { art }: CorvoPond,
    private readonly units: number,
    private readonly extra: number,
    { room, font = art.scope.fonts.ownNumber }: { readonly room: number; readonly font?: PictureFont },
  ) {
    this.number = new PaintedNumber(parent, font, room);
    if (extra > 1) {
      this.stamp = new PaintedNumber(parent, art.scope.fonts.multiple, 125);
      this.stamp.show(`${extra}x`);
    }
    this.count(0);
  }

  /** From the amount without its multiple to all of it, while t goes from 0 to 1. */
  count(t: number): void {
    const { units, extra } = this;
    this.number.show(corvoMoney(extra > 1 ? Math.floor(units * (1 / extra + (1 - 1 / extra) * clamped(t))) : units));
  }
}
