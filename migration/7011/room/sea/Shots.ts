import type { Node } from '../../../../hosted/engine';
import type { Mirror7011Projectile } from '../../../../v2/src/mirror7011/records';
import { MIRROR7011_CLIPS } from '../../../../v2/src/mirror7011/art/symbols';
import { mirror7011PlayAnimation, placeArt } from '../art/pieces';
import type { RoomArt } from '../art/RoomArt';
import { Glide } from './Glide';

/** The shots in flight. */
export class Shots {
  private readonly shown = new Map<string, Glide>();

  constructor(
    private readonly layer: Node,
    private readonly art: RoomArt,
  ) {}

  get size(): number {
    return this.shown.size;
  }

  sync(shots: ReadonlyMap<string, Mirror7011Projectile>, now: number): void {
    for (const [id, { node }] of this.shown) {
      if (shots.has(id)) continue;
      node.destroy();
      this.shown.delete(id);
    }
    for (const shot of shots.values()) {
      const known = this.shown.get(shot.id);
      if (known) known.follow(shot, now);
      else this.shown.set(shot.id, this.launch(shot, now));
    }
  }

  private launch(shot: Mirror7011Projectile, now: number): Glide {
    const { bullets, firstBullet } = this.art;
    const node = placeArt(bullets.get(shot.bulletType ?? 0) ?? firstBullet, this.layer);
    mirror7011PlayAnimation(node, MIRROR7011_CLIPS.flight, true);
    return new Glide(node, shot, now);
  }

  tick(now: number): void {
    for (const shot of this.shown.values()) shot.tick(now);
  }
}
