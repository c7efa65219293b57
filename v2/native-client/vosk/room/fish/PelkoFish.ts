/*
 * Dresses the fish of one game as they come, and draws them frame by frame. Fish whose looks have
 * a model are drawn here as projections, with the dragon and the bomb following clocks of their
 * own; for the rest, draw declines, the painter draws their clip, and follow then lays a shadow
 * beside them. What belongs to a fish is kept in one map, filled by put and emptied when the
 * fish's node is destroyed, so put must come before anything is drawn.
 */
import type { SceneNode } from '../../../../../engine/index';
import { samplePelkoBombClock } from '../../../../src/vosk/boss/bomb-clock';
import { samplePelkoBossClock, type PelkoBossPose } from '../../../../src/vosk/boss/boss-clock';
import { toDegrees } from '../../../../src/vosk/numbers';
import { POND } from '../../../../src/vosk/lightning-motion';
import { PELKO_BOMB, PELKO_BOSS, PELKO_FISH, PELKO_LIGHTNING } from '../../../../src/vosk/pelko-art/fish';
import { drawClip } from '../../../kit/picture/draw-clip';
import type { VoskClip } from '../../art';
import { createPelkoDragonSpray, createPelkoFishStars, type SprayMouth } from '../../art/effects/pelko/emitters';
import { createPelkoLightningLight } from '../../art/effects/pelko/lightning-light';
import { effectNode } from '../../art/effects/room-effect';
import { VoskPelkoProjection } from '../../art/models/VoskPelkoProjection';
import type { VoskPelkoDepthPass } from '../../art/models/VoskPelkoDepthPass';
import type { VoskRoomArt } from '../../art/room/VoskRoomArt';
import { clamp } from '../../art/stage';
import type { Layers } from '../stage/Layers';
import type { PondView } from '../stage/PondView';
import type { FishDress } from './FishPainter';
import type { VoskFishActor } from './FishActor';

/** What fish are drawn with. */
export interface FishRoom {
  readonly art: VoskRoomArt;
  readonly layers: Layers;
  readonly view: PondView;
  readonly depth: VoskPelkoDepthPass | undefined;
  play(sound: string | undefined): void;
}

/**
 * A fish has either a shadow or a solid, never both; draw goes by the solid and follow by the
 * shadow.
 */
interface Dressed {
  readonly shadow?: SceneNode;
  readonly light?: (clip: VoskClip, ms: number) => void;
  readonly solid?: VoskPelkoProjection;
  readonly stars?: (ms: number) => void;
  readonly spray?: (ms: number, mouth?: SprayMouth) => void;
  /** How near it swims. */
  readonly z: number;
  /** The dragon's clip: it is heard as it begins. */
  clip?: string;
  hasFlamed?: boolean;
  /**
   * When the last swelling began; 0 until the first hit.
   */
  bounceAt: number;
}

const HIT_MS = 300;
const HIT_TINT = '#ff1c1c';
const SHADOW = { alpha: 50 / 255, away: 30 };
const LONGEST_GUESS_MS = 200;
/** Fish of a kind swim one behind the other. */
const SLOTS = [0, -200, -400, -600, -800, -1000, -1500, -2000, -500];
const LAST_FRAME_MS = 1000 / 24;
const SPITS_FROM_MS = 110;
const BOUNCE_MS = 160;

/** Radians, anticlockwise from the right. */
const headingOf = ({ root }: PelkoBossPose): number => 2 * Math.atan2(root.rotation[2], root.rotation[3]);

const isHit = ({ hitAt }: VoskFishActor, now: number): boolean => hitAt !== undefined && now < hitAt + HIT_MS;
/** How long it has gone on since the last news of it. */
const sinceNews = ({ frozen, at }: VoskFishActor, now: number): number =>
  frozen ? 0 : clamp(now - at, 0, LONGEST_GUESS_MS);

/** The fish of game 38003: great ones are models, which hide each other; small ones have a shadow. */
export class PelkoFish implements FishDress {
  private readonly dressed = new Map<VoskFishActor, Dressed>();

  constructor(private readonly room: FishRoom) {}

