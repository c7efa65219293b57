/*
 * Holds the room's fish still for six seconds when an ice fish is won, and keeps the next shoal
 * back for as long. Winning sets the end time, which also bars a second freeze, and the first step
 * at or after it clears it and tells the room.
 */
import { TANABATA_SYMBOL } from '../../../v2/src/mirror-marl/owned-tanabata';
import { FREEZE_FISH } from '../../../v2/src/mirror-marl/specials';
import type { ServerMs } from '../../../v2/src/records/authority';
import { tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room } from '../../rooms/room';

const FROZEN_MS = 6000;

/** A caught ice fish lets all others stand still for a while. */
export class Freeze implements Feature {
  private until: ServerMs = 0;

  constructor(private readonly room: Room) {}

  prize({ fish, shot, at }: Hit): Prize | undefined {
    if (fish.species.symbolId !== FREEZE_FISH || this.until > 0) return undefined;
    return {
      parts: [{ fish, units: fish.multiple * shot.weapon.power }],
      multiple: fish.multiple,
      win: () => {
        this.start(at);
        return {};
      },
    };
  }

  step(now: ServerMs): void {
    if (this.until === 0 || now < this.until) return;
    this.until = 0;
    tell(this.room, { kind: 'freeze', at: now });
  }

  state() {
    return this.until > 0 ? { frozenUntil: this.until } : {};
  }

  private start(at: ServerMs): void {
    const { room } = this;
    this.until = at + FROZEN_MS;
    room.nextShoalAt = Math.max(room.nextShoalAt, this.until);
    for (const fish of room.fish.values()) {
      // Those that are still to come keep their distance: they wait as long at the edge.
      const from = Math.max(at, fish.bornAt);
      // With a catch at 10000, a fish born at 8000 gets 10000 to 16000, and one due at 12000 gets
      // 12000 to 18000.
      fish.freezeSpans.push([from, from + FROZEN_MS]);
      // Without this a fish would expire six seconds too early on its path.
      if (fish.species.symbolId !== TANABATA_SYMBOL) fish.expiresAt += FROZEN_MS;
    }
    tell(room, { kind: 'freeze', at, until: this.until });
  }
}
