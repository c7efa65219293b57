import type { Point } from '../../../../../engine/index';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskHit } from '../../../../src/vosk/records';
import { resolveVoskWendWheel } from '../../art/effects/wend/wheel';
import { STAGE } from '../../art/stage';
import { actorPosition, type VoskFishActor } from '../../room/fish/FishActor';
import type { VoskPond } from '../../room/VoskPond';
import type { Awards } from '../awards/Awards';
import { markHit } from './mark-hit';
import { paysAtItsEnd } from './pays-later';

/** Fish that have been hit together. */
export interface Strike {
  readonly seat: number;
  /** What a cannon's shot leaves where it hits. Other things leave none. */
  readonly weaponLevel?: number;
  readonly hits: readonly VoskHit[];
  /** All that it pays. */
  readonly reward?: string;
  readonly presentation?: { readonly propType: unknown };
}

const NET_MS = 240;
export const CAUGHT_MS = 310;
/** What everybody gets of a boss comes out below what its catcher gets. */
const WELFARE_BELOW = 52;

/** How a game shows what a shot has caught. */
export interface CatchStyle {
  /** Every fish that is hit gets the shot's net; otherwise the first one does. */
  readonly netsEachFish: boolean;
  /** A caught fish shows that it was hit. */
  readonly hurtsCaught: boolean;
  /** Before its fish are shown one by one. */
  begin?(strike: Strike): void;
  /** Takes it out of the pond, if it is still there. */
  take(hit: VoskHit, fish: VoskFishActor | undefined, point: Point, now: number, seat: number, room: VoskPond): void;
  /** Whether coins come out of it. */
  pays?(hit: VoskHit): boolean;
}

export const PLAIN_CATCH: CatchStyle = {
  netsEachFish: true,
  hurtsCaught: true,
  take(_, fish, __, now, ___, { shoal }) {
    if (fish) shoal.retire(fish, now, CAUGHT_MS);
  },
};

/** Shows what has been hit and caught, as each game has it. */
export class Captures {
  private readonly style: CatchStyle;

  constructor(
    private readonly room: VoskPond,
    private readonly awards: Awards,
  ) {
    this.style = room.game.catches(room, awards);
  }

  show(strike: Strike): void {
    const { room, style } = this;
    const { seat, weaponLevel, hits } = strike;
    const { shoal, time } = room;
    const now = time.now();
    style.begin?.(strike);
    const { netsEachFish, hurtsCaught } = style;
    for (const [nth, hit] of hits.entries()) {
      const fish = shoal.find({ id: hit.fishId, generation: hit.generation });
      const point = this.placeOf(hit, fish);
      if (!point) continue;
      if (nth === 0 || netsEachFish) this.showNet(point, seat, weaponLevel);
      if (fish && (hurtsCaught || !hit.captured)) markHit(fish, hit, now);
      if (!hit.captured) continue;
      style.take(hit, fish, point, now, seat, room);
      if (style.pays?.(hit) ?? true) this.reward(hit, point, seat);
    }
  }

  /** Where the player sees the fish. */
  private placeOf({ fish: { vosk } }: VoskHit, actor: VoskFishActor | undefined): Point | undefined {
    const { node, brann, drawnAt } = actor ?? {};
    // Fish of some games are drawn a little behind the authority's word.
    if (brann && node?.visible && drawnAt) return { x: node.x, y: STAGE.height - node.y };
    if (isPoint(vosk.position)) return vosk.position;
    return actor && actorPosition(actor, this.room.time.now());
  }

  private showNet(point: Point, seat: number, weaponLevel: number | undefined): void {
    const { art, game, effects, play, seats } = this.room;
    const weapon = weaponLevel === undefined ? undefined : art.weapons.get(weaponLevel);
    if (weapon?.netClip) effects.animate(effects.layer, weapon.netClip, point);
    else if (weapon?.net) effects.staticEffect(weapon.net, point, NET_MS);
    if (game.hearsOthers.shots || seats.isOwn(seat)) play(art.hitSound);
  }

  private reward(hit: VoskHit, point: Point, seat: number): void {
    const { room, awards } = this;
    const { reward, rate, feature, deferredReward, welfareReward, source } = hit;
    const { wendWheel } = room.art;
    const wheel = feature === 'WendWheel' && wendWheel && resolveVoskWendWheel(wendWheel, point, source?.rr);
    if (wheel) {
      const { clip, position, duration } = wheel;
      room.effects.animate(room.effects.layer, clip, position, duration);
      room.play(wendWheel.sound);
      room.showPrizeIn(duration, seat, reward, () => awards.show(point, reward, seat, { rate, wheel: true }));
    } else if (!deferredReward && !paysAtItsEnd(room.art.sourceId, feature)) awards.show(point, reward, seat, { rate });
    awards.show({ x: point.x, y: point.y - WELFARE_BELOW }, welfareReward, seat);
  }
}
