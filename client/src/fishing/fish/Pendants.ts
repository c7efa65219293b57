import type { FishCollisionAlias } from '../../../../v2/src/records/fish-collision';
import type { RecoveredEffectClip } from '../../shared/records/motion';
import type { FishActor } from './FishArtEffect';

export type PendantParams = NonNullable<FishCollisionAlias['pendantParams']>[number];

/** The nodes of a fish's body that smaller fish hang on, in the order of those fish. Nothing for a body without any. */
export function pendantSlots({ nodes }: RecoveredEffectClip): string[] | undefined {
  const holder = nodes.findIndex(({ name }) => name === 'pendant');
  return holder < 0 ? undefined : nodes.filter(({ parent }) => parent === holder).map(({ name }) => name);
}

export interface PendantPlace {
  readonly x: number;
  readonly y: number;
  readonly scale: number;
}

/** How a fish hangs on its slot: as its carrier's row says, else as large as it is by itself. Nothing for no size. */
export function pendantPlace(params: PendantParams | undefined, ownScale: number): PendantPlace | undefined {
  const isWhole = params?.length === 3 && params.every(Number.isFinite);
  // The row counts upwards.
  const place = isWhole ? { x: params[0], y: -params[1], scale: params[2] } : { x: 0, y: 0, scale: ownScale };
  return Number.isFinite(place.scale) && place.scale > 0 ? place : undefined;
}

/** The fish that hang on another. Each swims on in its own time. */
export class Pendants {
  private all: { actor: FishActor; place: PendantPlace; period: number }[] = [];

  get size(): number {
    return this.all.length;
  }

  /** `period` in seconds; 0 keeps the fish still. */
  add(actor: FishActor, name: string, place: PendantPlace, period: number): void {
    actor.root.name = name;
    actor.root.scale(place.scale);
    this.all.push({ actor, place, period });
  }

  draw(seconds: number): void {
    const age = Number.isFinite(seconds) ? Math.max(0, seconds) : 0;
    for (const { actor, place, period } of this.all) {
      actor.draw(period > 0 ? age % period : 0);
      actor.root.at(place.x, place.y);
    }
  }

  dispose(): void {
    for (const { actor } of this.all) actor.dispose();
    this.all = [];
  }
}

/** Every picture that a clip ever shows. */
export function clipFrames({ nodes }: RecoveredEffectClip): string[] {
  const all = nodes.flatMap(({ initialFrame = '', frames }) => [initialFrame, ...frames.map(({ frame }) => frame)]);
  return [...new Set(all)].filter(Boolean);
}
