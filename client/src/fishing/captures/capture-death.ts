import { clipSeconds } from '../../shared/effects/fishingRecoveredPlayer';
import { FISHING_CAPTURE_ART } from '../../shared/effects/fishingCaptureArt';

export const ORIGINAL_CAPTURE_ROTATE_MS = 800;
export const ORIGINAL_CAPTURE_FADE_MS = 400;
/** The clip of a bomb fish's explosion, which takes the place of an ordinary death. */
export const BOMB_DEATH = 'bombDeath19';
export const ORIGINAL_BOMB_DEATH_MS = clipSeconds(FISHING_CAPTURE_ART.effects[BOMB_DEATH]!) * 1000;

const ORDINARY_MS = ORIGINAL_CAPTURE_ROTATE_MS + ORIGINAL_CAPTURE_FADE_MS;
const TURNS = 720;
const SWELL = 0.2;

export interface CaptureDeathSample {
  readonly durationMs: number;
  readonly visible: boolean;
  readonly ended: boolean;
  /** Degrees, clockwise, beyond the fish's own pose. */
  readonly rotationDelta: number;
  readonly scaleFactor: number;
  readonly alpha: number;
}

const share = (ms: number, of: number) => Math.min(1, Math.max(0, ms / of));

/** A dying fish turns over twice while it swells, and fades. A bomb's clip does all of that by itself. */
export function sampleOriginalCaptureDeath(ageMs: number, bomb = false): CaptureDeathSample {
  const durationMs = bomb ? ORIGINAL_BOMB_DEATH_MS : ORDINARY_MS;
  const age = Number.isFinite(ageMs) ? ageMs : durationMs;
  const state = { durationMs, visible: age >= 0 && age < durationMs, ended: age >= durationMs };
  if (bomb) return { ...state, rotationDelta: 0, scaleFactor: 1, alpha: 1 };
  const turned = share(age, ORIGINAL_CAPTURE_ROTATE_MS);
  const faded = share(age - ORIGINAL_CAPTURE_ROTATE_MS, ORIGINAL_CAPTURE_FADE_MS);
  return { ...state, rotationDelta: TURNS * turned, scaleFactor: 1 + SWELL * turned, alpha: 1 - faded };
}
