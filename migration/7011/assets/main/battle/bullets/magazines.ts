import type { FeatureBulletInfoProtocolData } from '../../protocol/requests';
import { BulletUtil, type BulletRecycleData } from './BulletData';

/** So many bullets of a player may be on their way at once: each has a number of its own. */
export const BULLET_MAX = 960;

/** Seconds after which a shot of which the server has told nobody was never fired. */
const PATIENCE = 5;

interface Magazine {
  readonly owner: BulletRecycleData;
  info: FeatureBulletInfoProtocolData | undefined;
  /** By the server's count, which still has those that are on their way. */
  count: number;
  /** The player's own that are on their way, by their ids: seconds for which each has been waiting for the server's word. */
  readonly away: Map<number, number>;
  /** Shots that the server has refused, one after the other. */
  refusals: number;
}

/** For a bullet of which the server has told the room. */
const TOLD = -Infinity;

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

  /** Those that he can fire now. */
  countOf(playerId: number, bulletType: number): number {
    const magazine = this.of(playerId, bulletType);
    return magazine ? Math.max(0, magazine.count - magazine.away.size) : 0;
  }

  /** The server has settled the last one. Any that still flies may hit nothing, and is his again. */
  isSpent(playerId: number, bulletType: number): boolean {
    return this.of(playerId, bulletType)?.count === 0;
  }

  /** So many are his by the server's count. */
  fill(playerId: number, bulletType: number, info: FeatureBulletInfoProtocolData | undefined, count: number): void {
    const key = `${playerId} ${bulletType}`;
    const magazine = this.won.get(key) ?? { owner: { playerId, bulletType }, away: new Map(), refusals: 0 };
    this.won.set(key, Object.assign(magazine, { info, count: Math.max(0, count) }));
  }

  /** One has hit something. Where the server doesn't tell how many are left, there is one less. */
  settle(playerId: number, bulletType: number, left?: number): void {
    const { info, count = 0 } = this.of(playerId, bulletType) ?? {};
    this.fill(playerId, bulletType, info, left ?? count - 1);
  }

  /** The number of the player's next bullet, which no other one has while it flies. Free bullets are counted down to 0. */
  take(seat: number, playerId: number, bulletType: number, isFlying: (id: number) => boolean): number {
    const magazine = this.of(playerId, bulletType);
    let serial = magazine ? Math.max(0, this.countOf(playerId, bulletType) - 1) : this.next;
    const id = () => BulletUtil.getBulletID(seat, bulletType, serial);
    const isTaken = () => isFlying(id()) || magazine?.away.has(id());
    for (let tries = 0; tries < BULLET_MAX && isTaken(); tries++) serial = (serial + 1) % BULLET_MAX;
    if (magazine) magazine.away.set(id(), 0);
    else this.next = (serial + 1) % BULLET_MAX;
    return id();
  }

  /** The server has told the room of the player's shot. */
  told(playerId: number, bulletType: number, id: number): void {
    const magazine = this.of(playerId, bulletType);
    if (!magazine) return;
    magazine.away.set(id, TOLD);
    magazine.refusals = 0;
  }

  /** It isn't on its way any more. */
  land(playerId: number, bulletType: number, id: number): void {
    this.of(playerId, bulletType)?.away.delete(id);
  }

  /** The server has refused the shot that waits longest: it is his again. If it refuses the next one too, he has none. */
  refuse(): BulletRecycleData | undefined {
    for (const magazine of this.won.values()) {
      const first = Array.from(magazine.away).find(([, waited]) => waited !== TOLD);
      if (!first) continue;
      magazine.away.delete(first[0]);
      magazine.refusals += 1;
      if (magazine.refusals > 1) magazine.count = magazine.away.size;
      return magazine.owner;
    }
    return undefined;
  }

  /** Takes back the shots of which the server has told nothing in time, and tells whose they were. */
  wait(seconds: number): BulletRecycleData[] {
    return Array.from(this.won.values()).flatMap(({ owner, away }) => {
      const before = away.size;
      for (const [id, waited] of Array.from(away))
        if (waited + seconds > PATIENCE) away.delete(id);
        else away.set(id, waited + seconds);
      return away.size < before ? [owner] : [];
    });
  }

  clear(): void {
    this.won.clear();
  }
}
