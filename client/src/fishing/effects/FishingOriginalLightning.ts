import type { Point } from '../../../../v2/src/records/geometry';
import { FISHING_PRESENTATION_POLISH_ART } from '../../shared/effects/fishingPresentationPolishArt';
import { fishingCapturePresentations, type FishingShotEvent } from '../captures/FishingShotPresentation';
import type { FishingLiveEffects } from './FishingLiveEffects';

export const POLISH_EFFECT_LIBRARY = FISHING_PRESENTATION_POLISH_ART;

/** To be loaded before a battle. */
export const POLISH_EFFECT_ASSETS: readonly string[] = [
  ...new Set(Object.values(POLISH_EFFECT_LIBRARY.sprites).map(({ url }) => url)),
];

const LIGHTNING_FISH = 'dianman';
const TOUCHING = 0.01;

/** How the chain's clip, which stands upright, is laid between two points. */
export interface LightningLink extends Point {
  readonly scale: number;
  /** Degrees. */
  readonly rotation: number;
}

/** Nothing between points that touch. */
export function originalLightningLink(from: Point, to: Point): LightningLink | undefined {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const distance = Math.hypot(dx, dy);
  if (!Number.isFinite(distance) || distance < TOUCHING) return undefined;
  return {
    x: (from.x + to.x) / 2,
    y: (from.y + to.y) / 2,
    scale: distance / POLISH_EFFECT_LIBRARY.chainSize.height,
    rotation: (Math.atan2(dy, dx) * 180) / Math.PI + 90,
  };
}

/** A ball on every fish that lightning has caught, with a chain from where it came. The lightning fish has a ball, too. */
export function playOriginalLightning(
  live: FishingLiveEffects,
  event: FishingShotEvent,
  now: number,
  fallbackDelayMs = 0,
): void {
  const { userId, seat, shot } = event;
  for (const { capture, delayMs, source } of fishingCapturePresentations(event, fallbackDelayMs)) {
    const { fishId, species, cause, x, y } = capture;
    const struck = cause === 'lightning';
    if (!struck && species !== LIGHTNING_FISH) continue;
    const id = [userId, shot.operationId, fishId].join(':');
    live.play('lightningBall', id, seat, x, y, now, delayMs, 0, 1, POLISH_EFFECT_LIBRARY);
    const link = struck ? originalLightningLink(source, capture) : undefined;
    if (!link) continue;
    const { rotation, scale } = link;
    live.play(
      'lightningChain',
      `${id}:chain`,
      seat,
      link.x,
      link.y,
      now,
      delayMs,
      rotation,
      scale,
      POLISH_EFFECT_LIBRARY,
    );
  }
}
