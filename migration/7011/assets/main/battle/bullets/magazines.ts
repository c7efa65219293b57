import type { FeatureBulletInfoProtocolData } from '../../protocol/requests';
import { BulletUtil } from './BulletData';

/** So many bullets of a player may be on their way at once: each has a number of its own. */
export const BULLET_MAX = 960;

interface Magazine {
  readonly info: FeatureBulletInfoProtocolData;
  /** Bullets that aren't fired yet. */
  size: number;
}

/** What players have won of free bullets, and the numbers of all that they fire. */
export class Magazines {
  private readonly won = new Map<string, Magazine>();
  private next = 0;

  private of(playerId: number, bulletType: number): Magazine | undefined {
    return this.won.get(`${playerId} ${bulletType}`);
  }

  /** Nothing for bullets that he pays for. */
  infoOf(playerId: number, bulletType: number): FeatureBulletInfoProtocolData | undefined {
    return this.of(playerId, bulletType)?.info;
  }

  countOf(playerId: number, bulletType: number): number {
    return this.of(playerId, bulletType)?.size ?? 0;
  }

  fill(playerId: number, bulletType: number, info: FeatureBulletInfoProtocolData, size: number): void {
    this.won.set(`${playerId} ${bulletType}`, { info, size: Math.max(0, size) });
  }

  /** A free bullet that has hit nothing is his again. */
  giveBack(playerId: number, bulletType: number): void {
    const magazine = this.of(playerId, bulletType);
    if (magazine) magazine.size += 1;
  }

  /** Somebody else has fired the one with this serial number. Free bullets are counted down to 0. */
  follow(playerId: number, bulletType: number, serial: number): void {
    const magazine = this.of(playerId, bulletType);
    if (magazine) magazine.size = serial;
  }

  /** The number of the player's next bullet, which no other one has while it flies. */
  take(seat: number, playerId: number, bulletType: number, isFlying: (id: number) => boolean): number {
    const magazine = this.of(playerId, bulletType);
    let serial = this.next;
    if (magazine) {
      magazine.size = Math.max(0, magazine.size - 1);
      serial = magazine.size;
    }
    const id = () => BulletUtil.getBulletID(seat, bulletType, serial);
    for (let tries = 0; tries < BULLET_MAX && isFlying(id()); tries++) serial = (serial + 1) % BULLET_MAX;
    if (!magazine) this.next = (serial + 1) % BULLET_MAX;
    return id();
  }

  clear(): void {
    this.won.clear();
  }
}
