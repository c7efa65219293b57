/*
 * Plays the death of each captured fish once, on nodes of its own under one root. `play` refuses
 * repeats and unusable input, builds a hidden node with a body in it and queues the death, whose
 * start may lie in the future. Each `tick` then samples the death's age, poses the node and
 * releases what has ended. Both must be given times of the same clock, since an age is the
 * difference between the two. The owner calls `dispose` at the end, after which `play` refuses
 * everything.
 */
import { SceneNode } from '../../../../engine/index';
import { RecentMap } from '../../../../v2/src/projection/recent';
import type { Point } from '../../../../v2/src/records/geometry';
import { FISHING_CAPTURE_ART } from '../../shared/effects/fishingCaptureArt';
import { FISHING_MODE_ACTORS } from '../../shared/effects/fishingModeActors';
import { fishCollisionProfile2, type FishingFishPose } from '../../shared/fish/fishingFishCollision';
import type { FishArtLibrary } from '../../shared/records/motion';
import { warmRecoveredTextures } from '../clips/RecoveredTextureCache';
import { clipFrames } from '../fish/Pendants';
import { captureBody, isBombFish, type CaptureBody } from './capture-body';
import {
  ORIGINAL_BOMB_DEATH_MS,
  ORIGINAL_CAPTURE_FADE_MS,
  ORIGINAL_CAPTURE_ROTATE_MS,
  sampleOriginalCaptureDeath,
} from './capture-death';

/** To be loaded before the first capture. */
export const FISHING_CAPTURE_ANIMATION_ASSETS: readonly string[] = captureAssets();

/**
 * Ids without a sprite drop out through the empty array. Clips share pictures, so the set keeps
 * each address once, and sorting makes the order independent of the records.
 */
function captureAssets(): string[] {
  const { effects, sprites } = FISHING_MODE_ACTORS;
  const fish = Object.values(effects).filter(({ sourcePrefab }) => sourcePrefab?.includes('/prefab_fishing/'));
  const pictures = fish.flatMap(clipFrames).flatMap((id) => sprites[id] ?? []);
  const urls = [...pictures, ...Object.values(FISHING_CAPTURE_ART.sprites)].map(({ url }) => url);
  return [...new Set(urls)].sort();
}

/** Cuts the pictures of every death, so that no first capture has to. */
export function warmFishingCaptureTextures(): void {
  warmRecoveredTextures(FISHING_MODE_ACTORS.sprites);
  warmRecoveredTextures(FISHING_CAPTURE_ART.sprites);
}

export interface FishingCaptureInput extends Point {
  /** Names the shot. */
  readonly operationId: string;
  readonly fishId: string;
  readonly species: string;
  /** As the fish was last drawn. */
  readonly pose?: Partial<Omit<FishingFishPose, 'x' | 'y'>>;
  /** Where in its clip the fish goes on. */
  readonly phaseSeconds?: number;
}

/**
 * Inclusive: a delay of exactly 60,000 ms is still accepted.
 */
const LONGEST_DELAY_MS = 60_000;
const LONGEST_ID = 160;
const MOST_CAPTURES = 512;
const MOST_KEYS = 1024;

interface Death {
  readonly node: SceneNode;
  readonly body: CaptureBody;
  readonly startAt: number;
  readonly bomb: boolean;
  readonly phase: number;
  readonly rotation: number;
  readonly scaleX: number;
  readonly scaleY: number;
}

/** Shows how captured fish die. It has no clock: `play` and `tick` share their owner's milliseconds. */
export class FishingCaptureAnimation {
  readonly root = new SceneNode('original-fish-capture-animation');
  /** The oldest first. */
  private deaths: Death[] = [];
  /** Captures that have been shown. */
  private readonly seen = new RecentMap<string, true>(MOST_KEYS);
  /**
   * Totals for the object's whole life: `clear` does not reset them. A repeated capture enters
   * none of them.
   */
  private readonly counts = { accepted: 0, rejected: 0, dropped: 0 };

  /**
   * The library serves ordinary fish only. Bombs and scene fish bring their own art, whatever is
   * passed here.
   */
  constructor(
    parent: SceneNode,
    private readonly library: FishArtLibrary = FISHING_MODE_ACTORS,
  ) {
    this.root.input = 'off';
    parent.add(this.root);
  }

  get size(): number {
    return this.deaths.length;
  }

  get diagnostics() {
    return {
      ...this.counts,
      active: this.size,
      ordinaryDurationMs: ORIGINAL_CAPTURE_ROTATE_MS + ORIGINAL_CAPTURE_FADE_MS,
      bombDurationMs: ORIGINAL_BOMB_DEATH_MS,
      disposed: this.root.destroyed,
    };
  }

