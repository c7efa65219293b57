import { isHidden } from '../../../../client/src/platform/RuntimeHost';
import type { SceneNode } from '../../../../engine/index';
import type { CorvoSkeletonName } from '../../../src/mirror-corvo/art';
import { corvoCameraZ } from '../../../src/mirror-corvo/geometry';
import { mirrorCorvoFit, type CorvoPlaneFit } from '../../../src/mirror-corvo/plane';
import type { Point } from '../../../src/records/geometry';
import { VexaSpine38 } from '../../kit/skeleton';
import type { Room } from '../../room/Room';
import type { CorvoRoomArt } from '../art/CorvoRoomArt';
import { CorvoDepthWorld } from '../model/CorvoDepthWorld';
import { CorvoSounds } from './CorvoSounds';
import { RoomFacts } from './RoomFacts';
import { storedSettings } from './settings';
import { Layers } from './stage/Layers';
import { SeatView } from './stage/SeatView';
import { Shows, type SpineShow } from './stage/Shows';

export interface EffectPlan {
  readonly at: Point;
  /** The first of them that the skeleton has. */
  readonly clip: string;
  readonly scale?: number;
  /** As long as its clip where none is given. */
  readonly seconds?: number;
  readonly loop?: boolean;
  readonly alpha?: number;
  readonly layer?: SceneNode;
  /** Where it is at an age in seconds. */
  place?(age: number): Point | undefined;
  draw?(age: number): void;
  ended?(): void;
}

/** How long the player reads what asks nothing of him. */
export const NOTICE_MS = 2500;
/** How clear something of another player's is. */
export const PEER_ALPHA = 100 / 255;

/** What all parts of a room stand on. It knows none of them. */
export class CorvoPond {
  readonly view: SeatView;
  readonly layers: Layers;
  /** Nothing on devices that can't draw meshes. */
  readonly depth: CorvoDepthWorld | undefined;
  readonly settings = storedSettings();
  readonly sounds: CorvoSounds;
  readonly facts: RoomFacts;
  readonly shows = new Shows();
  fit: CorvoPlaneFit = mirrorCorvoFit(1280, 720);

  constructor(
    readonly room: Room,
    readonly art: CorvoRoomArt,
    readonly ownSeat: number,
  ) {
    this.view = new SeatView(ownSeat);
    this.layers = new Layers(room.layer);
    this.depth = CorvoDepthWorld.create(this.layers.fish, corvoCameraZ);
    this.sounds = new CorvoSounds(art, this.settings);
    this.facts = new RoomFacts(room.options.gateway);
  }

  /** The player may act: his seat is his, and nothing rests. */
  get isPlayable(): boolean {
    const { link } = this.room;
    return link.isCurrent && !link.paused && !this.fit.portrait && !isHidden();
  }

  /** The room's bets in money units, rising. */
  get bets(): readonly number[] {
    return this.room.options.room.powers;
  }

  isOwn(seat: number): boolean {
    return seat === this.ownSeat;
  }

  alphaOf(seat: number): number {
    return this.isOwn(seat) ? 1 : PEER_ALPHA;
  }

  actor(name: CorvoSkeletonName, parent: SceneNode): VexaSpine38 {
    const actor = new VexaSpine38(this.art.spines[name]);
    parent.add(actor.node);
    return actor;
  }

  /** Shows a skeleton for a while. */
  effect(name: CorvoSkeletonName, plan: EffectPlan): SpineShow {
    const { at, clip, scale = 1, loop = false, alpha = 1, layer = this.layers.effects } = plan;
    const visual = this.actor(name, layer);
    visual.node.at(at.x, at.y).scale(scale).alpha = alpha;
    playClip(visual, [clip], loop);
    const seconds = plan.seconds ?? (visual.duration(visual.current) || 0.4);
    return this.shows.spine(visual, { ...plan, seconds, isMinor: layer === this.layers.effects });
  }
}

/** Plays the first of the clips that the skeleton has, else its first one. */
export function playClip(visual: VexaSpine38, clips: readonly string[], loop: boolean, again = false): void {
  visual.play(clips.find((clip) => visual.has(clip)) ?? visual.animations()[0]!, loop, again);
}

/** Lets a clip follow, if the skeleton has it. */
export function queueClip(visual: VexaSpine38, clip: string, loop: boolean): void {
  if (visual.has(clip)) visual.queue(clip, loop);
}
