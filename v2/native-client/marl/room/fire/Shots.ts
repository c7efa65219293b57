/*
 * Turns the authority's room states into flying bullets and hit nets. For each state, `meet` has
 * to come before `follow`: it notes where the struck fish are, and `follow` then shows those hits
 * and takes over the new list of projectiles. Between states `draw` moves each bullet on from its
 * last told position, by its speed and the time since.
 */
import { SceneNode, type Point } from '../../../../../engine/index';
import { BULLET_PREFAB, HIT_NETS } from '../../../../src/mirror-marl/art/fish';
import { shotSound } from '../../../../src/mirror-marl/art/sounds';
import type {
  AuthorityProjectile,
  AuthorityRoomEvent,
  AuthorityRoomState,
  ServerMs,
} from '../../../../src/records/authority';
import type { MarlPart, News } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { spare } from '../spare';

const NET_MS = 290;
/** A fish flashes only for a hit that has just been told. */
const FRESH_MS = 150;

interface Bullet {
  readonly node: SceneNode;
  draw(age: number): void;
}

type Impact = AuthorityRoomEvent & { readonly fishId: string; readonly point: Point };

/** Everybody's shots on their way, and the nets where they hit. */
export class Shots implements MarlPart {
  /**
   * By projectile id. `draw` makes the missing ones, `follow` destroys those that the latest state
   * no longer names.
   */
  private readonly bullets = new Map<string, Bullet>();
  private projectiles: readonly AuthorityProjectile[] = [];
  private toldAt: ServerMs = 0;
  private impacts: readonly Impact[] = [];

  private constructor(
    private readonly room: MarlSea,
    private readonly makeNet: (() => SceneNode) | undefined,
  ) {}

  static async build(room: MarlSea): Promise<Shots> {
    const { art, sourceId } = room;
    // A game with the net's clip needs no sprite: `hit` plays the clip, and `makeNet` stays
    // undefined.
    const net = art.hasClip('bulletNet1') ? undefined : HIT_NETS[sourceId];
    const makeNet = net === undefined ? undefined : await spare('net', art.prepareSprite(net));
    return new Shots(room, makeNet);
  }

  /** Where the fish are now, before those that were caught go. */
  meet({ events }: AuthorityRoomState): void {
    // Replaced whole with every state. Impacts without a fish, or whose fish has no place on the
    // screen, are dropped and get no net.
    this.impacts = events.flatMap((event) => {
      const point = event.kind === 'impact' && event.fishId ? this.room.world.fishScreen(event.fishId) : undefined;
      return point ? [{ ...event, fishId: event.fishId!, point }] : [];
    });
  }

  readonly messages = {
    shot: ({ isOwn }: News) => {
      if (isOwn) this.room.sounds.effect(shotSound(this.room.sourceId));
    },
  } satisfies MarlPart['messages'];

  follow({ at, projectiles = [] }: AuthorityRoomState): void {
    for (const impact of this.impacts) this.hit(impact, at);
    this.projectiles = projectiles;
    this.toldAt = at;
    const flying = new Set(projectiles.map(({ id }) => id));
    for (const [id, { node }] of this.bullets) {
      if (flying.has(id)) continue;
      node.destroy();
      this.bullets.delete(id);
    }
  }

  private hit({ eventSeq, sessionId, shotSeq, fishId, at, point }: Impact, now: ServerMs): void {
    const { room, makeNet } = this;
    // The key joins event, session, shot and fish, so that a hit told again in a later state isn't
    // shown twice.
    if (!room.first('impact', eventSeq, sessionId, shotSeq, fishId)) return;
    // A hit told 200 ms late still gets its net, but no flash.
    if (now - at <= FRESH_MS) room.world.markHit(fishId, room.host.time.now());
    room.play('bulletNet1', { at, ...point });
    if (!makeNet) return;
    const node = room.layers.effects.add(makeNet()).at(point.x, point.y).scale(room.world.scale);
    // Fades evenly: at 145 ms the net is half transparent.
    room.showFor(node, at, NET_MS, (age) => (node.alpha = 1 - age / NET_MS));
  }

  draw(at: ServerMs): void {
    const { world, layers } = this.room;
    if (!world.visible) return;
    for (const { id = '', position, direction, speed = 0, bornAt = 0, expiresAt } of this.projectiles) {
      if (!position || !direction) continue;
      const bullet = this.bullets.get(id) ?? bulletOf(this.room);
      if (!this.bullets.has(id)) {
        this.bullets.set(id, bullet);
        layers.shots.add(bullet.node);
      }
      const until = Number(expiresAt);
      // Positions are those of `toldAt`, and flight stops at expiry: told at 1000, expiring at
      // 1200 and drawn at 1250 gives 0.2 s, so 120 units at speed 600. A time before `toldAt`
      // counts as zero, and the bullet doesn't run backwards.
      const seconds = Math.max(0, Math.min(at, until) - this.toldAt) / 1000;
      const place = { x: position.x + direction.x * speed * seconds, y: position.y + direction.y * speed * seconds };
      const { x, y } = world.toScreen(place);
      const { node } = bullet;
      node.at(x, y).scale(world.scale).rotation = world.shotRotation(direction);
      node.visible = at <= until;
      bullet.draw(at - bornAt);
    }
  }
}

/** A shot that is drawn by a prefab shows as soon as that has been read. */
function bulletOf(room: MarlSea): Bullet {
  const { art } = room;
  if (art.hasClip('bullet1')) {
    const clip = art.clip('bullet1');
    return { node: clip.node, draw: (age) => clip.draw(age, true) };
  }
  // The empty node is placed, turned and moved like any other while its picture is being read, so
  // the picture appears where the bullet is by then.
  const node = new SceneNode('bullet');
  void room.soon(art.prefabNode(BULLET_PREFAB, 'Bullet'), (picture) => node.add(picture));
  return { node, draw: () => {} };
}
