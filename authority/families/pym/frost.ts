/*
 * Freezes a fish that a frost cannon hits but doesn't catch. The span is stored on the fish, whose
 * row carries it to clients, and the returned record describes the same span for the hit itself.
 */
import type { Fields } from '../../../v2/src/primitives';
import { pymWeapon } from '../../../v2/src/pym/weapons';
import type { SourcePackId } from '../../../v2/src/records/source-pack';
import type { Feature, Hit, Room, Shot } from '../../rooms/room';
import { frozenSpeed } from './course';

/** A thawed fish can't be frozen again at once. */
const THAW_MS = 1000;

/** A frost cannon's hit freezes a fish that it doesn't catch. */
export class Frost implements Feature {
  constructor(
    private readonly room: Room,
    private readonly pack: SourcePackId,
  ) {}

  after({ weapon }: Shot, hit: Hit | undefined): Fields | undefined {
    const duration = pymWeapon(this.pack, weapon.type)?.frostMs;
    if (!duration || !hit || !this.room.fish.has(hit.fish.id)) return undefined;
    const { fish, at } = hit;
    const until = at + duration;
    const earlier = fish.freezeSpans.at(-1);
    if ((earlier && at < earlier[1] + THAW_MS) || fish.rushedSince !== undefined) return undefined;

    const speedFactor = frozenSpeed(this.pack, fish);
    const slowed = 1 - speedFactor;
    // Summed before the new span is added, so it covers earlier ones alone: 2000 ms at a speed
    // factor of 0.3 make a delay of 1400 ms.
    const priorDelay = fish.freezeSpans.reduce((sum, [from, to]) => sum + (to - from) * slowed, 0);
    fish.freezeSpans.push([at, until]);
    // The fish needs this much longer to finish its path. Rounding up keeps it from expiring
    // early.
    fish.expiresAt += Math.ceil(duration * slowed);
    return {
      frost: { fishId: fish.id, priorDelay, startedAt: at, until, cooldownUntil: until + THAW_MS, speedFactor },
    };
  }
}
