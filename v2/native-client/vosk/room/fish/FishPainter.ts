import { STAGE, clamp } from '../../art/stage';
import { clipMs, type VoskClip as ClipArt } from '../../art';
import type { FishArt } from '../../art/fish/fish-art';
import type { VoskFishClips } from '../../art/fish/fish-clips';
import { effectNode } from '../../art/effects/room-effect';
import type { ServerMs } from '../../../../src/records/authority';
import { toRadians } from '../../../../src/vosk/numbers';
import { drawClip, type ClipLook } from '../../../kit/picture/draw-clip';
import { wendBossPose } from './boss-course';
import { endHit, FLINCH_MS, flinches, movesShadow, restartSwim, spinAngle, swimAge } from './brann-fish';
import { actorPosition, type VoskFishActor } from './FishActor';
import { sampleFishPose, shorterTurn } from './poses';
import { showPufferRate } from './puffer-rate';

/** A fish swims on alone for no longer than this after news of it. */
const LONGEST_GUESS_MS = 200;
/** How fast a fish turns into a new heading: the share of the way that is left after a second. */
const TURNING = 0.0005;
/** A fish that swims nearly straight up or down keeps its side. */
const STEEP = 0.15;
const SHADOW = 15;

/** What only some games' fish have. */
export interface FishDress {
  /** A fish has come. */
  put(actor: VoskFishActor): void;
  /** In place of a clip; false where the clip is to be drawn. Its node stands where the fish is. */
  draw(actor: VoskFishActor, now: number, age: number): boolean;
  /** Its clip has been drawn. */
  follow(actor: VoskFishActor, clip: ClipArt, age: number): void;
  tint(actor: VoskFishActor, now: number): string | undefined;
}

/** Draws fish as they are at a moment: where they swim, and what they do. It keeps nothing of its own. */
export class FishPainter {
  private readonly place = { x: 0, y: 0 };
  private readonly pose = { at: 0, x: 0, y: 0, rotation: 0 };
  private readonly look: ClipLook = {};

  constructor(
    private readonly art: FishArt,
    /** Kinds that always stand upright. */
    private readonly upright: readonly number[],
    /** The player sees the pond from its other side. */
    private readonly isTurned = false,
    private readonly dress?: FishDress,
  ) {}

  /** `renderAt`: the server time at which fish with a history are drawn. */
  draw(actor: VoskFishActor, now: number, renderAt: ServerMs | undefined): void {
    const { node, source, brann } = actor;
    this.move(actor, now, renderAt);
    if (brann) restartSwim(actor, brann, now);
    if (this.dress?.draw(actor, now, this.age(actor, now, -Infinity))) return;

    const hurt = this.hurtLooks(actor);
    const hitEnd = hurt.hit ? endOfHit(actor, clipMs(hurt.hit)) : -Infinity;
    const isHurt = now < hitEnd;
    if (!isHurt && brann?.puffer && Number.isFinite(hitEnd)) {
      endHit(actor, brann.puffer);
      brann.puffer.swimLevel = source.vosk.level;
      brann.swimAt = hitEnd;
    }
    const looks = isHurt ? hurt : this.swimLooks(actor);
    const age = this.age(actor, now, hitEnd);
    const clip = (isHurt && looks.hit) || looks.swim;
    if (this.dress) this.look.tint = this.dress.tint(actor, now);
    drawClip(node, clip, isHurt ? now - actor.hitAt! : age, !isHurt, this.look);
    this.dress?.follow(actor, clip, age);

    this.drawAura(actor, looks, isHurt, now, age);
    this.drawGrowth(actor, now);
    if (brann?.puffer) showPufferRate(brann.puffer, actor.looks.growthFont, node, now);
  }

