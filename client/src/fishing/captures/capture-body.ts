/*
 * Finds a picture for a dying fish and hides its kind behind one small interface. A bomb gets its
 * explosion, a scene fish its own actor and other fish a clip from the given library. If building
 * that throws, the still pictures of the catalogue take turns instead. The caller owns the node,
 * wraps the time by `period` where the clip should repeat, and disposes of the body before the
 * node.
 */
import { SceneNode } from '../../../../engine/index';
import { FISHING_CAPTURE_ART } from '../../shared/effects/fishingCaptureArt';
import { fishDefinition } from '../../shared/fish/fishing';
import { fishCollisionProfile2 } from '../../shared/fish/fishingFishCollision';
import type { FishArtLibrary } from '../../shared/records/motion';
import { modeFishDuration } from '../fish/FishArtEffect';
import { paintFishingFish } from '../fish/FishingFishRender';
import { createModeFishActor } from '../fish/ModeCompositeFish';
import {
  createOriginalSceneFishActor,
  isOriginalSceneFish,
  originalSceneFishDuration,
} from '../fish/OriginalSceneFishPresentation';
import { BOMB_DEATH, ORIGINAL_BOMB_DEATH_MS } from './capture-death';

/** The picture of a fish that dies. */
export interface CaptureBody {
  /** Seconds after which it begins anew. */
  readonly period: number;
  draw(seconds: number): void;
  dispose(): void;
}

const BOMB_PREFAB = 19;
const PICTURE_SECONDS = 0.14;

/**
 * A species without a collision profile compares as undefined, and so is no bomb.
 */
export const isBombFish = (species: string): boolean => fishCollisionProfile2(species)?.countType === BOMB_PREFAB;

/** One library a species, so that the turned copies of its clips are made once. */
const explosions = new Map<string, FishArtLibrary>();
function explosionOf(species: string): FishArtLibrary {
  let library = explosions.get(species);
  if (!library) {
    library = { ...FISHING_CAPTURE_ART, fish: { [species]: { effect: BOMB_DEATH } } };
    explosions.set(species, library);
  }
  return library;
}

/** Nothing for a fish without any picture. */
export function captureBody(species: string, node: SceneNode, library: FishArtLibrary): CaptureBody | undefined {
  // Whatever `clipBody` throws leads to the pictures, so a half-built actor may already hang on
  // the node and has to be removed first.
  try {
    return clipBody(species, node, library);
  } catch {
    // It has no clip: the pictures of its catalogue take turns.
    node.destroyChildren();
    return pictureBody(species, node);
  }
}

function clipBody(species: string, node: SceneNode, library: FishArtLibrary): CaptureBody {
  // Bombs are tested first, so one that is also a scene fish still explodes.
  const [actor, period] = isBombFish(species)
    ? [createModeFishActor(species, node, explosionOf(species)), ORIGINAL_BOMB_DEATH_MS / 1000]
    : isOriginalSceneFish(species)
      ? [createOriginalSceneFishActor(species, node), originalSceneFishDuration(species)]
      : [createModeFishActor(species, node, library), modeFishDuration(species, library)];
  return { period, draw: (seconds) => actor.draw(seconds), dispose: () => actor.dispose() };
}

function pictureBody(species: string, node: SceneNode): CaptureBody | undefined {
  const definition = fishDefinition({ species });
  const frames = definition?.frames ?? [];
  if (!definition || frames.length === 0) return undefined;
  const body = node.add(new SceneNode());
  const draw = (seconds: number) => {
    // With 4 frames, 0.3 s gives index 2, and 0.6 s gives 4, which wraps to 0. A negative time is
    // raised to 0, as the remainder would otherwise be negative and match no frame.
    const index = Math.floor(Math.max(0, seconds) / PICTURE_SECONDS) % frames.length;
    paintFishingFish(body, species, frames[index]!, definition);
  };
  return { period: frames.length * PICTURE_SECONDS, draw, dispose: () => body.destroy() };
}
