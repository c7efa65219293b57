/*
 * Draws one use of the chain bombs, from the cannon's flashes to the last explosion. `launch`
 * fixes the path of each bomb, `land` notes when one may go off, and `draw` works out each picture
 * from the time it is given. A bomb goes off when it has both arrived and been awarded, in
 * whichever order these come. The owner calls `draw` for every frame and destroys the node once it
 * returns false.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { SOUND_NAMES } from '../../../../src/mirror-marl/art/sounds';
import { between } from '../../../../src/presentation/easing';
import type { ServerMs } from '../../../../src/records/authority';
import type { BombPoint } from './bomb-points';
import type { MarlWeaponScene } from './MarlWeaponArt';
import type { WeaponTracks } from './tracks';

const FLIGHT_MS = 820;
/**
 * Bombs leave at 0, 100 and 200 ms after the use, and so arrive at 820, 920 and 1020.
 */
const BETWEEN_MS = 100;
/** Until then the authority may say that a bomb has landed. */
const WAITS_MS = 4000;
const BOMBS = 3;

interface Bomb {
  readonly flight: ReturnType<WeaponTracks['flight']['create']>;
  readonly from: Point;
  readonly to: Point;
  readonly angle: number;
  readonly launchedAt: ServerMs;
  hasStarted: boolean;
  /** Told by the authority: until then it hangs over its target unseen. */
  landsAt?: ServerMs;
  impact?: ReturnType<WeaponTracks['impact']['create']>;
}

/** Three bombs that leave a cannon one after the other. Each goes off when the authority pays for it. */
export class ChainBombs {
  readonly node = new SceneNode('bombs');
  private readonly impactMs: number;

  /** Nothing where the cannon isn't on the screen. */
  static launch(
    tracks: WeaponTracks,
    scene: MarlWeaponScene,
    targets: readonly BombPoint[],
    seat: number,
    at: ServerMs,
  ): ChainBombs | undefined {
    // A target without a muzzle drops out here, and the count below then refuses the whole volley:
    // it is three bombs or nothing.
    const bombs = targets.flatMap((target, i): Bomb[] => {
      const from = scene.muzzle(seat, target.angel);
      if (!from) return [];
      const flight = tracks.flight.create();
      return [
        {
          flight,
          from,
          to: scene.toScreen(target),
          angle: target.angel,
          launchedAt: at + BETWEEN_MS * i,
          hasStarted: false,
        },
      ];
    });
    return targets.length === BOMBS && bombs.length === BOMBS
      ? new ChainBombs(tracks, scene, bombs, seat, at)
      : undefined;
  }

  private constructor(
    private readonly tracks: WeaponTracks,
    private readonly scene: MarlWeaponScene,
    private readonly bombs: readonly Bomb[],
    private readonly seat: number,
    private readonly usedAt: ServerMs,
  ) {
    // The explosion ends at the track's `shootOver` event if it has one, else with the whole
    // track.
    this.impactMs = tracks.impact.event('shootOver') ?? tracks.impact.duration;
    for (const { flight, angle } of bombs) this.place(flight.node, angle).visible = false;
  }

  private place(node: SceneNode, angle: number): SceneNode {
    this.node.add(node).scale(this.scene.scale()).rotation = this.scene.rotation(this.seat, angle);
    return node;
  }

  land(index: number, at: ServerMs): void {
    const bomb = this.bombs[index];
    // The first award stands, and an index without a bomb is ignored. An award can't shorten the
    // flight: for the second bomb of a use at 0, an award at 100 gives max(100, 100 + 820) = 920.
    if (bomb) bomb.landsAt ??= Math.max(at, bomb.launchedAt + FLIGHT_MS);
  }

  /** False once all is over. */
  draw(at: ServerMs): boolean {
    for (const bomb of this.bombs) if (at >= bomb.launchedAt) this.drawBomb(bomb, at);
    // Bombs without an award keep the effect alive for 4000 ms after the use; past that, it lasts
    // while an explosion is still playing.
    return at < this.usedAt + WAITS_MS || this.bombs.some(({ impact }) => impact && !impact.node.destroyed);
  }

  private drawBomb(bomb: Bomb, at: ServerMs): void {
    const { scene, tracks, seat, impactMs } = this;
    const { flight, from, to, angle, launchedAt, landsAt } = bomb;
    const elapsed = at - launchedAt;
    const flies = elapsed < FLIGHT_MS;
    if (!bomb.hasStarted) {
      bomb.hasStarted = true;
      // If the first frame comes after the flight is over, the cannon neither flashes nor sounds
      // for a shot long past.
      if (flies) {
        scene.fire(seat, angle, launchedAt);
        scene.sound(SOUND_NAMES.weapons[52]);
      }
    }
    flight.node.visible = flies;
    if (flies) {
      const { x, y } = between(from, to, elapsed / FLIGHT_MS);
      flight.node.at(x, y);
      flight.draw(elapsed);
    }
    if (flies || landsAt === undefined || at < landsAt) return;
    // Made on the first frame at or after landing, so the sound is heard once.
    if (!bomb.impact) {
      bomb.impact = tracks.impact.create();
      this.place(bomb.impact.node, angle).at(to.x, to.y);
      scene.sound(SOUND_NAMES.bombLands);
    }
    const { node, draw } = bomb.impact;
    // `impact` stays set after its node is destroyed, which keeps the bomb from exploding again.
    if (node.destroyed) return;
    if (at - landsAt < impactMs) draw(at - landsAt);
    else node.destroy();
  }
}