  put(actor: VoskFishActor): void {
    const { art, depth, layers } = this.room;
    const { node, looks, source } = actor;
    const { fishType } = source.vosk;
    // The shadow lies in another layer and wouldn't go with the fish's node, so it is destroyed by
    // hand.
    node.once('destroyed', () => this.drop(actor));
    if (!looks.model) {
      const shadow = effectNode(layers.fishShadows, 'shadow');
      shadow.alpha = SHADOW.alpha;
      // Hidden until follow has given it a place; otherwise it would show for a moment where it
      // was made.
      shadow.visible = false;
      const wave = fishType === PELKO_LIGHTNING ? art.pelkoLightningFish : undefined;
      this.dressed.set(actor, {
        shadow,
        z: 0,
        bounceAt: 0,
        ...(wave && { light: createPelkoLightningLight(node, wave) }),
      });
      return;
    }
    const stars = art.pelkoFishParticles?.get(fishType);
    const spray = fishType === PELKO_BOSS ? art.pelkoDragonSpray : undefined;
    this.dressed.set(actor, {
      solid: new VoskPelkoProjection(node, looks.model, depth),
      z: this.freeDepth(fishType),
      bounceAt: 0,
      ...(stars && { stars: createPelkoFishStars(node, stars) }),
      ...(spray && { spray: createPelkoDragonSpray(node, spray) }),
    });
  }

  private drop(actor: VoskFishActor): void {
    this.dressed.get(actor)?.shadow?.destroy();
    this.dressed.delete(actor);
  }

  /**
   * Finds a depth that no other fish of the kind holds; those on their way out no longer count.
   * The first one gets the depth of its kind, later ones the first free slot: with 0 and -200
   * taken, -400. When all slots are taken, the kind's own depth is shared.
   */
  private freeDepth(type: number): number {
    const taken = new Set<number>();
    for (const [{ source, retiredAt }, { z }] of this.dressed)
      if (source.vosk.fishType === type && retiredAt === undefined) taken.add(z);
    const own = PELKO_FISH[type]?.depth ?? 0;
    return taken.size === 0 ? own : (SLOTS.find((slot) => !taken.has(slot)) ?? own);
  }

  draw(actor: VoskFishActor, now: number, age: number): boolean {
    // False sends the painter on to draw the clip and call follow; after true it does neither.
    const dressed = this.dressed.get(actor);
    if (!dressed?.solid) return false;
    const { fishType, bossPose, bombPose } = actor.source.vosk;
    if (fishType === PELKO_BOSS && bossPose) this.drawDragon(actor, dressed, now, age);
    else if (fishType === PELKO_BOMB && bombPose) this.drawBomb(actor, dressed, now);
    else {
      // A frozen fish keeps its swimming clip when hit, but is still drawn as hit.
      const hurts = isHit(actor, now) && !actor.frozen;
      const pose = { depth: dressed.z, isHit: isHit(actor, now), alpha: actor.node.alpha };
      if (hurts) dressed.solid.draw(now - actor.hitAt!, { ...pose, clip: 'hurt' });
      else dressed.solid.draw(age, pose);
    }
    dressed.stars?.(age);
    return true;
  }

  private drawDragon(actor: VoskFishActor, dressed: Dressed, now: number, age: number): void {
    const { node, frozen, source, chainPosition } = actor;
    // The clock runs on from the last news by 200 ms at most, and not at all while frozen.
    const pose = samplePelkoBossClock(source.vosk.bossPose!.elapsedMs + sinceNews(actor, now), frozen);
    const { position } = pose.root;
    node.rotation = -toDegrees(headingOf(pose));
    // The clock's points count from the middle of the pond with y upwards, the node's from its
    // upper left corner. A chained dragon stays where the painter has put it.
    if (!chainPosition) node.at(POND.width / 2 + position[0], POND.height / 2 - position[1]);
    this.hear(dressed, pose);
    // A clip that doesn't loop rests one frame before its end, at 24 frames a second: one of 1000
    // ms stops at about 958.
    const last = pose.clipDurationSeconds * 1000 - LAST_FRAME_MS;
    const ms = pose.loop ? pose.clipTimeSeconds * 1000 : Math.min(last, pose.clipTimeSeconds * 1000);
    dressed.solid!.draw(ms, { clip: pose.clip, isHit: isHit(actor, now), depth: position[2] });
    const spits = pose.clip === 'roar' && ms >= SPITS_FROM_MS;
    // Called without a mouth too, so that the spray still gets its age when nothing is being spat.
    dressed.spray?.(age, spits ? this.mouthOf(dressed, node, pose, ms) : undefined);
  }

