import { GAUSS_BULLET } from '../../../../../v2/src/mirror-corvo/messages';
import { RecentMap } from '../../../../../v2/src/projection/recent';
import { isInteger, type Fields } from '../../../../../v2/src/primitives';
import { dropAt, valuesOf } from '../forms';
import type { Bullet, Player } from '../modules';
import type { HostedGame } from '../page';
import type { WorldReport } from './report';

const MOST_SHOTS = 1024;
const MOST_ENDED = 4096;
const BULLET_ID = /^[\w-]{1,64}$/;
const TYPES: readonly string[] = ['1', '2', GAUSS_BULLET, '5', '8'];
const TARGET_GONE = 'MIRROR_CORVO_LOCK_TARGET_UNAVAILABLE';
/** Shots that a line has held up reach the authority together. */
const TOO_EARLY: readonly unknown[] = ['FIRE_TOO_FAST', 'MIRROR_CORVO_FIRE_TOO_FAST'];
/** After these the shot was never fired. */
const REFUSALS: readonly unknown[] = [
  ...TOO_EARLY,
  'INSUFFICIENT_COINS',
  'MIRROR_CORVO_EXTRA_BET_DISABLED',
  'MIRROR_CORVO_EXTRA_BET_MODE',
  'KEEL_SOURCE_MISMATCH',
  TARGET_GONE,
  'MIRROR_CORVO_BULLET_LIMIT',
];

interface PredictedShot {
  readonly player: Player;
  /** What the game has taken off the player's coins for it. */
  readonly cost: number;
  readonly free: boolean;
  /** The fish that it follows, by its id. */
  readonly target: string;
  accepted: boolean;
}

/** The own shots are seen at once. This takes those back that the authority refuses. */
export class PredictedShots {
  private readonly open = new RecentMap<string, PredictedShot>(MOST_SHOTS);
  /** By seat and id. */
  private readonly ended = new RecentMap<string, true>(MOST_ENDED);
  /** Of the newest balance that came with an answer. */
  private answeredAt = 0;

  constructor(
    private readonly game: HostedGame,
    private readonly report: WorldReport,
  ) {}

  get size(): number {
    return this.open.size;
  }

  hasFree(player: Player): boolean {
    return [...this.open.values()].some((shot) => shot.free && shot.player === player);
  }

  record(player: Player, cost: number, request: Fields = {}): void {
    const [id, type] = [String(request.bulletID), String(request.bulletType)];
    // Where nothing was fired, the request is that of an earlier shot.
    const isNew = !this.open.has(id) && !this.ended.has(`${player.location}:${id}`);
    if (!BULLET_ID.test(id) || !TYPES.includes(type) || !isNew) return;
    const target = String(request.lockFishID ?? '');
    this.open.set(id, { player, cost, free: type === GAUSS_BULLET, target, accepted: false });
    this.report.pendingShots = this.open.size;
  }

  accept({ bulletID, userPoint, timeStamp }: Fields): void {
    const shot = this.open.get(String(bulletID));
    if (shot) shot.accepted = true;
    const { user } = this.game.proxy('PlayersProxy') ?? {};
    if (!isInteger(userPoint)) return;
    this.answeredAt = Number(timeStamp);
    user?.updatePoint(userPoint, this.answeredAt);
  }

  reject({ bulletID, bulletType, error, userPoint, timeStamp }: Fields): void {
    const shot = typeof bulletID === 'string' ? this.open.get(bulletID) : undefined;
    if (!shot || !REFUSALS.includes(error) || !TYPES.includes(String(bulletType))) return;
    if (shot.accepted || shot.free !== (bulletType === GAUSS_BULLET)) return;
    const { player, cost, free, target } = shot;
    if (error === TARGET_GONE && target) this.game.proxy('LockModeProxy')?.aimPointCp?.refuse?.(target);
    if (TOO_EARLY.includes(error)) this.game.proxy('ControlProxy')?.fireAgain?.();
    const id = String(bulletID);
    this.forget(id);
    this.ended.set(`${player.location}:${id}`, true);
    for (const bullet of this.flying(player, id)) this.drop(player, bullet);
    if (cost > 0) player.addScreenPoint(cost, 'v2 rejected local prediction');
    // The balance comes last: a newer one may have come since the shot, and that never had its cost in it.
    if (isInteger(userPoint)) player.updatePoint(userPoint, Number(timeStamp));
    if (free && isInteger(player.freeCount)) player.freeCount++;
  }

  end(body: Fields): void {
    const { location, bulletID: id, userPoint, timeStamp, refund, continueGauss, freeCount } = body;
    if (!isInteger(location, 0, 3) || typeof id !== 'string') return;
    const key = `${location}:${id}`;
    if (this.ended.has(key)) {
      this.report.duplicates++;
      return;
    }
    this.ended.set(key, true);
    const shot = this.open.get(id);
    const own = shot?.player.location === location ? shot : undefined;
    if (own) this.forget(id);
    const players = this.game.proxy('PlayersProxy');
    const player = players?.bindNodeDone ? players.getPlyerComponentByLocation(location) : undefined;
    if (!player) return;
    for (const bullet of this.flying(player, id)) {
      if (refund || continueGauss) this.drop(player, bullet);
      else {
        this.game.proxy('BulletControlProxy')?.recycleBullet(bullet);
        this.report.ended++;
      }
    }
    if (!isInteger(userPoint)) return;
    // The answer to a later shot may have come first, and has the cost in its balance.
    const isCounted = this.answeredAt > Number(timeStamp);
    if (refund && own && own.cost > 0 && !isCounted) player.addScreenPoint(own.cost, 'v2 returned local shot');
    else if (refund && !player.isUser) player.screenPoint = userPoint;
    player.updatePoint(userPoint, Number(timeStamp));
    // Only where the line counts the free shots; else the game does.
    if (!continueGauss && isInteger(freeCount)) player.freeCount = freeCount;
  }

  private forget(id: string): void {
    this.open.delete(id);
    this.report.pendingShots = this.open.size;
  }

  private flying({ fortComponent }: Player, id: string): Bullet[] {
    return valuesOf(fortComponent.bulletMap).filter((bullet) => bullet.id === id);
  }

  /** Takes it away without a hit. */
  private drop({ fortComponent }: Player, { node }: Bullet): void {
    dropAt(fortComponent.bulletMap, node.name);
    const pool = this.game.mod('NodePool')?.BULLET_NORMAL_FIRE ?? 'BulletNormalFire';
    this.game.proxy('NodePoolProxy')?.putNode(pool, node);
    this.report.ended++;
  }

  /** A player has gone. Whoever takes his seat begins to count anew. */
  leave(location: unknown): void {
    for (const key of this.ended.keys()) if (key.startsWith(`${location}:`)) this.ended.delete(key);
  }

  clear(): void {
    this.open.clear();
    this.ended.clear();
  }
}
