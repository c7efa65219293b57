import { tween, UIOpacity } from '../../../hosted/engine';
import { model } from '../room/GameModel';
import { Layers } from '../room/Layers';
import { addArt } from '../room/art-store';
import type { Bullet } from './Bullet';

/** Opens where the bullet was seen last. */
export function showNet({ node: { position }, type }: Bullet): void {
  const net = addArt(Layers.getInstance().strikes, 'net', position, type - model.firstLevel + 1);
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
