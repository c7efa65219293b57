import type { Point } from '../../../../../engine/index';
import { isPoint } from '../../../../src/vosk/numbers';
import type { VoskHit } from '../../../../src/vosk/records';
import { resolveVoskWendWheel } from '../../art/effects/wend/wheel';
import { STAGE } from '../../art/stage';
import { actorPosition, type VoskFishActor } from '../../room/fish/FishActor';
import type { VoskBattle } from '../../room/VoskBattle';
import type { Awards } from '../awards/Awards';
import { cheerBrannCatch, isBigCatch, spinCatch } from './brann-catch';
import { markHit } from './mark-hit';
import { paysAtItsEnd } from './pays-later';

/** Fish that have been hit together. */
export interface Strike {
  readonly seat: number;
  /** What a cannon's shot leaves where it hits. Other things leave none. */
  readonly weaponLevel?: number;
  readonly hits: readonly VoskHit[];
}

const NET_MS = 240;
const CAUGHT_MS = 310;
/** The welfare share of a boss stands above its catch. */
const WELFARE_BELOW = 52;

/** Shows what has been hit and caught, as each game has it. */
export class Captures {
  constructor(
    private readonly room: VoskBattle,
    private readonly awards: Awards,
  ) {}

  show({ seat, weaponLevel, hits }: Strike): void {
    const { shoal, time, art } = this.room;
    const isBrann = art.sourceId === 38001;
    const now = time.now();
    for (const [nth, hit] of hits.entries()) {
      const fish = shoal.find({ id: hit.fishId, generation: hit.generation });
      const point = this.placeOf(hit, fish);
      if (!point) continue;
      if (nth === 0 || !isBrann) this.showNet(point, seat, weaponLevel);
      if (fish && !(isBrann && hit.captured)) markHit(fish, hit, now);
      if (!hit.captured) continue;
      this.take(hit, fish, point, now);
      this.reward(hit, point, seat);
    }
  }

  /** Where the player sees the fish. */
  private placeOf({ fish: { vosk } }: VoskHit, actor: VoskFishActor | undefined): Point | undefined {
    const { node, brann, drawnAt } = actor ?? {};
    // Fish of game 38001 are drawn a little behind the authority's word.
    if (brann && node?.visible && drawnAt) return { x: node.x, y: STAGE.height - node.y };
    if (isPoint(vosk.position)) return vosk.position;
    return actor && actorPosition(actor, this.room.time.now());
  }

  private showNet(point: Point, seat: number, weaponLevel: number | undefined): void {
    const { art, effects, play, seats } = this.room;
    const weapon = weaponLevel === undefined ? undefined : art.weapons.get(weaponLevel);
    if (weapon?.netClip) effects.animate(effects.layer, weapon.netClip, point);
    else if (weapon) effects.staticEffect(weapon.net, point, NET_MS);
    if (art.sourceId !== 38001 || seats.isOwn(seat)) play(art.hitSound);
  }

  /** Takes a caught fish out of the pond. */
  private take(hit: VoskHit, fish: VoskFishActor | undefined, point: Point, now: number): void {
    const { room } = this;
    const isBrann = room.art.sourceId === 38001;
    if (isBrann) cheerBrannCatch(room, hit, point);
    if (!fish) return;
    if (isBrann && isBigCatch(hit)) spinCatch(room.shoal, fish, point, now);
    else room.shoal.retire(fish, now, isBrann ? 0 : CAUGHT_MS);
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
      room.later(duration, () => awards.show(point, reward, seat, { rate, wheel: true }));
    } else if (!deferredReward && !paysAtItsEnd(room.art.sourceId, feature)) awards.show(point, reward, seat, { rate });
    awards.show({ x: point.x, y: point.y - WELFARE_BELOW }, welfareReward, seat);
  }
}
