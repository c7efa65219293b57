import { tween, UIOpacity } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import { model } from '../room/GameModel';
import { Layers } from '../room/Layers';
import { addArt } from '../room/art-store';

/** What a bullet of that weapon level leaves at the place where it hits. */
export function showNet(at: Point, level: number): void {
  const net = addArt(Layers.getInstance().strikes, 'net', at, level - model.firstLevel + 1);
  net.setScale(0.4, 0.4);
  tween(net)
    .to(0.14, { scale: { x: 1, y: 1 } }, { easing: 'backOut' })
    .start();
  tween(net.addComponent(UIOpacity))
    .delay(0.2)
    .to(0.16, { opacity: 0 })
    .call(() => net.destroy())
    .start();
}
