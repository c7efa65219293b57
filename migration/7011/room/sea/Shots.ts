/*
 * Shows the shots in flight, one node for each id that the authority lists. `sync` destroys what
 * has left the list, redirects known shots and launches new ones; `tick` moves them between
 * states.
 */
import type { Mirror7011Projectile } from '../../../../v2/src/mirror7011/records';
import { MIRROR7011_CLIPS } from '../../../../v2/src/mirror7011/art/symbols';
import { mirror7011ShotPlace } from '../../../../v2/src/mirror7011/world/launch';
import type { Node } from '../../page/engine/members';
import { mirror7011PlayAnimation, placeArt } from '../art/pieces';
import type { RoomArt } from '../art/RoomArt';
import type { Mirror7011OmbrelStage } from '../ombrel/Stage';
import { Glide } from './Glide';

interface Shot {
  readonly glide: Glide;
  /** When it was fired. */
  readonly since: number;
}

/** The shots in flight. */
export class Shots {
  private readonly shown = new Map<string, Shot>();

  constructor(
    private readonly layer: Node,
    private readonly art: RoomArt,
    private readonly eyes: Pick<Mirror7011OmbrelStage, 'carry'>,
  ) {}

  get size(): number {
    return this.shown.size;
  }

  sync(shots: ReadonlyMap<string, Mirror7011Projectile>, now: number): void {
    for (const [id, { glide }] of this.shown) {
      if (shots.has(id)) continue;
      glide.node.destroy();
      this.shown.delete(id);
    }
    for (const shot of shots.values()) {
      const known = this.shown.get(shot.id);
      if (known) known.glide.follow(shot, now);
      else this.shown.set(shot.id, this.launch(shot, now));
    }
  }

  private launch(shot: Mirror7011Projectile, now: number): Shot {
    const { bullets, firstBullet } = this.art;
    // A shot without a type counts as type 0, and a type that has no bullet art is shown with the
    // first bullet.
    const node = placeArt(bullets.get(shot.bulletType ?? 0) ?? firstBullet, this.layer);
    mirror7011PlayAnimation(node, MIRROR7011_CLIPS.flight, true);
    // Uses the clock that `tick` is given too, so `now - since` is the shot's age in milliseconds.
    return { glide: new Glide(node, shot, now), since: now };
  }

  tick(now: number): void {
    for (const { glide, since } of this.shown.values()) {
      glide.tick(now);
      const { x, y, z } = mirror7011ShotPlace(glide.place, this.eyes.carry(glide.place), now - since);
      // Overrides the position the glide has just set. The glide's own `place` stays unshifted, so
      // the shift is reckoned afresh each tick and doesn't add up.
      glide.node.setPosition(x, y, z);
    }
  }
}