  /** False for a capture that has been shown before, and for one that can't be. */
  play(input: FishingCaptureInput, now: number, delayMs = 0): boolean {
    // As JSON the two ids can't run together: "a" with "bc" differs from "ab" with "c".
    const key = JSON.stringify([input.operationId, input.fishId]);
    if (this.seen.has(key)) return false;
    // The body is built before room is made, so a capture that turns out to have no picture pushes
    // no older death out. A refused key isn't remembered either, and may be tried again.
    const death = this.canPlay(input, now, delayMs) ? this.begin(input, now + delayMs) : undefined;
    if (!death) {
      this.counts.rejected += 1;
      return false;
    }
    while (this.deaths.length >= MOST_CAPTURES) {
      release(this.deaths.shift()!);
      this.counts.dropped += 1;
    }
    this.deaths.push(death);
    this.seen.set(key, true);
    this.counts.accepted += 1;
    // Without a delay the fish shows at once, not only at the next tick. With one its age is
    // negative, and it stays hidden.
    draw(death, now);
    return true;
  }

  /**
   * A NaN delay fails both comparisons, so it needs no check of its own. The defaults here only
   * let absent fields pass; `begin` chooses the values that are used.
   */
  private canPlay(input: FishingCaptureInput, now: number, delayMs: number): boolean {
    const { operationId, fishId, species, x, y, pose = {}, phaseSeconds = 0 } = input;
    const { rotationDeg = 0, scale = 1, timeSeconds = 0 } = pose;
    return (
      !this.root.destroyed &&
      [now, x, y, rotationDeg, scale, timeSeconds, phaseSeconds].every(Number.isFinite) &&
      delayMs >= 0 &&
      delayMs <= LONGEST_DELAY_MS &&
      [operationId, fishId].every((id) => id.length > 0 && id.length <= LONGEST_ID) &&
      species !== '' &&
      scale > 0 &&
      timeSeconds >= 0 &&
      phaseSeconds >= 0
    );
  }

  private begin(input: FishingCaptureInput, startAt: number): Death | undefined {
    const { fishId, species, x, y, pose = {}, phaseSeconds } = input;
    const node = this.root.add(new SceneNode(`captured-fish-${fishId}`)).at(x, y);
    node.input = 'off';
    node.visible = false;
    const body = captureBody(species, node, this.library);
    if (!body) {
      node.destroy();
      return undefined;
    }
    // A pose without a scale takes the size from the species' collision profile, and 1 if there is
    // none.
    const { rotationDeg = 0, scale = fishCollisionProfile2(species)?.sharpScale ?? 1, flipX, flipY } = pose;
    const bomb = isBombFish(species);
    return {
      node,
      body,
      startAt,
      bomb,
      phase: phaseSeconds ?? pose.timeSeconds ?? 0,
      rotation: rotationDeg,
      // An explosion bears a word, which must not read backwards.
      scaleX: flipX && !bomb ? -scale : scale,
      scaleY: flipY ? -scale : scale,
    };
  }

  tick(now: number): void {
    // The sampler takes an age that isn't finite for the end of the death, so one bad time would
    // release every fish.
    if (!Number.isFinite(now)) return;
    this.deaths = this.deaths.filter((death) => {
      const goesOn = !death.node.destroyed && draw(death, now);
      if (!goesOn) release(death);
      return goesOn;
    });
  }

  /** Forgets what has been shown, too: the same capture can play again. */
  clear(): void {
    for (const death of this.deaths) release(death);
    this.deaths = [];
    this.seen.clear();
  }

  dispose(): void {
    this.clear();
    this.root.destroy();
  }
}

/** False once the fish is gone. */
function draw({ node, body, startAt, bomb, phase, rotation, scaleX, scaleY }: Death, now: number): boolean {
  const age = now - startAt;
  const { visible, ended, rotationDelta, scaleFactor, alpha } = sampleOriginalCaptureDeath(age, bomb);
  node.visible = visible;
  // Hidden means either still waiting for its start, which keeps the death in the list, or over.
  if (!visible) return !ended;
  // An explosion runs once from its start. Other fish swim on from their phase: with phase 1.5 s,
  // age 800 ms and a period of 2 s, the clip stands at 0.3 s. The lower bound prevents a remainder
  // by zero, which is NaN.
  body.draw(bomb ? age / 1000 : (phase + age / 1000) % Math.max(0.001, body.period));
  node.scale(scaleX * scaleFactor, scaleY * scaleFactor).alpha = alpha;
  node.rotation = rotation + rotationDelta;
  return true;
}

/**
 * The body goes first, while the node that holds it still exists.
 */
function release({ node, body }: Death): void {
  body.dispose();
  node.destroy();
}