  private hear(dressed: Dressed, { clip }: PelkoBossPose): void {
    // Called for every frame, so sounds go by the change of clip. An attack is heard each time it
    // begins, the flame once for each dragon.
    if (clip === dressed.clip) return;
    dressed.clip = clip;
    const { art, play } = this.room;
    if (clip === 'attack01' || clip === 'attack02') play(art.pelkoAudio?.dragonAttack);
    if (clip !== 'roar' || dressed.hasFlamed) return;
    dressed.hasFlamed = true;
    play(art.pelkoAudio?.dragonFlame);
  }

  /** Where gold flies from, as the dragon's node has it. */
  private mouthOf({ solid }: Dressed, node: SceneNode, pose: PelkoBossPose, ms: number): SprayMouth | undefined {
    // The bone's place is in elements 12 and 13 of its matrix, and the chosen axis in its own
    // column. Both are turned by the dragon's heading, after the flip that the painter may have
    // given the node.
    const { bone: path, axis } = this.room.art.pelkoDragonSpray!;
    const bone = solid!.attachmentMatrix(ms, pose.clip, path);
    if (!bone) return undefined;
    const angle = headingOf(pose);
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const turned = (x: number, y: number) => {
      const up = y * node.scaleY;
      return [cos * x - sin * up, sin * x + cos * up] as const;
    };
    const [x, y] = turned(bone[12]!, bone[13]!);
    const [across, up] = turned(bone[4 * axis]!, bone[4 * axis + 1]!);
    // The node's y runs downwards, hence the minus. Facing is 0 for straight up and grows
    // clockwise: a mouth that points right gives a quarter turn.
    return { x, y: -y, facing: Math.atan2(across, up) };
  }

  /** It tumbles, and swells twice when it is hit. */
  private drawBomb(actor: VoskFishActor, dressed: Dressed, now: number): void {
    const { node, source, hitAt = 0, frozen } = actor;
    const ms = source.vosk.bombPose!.elapsedMs + sinceNews(actor, now);
    // Hits within 320 ms of the last start don't begin the swelling again, so quick fire can't
    // hold the bomb at one size.
    if (hitAt > dressed.bounceAt && now - dressed.bounceAt >= 2 * BOUNCE_MS) dressed.bounceAt = hitAt;
    const since = now - dressed.bounceAt;
    const swells = since < 2 * BOUNCE_MS && !frozen;
    // Each swelling takes 160 ms: the scale is 1 at 0, 1.5 at 80, 1 again at 160, and the same
    // once more until 320. This replaces any flip set by the painter.
    node.scale(swells ? 1 + 0.5 * (1 - Math.abs((since % BOUNCE_MS) / (BOUNCE_MS / 2) - 1)) : 1);
    const turn = samplePelkoBombClock(ms, frozen).rotation;
    dressed.solid!.draw(ms, { turn, isHit: isHit(actor, now), depth: dressed.z, alpha: node.alpha });
  }

  follow(actor: VoskFishActor, clip: VoskClip, age: number): void {
    // A model's entry has neither shadow nor light, so nothing is done for it.
    const { shadow, light } = this.dressed.get(actor) ?? {};
    light?.(clip, age);
    if (!shadow) return;
    const { isTurned, isMirrored } = this.room.view;
    const { node } = actor;
    // The shadow is moved in stage coordinates, so its offset is reversed with the view for it to
    // fall the same way for every player. Turned and mirrored together cancel out across, but not
    // down.
    const [across, down] = [isTurned === isMirrored ? 1 : -1, isTurned ? -1 : 1];
    shadow.visible = true;
    shadow.at(node.x + SHADOW.away * across, node.y + SHADOW.away * down).scale(node.scaleX, node.scaleY);
    shadow.rotation = node.rotation;
    drawClip(shadow, clip, age, true, BLACK);
  }

  tint(actor: VoskFishActor, now: number): string | undefined {
    return isHit(actor, now) ? HIT_TINT : undefined;
  }
}

/**
 * Read only when a shadow is drawn, so it may stand below the class.
 */
const BLACK = { tint: '#000000' };