  /** Places the fish and turns it; its belly hangs down. */
  private move(actor: VoskFishActor, now: number, renderAt: ServerMs | undefined): void {
    const { node, source, brann, retreat, chainPosition } = actor;
    const isFree = !retreat && !chainPosition;
    const pose = brann && isFree ? sampleFishPose(brann.poses, renderAt, this.pose) : undefined;
    const course = retreat ? undefined : wendBossPose(actor, now);
    const { x, y } = pose ?? course ?? actorPosition(actor, now, this.place);
    node.at(x, STAGE.height - y);
    if (retreat?.fades) node.alpha = 1 - clamp((now - retreat.at) / retreat.duration, 0, 1);

    const aim = pose?.rotation ?? course?.rotation ?? source.vosk.rotation;
    const before = actor.turned ?? aim;
    const isEven = pose !== undefined || course !== undefined;
    const share = isEven ? 1 : 1 - TURNING ** (Math.max(0, now - actor.drawnAt) / 1000);
    const turned = Number.isFinite(aim) ? before + shorterTurn(before, aim) * share : before;
    actor.turned = turned;
    actor.drawnAt = now;

    const stands = this.upright.includes(source.vosk.fishType) || !Number.isFinite(turned);
    const up = this.isTurned ? -1 : 1;
    const side = stands ? 1 : up * Math.cos(toRadians(turned));
    if (Math.abs(side) > STEEP) node.scaleY = Math.sign(side);
    const standing = this.isTurned ? 180 : 0;
    node.rotation = brann?.spin ? spinAngle(brann.spin, now) : stands ? standing : -turned;
  }

  private age(actor: VoskFishActor, now: number, hitEnd: number): number {
    const { brann, retreat, frozen, at, source, node } = actor;
    const { look } = this;
    if (brann) {
      look.continuous = Math.max(0, now - (brann.swimAt ?? now));
      // The light comes from above, whichever way the fish looks.
      const angle = toRadians(node.rotation);
      const isMoved = movesShadow(source.vosk.fishType);
      look.shadowX = isMoved ? SHADOW * (Math.sin(angle) - Math.cos(angle)) : undefined;
      look.shadowY = SHADOW * (Math.sin(angle) + Math.cos(angle)) * node.scaleY;
      return swimAge(actor, brann, now, hitEnd);
    }
    const since = retreat ? Math.max(0, now - at) : frozen ? 0 : clamp(now - at, 0, LONGEST_GUESS_MS);
    actor.renderAge = Math.max(actor.renderAge, source.vosk.elapsedMs + since);
    return actor.renderAge;
  }

  private hurtLooks({ looks, brann, source }: VoskFishActor): VoskFishClips {
    const level = brann?.puffer?.hitLevel;
    return (level !== undefined && this.art.fish(source.vosk.fishType, level)) || looks;
  }

  private swimLooks({ looks, brann, source }: VoskFishActor): VoskFishClips {
    const level = brann?.puffer?.swimLevel;
    return (level !== undefined && this.art.fish(source.vosk.fishType, level)) || looks;
  }

  /** The light around a fish lies below it, and doesn't turn with it. */
  private drawAura(actor: VoskFishActor, looks: VoskFishClips, isHurt: boolean, now: number, age: number): void {
    const { node, brann } = actor;
    const hit = isHurt ? looks.uprightHit : undefined;
    const clip = hit ?? looks.uprightSwim;
    if (actor.aura) actor.aura.visible = clip !== undefined;
    if (!clip) return;
    const aura = (actor.aura ??= node.parent!.addBelow(effectNode(node.parent!, 'aura'), node));
    aura.z = node.z;
    aura.at(node.x, node.y);
    aura.rotation = brann?.spin ? node.rotation : 0;
    drawClip(aura, clip, hit ? now - actor.hitAt! : age, !hit);
  }

  private drawGrowth(actor: VoskFishActor, now: number): void {
    const { node, growthAt, looks } = actor;
    const { growth } = looks;
    const isGrowing = growth !== undefined && growthAt !== undefined && now < growthAt + clipMs(growth);
    if (actor.growthFx) actor.growthFx.visible = isGrowing;
    if (!isGrowing) return;
    const burst = (actor.growthFx ??= effectNode(node.parent!, 'growth'));
    burst.z = node.z;
    burst.at(node.x, node.y);
    drawClip(burst, growth, now - growthAt);
  }
}

const endOfHit = (actor: VoskFishActor, clipLength: number): number =>
  actor.hitAt === undefined ? -Infinity : actor.hitAt + (flinches(actor) ? FLINCH_MS : clipLength);
