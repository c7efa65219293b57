import type { Aim } from '../../../../src/hand/hand';
import { corvoBulletSpeed, corvoFortLevel, type CorvoShotLevel } from '../../../../src/mirror-corvo/cannon';
import { extraBetMode, type ExtraBetMode } from '../../../../src/mirror-corvo/extra-bets';
import { CORVO_BOUNDS, corvoDirection, corvoGunBase } from '../../../../src/mirror-corvo/geometry';
import {
  GAUSS_BULLET,
  LIGHTNING_BULLET,
  type FireExtension,
  type FireRow,
} from '../../../../src/mirror-corvo/messages';
import { CORVO_LONGEST_FLIGHT, corvoShotLook } from '../../../../src/mirror-corvo/shot-look';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { VexaSpine38 } from '../../../kit/skeleton';
import { playClip, type CorvoPond } from '../CorvoPond';
import { GAUSS_FORT, type Seats } from '../seats/Seats';

interface Shot {
  readonly seat: number;
  readonly visual: VexaSpine38;
  /** Of the authority's plane. */
  readonly position: { x: number; y: number };
  direction: Point;
  /** In seconds of play. */
  readonly shownAt: number;
  /** By the authority; nothing where it isn't told. */
  readonly firedAt: ServerMs | undefined;
  /** Seconds that it has been seen to fly. */
  flown: number;
  /** The multiple of an extra bet. */
  readonly mode: ExtraBetMode;
  readonly level: CorvoShotLevel;
  /** The fish that it follows. */
  target: string;
}

/** A shot that is to be seen. */
export interface ShownShot extends FireRow {
  /** By the authority; nothing where it isn't told. */
  readonly firedAt?: ServerMs | undefined;
  readonly expiresAt?: ServerMs;
}

const MOST_ENDED = 512;

const nudge = () => Math.floor(Math.random() * 20) - 10;

/** The shots in flight. The authority says where each ends. */
export class Shots {
  private readonly flying = new Map<string, Shot>();
  /** Their ends may be told before their starts: then they are kept with the time of the net that is still to be seen. */
  private readonly ended = new Map<string, ServerMs | undefined>();

  constructor(
    private readonly pond: CorvoPond,
    private readonly seats: Seats,
    /** Lightning isn't a shot that flies. */
    private readonly openBeam: (row: ShownShot, isRestored: boolean) => void,
  ) {}

  launch(row: ShownShot, isRestored = false): void {
    const { pond, seats } = this;
    const { location: seat, bulletID, bulletType, totalBet, fortAngle, lockFishID } = row;
    const key = `${seat}:${bulletID}`;
    const netAt = this.ended.get(key);
    const isOver = this.ended.has(key) && netAt === undefined;
    if (this.flying.has(key) || isOver || !Number.isFinite(fortAngle)) return;
    const isLightning = bulletType === LIGHTNING_BULLET;
    seats.turn(seat, fortAngle);
    if (isLightning) return this.openBeam(row, isRestored);

    const isGauss = bulletType === GAUSS_BULLET;
    const { extraBetBulletType } = JSON.parse(row.extension) as FireExtension;
    const mode = extraBetMode(isGauss ? extraBetBulletType : bulletType) ?? 1;
    const owner = seats.all.get(seat);
    if (owner && pond.bets.includes(totalBet)) owner.basisPower = totalBet;
    if (!pond.isOwn(seat)) seats.showWager(seat, totalBet * mode);
    const cannon = corvoFortLevel(pond.bets, totalBet);
    const level: CorvoShotLevel = isGauss ? 4 : cannon;
    seats.fire(seat, isGauss ? GAUSS_FORT : cannon);

    const direction = corvoDirection(seat, fortAngle);
    const { bullet, sound } = corvoShotLook(mode, level);
    const visual = pond.actor(bullet.skeleton, pond.layers.shots);
    playClip(visual, [bullet.clip], true);
    visual.node.alpha = pond.alphaOf(seat);
    const position = { ...corvoGunBase(seat) };
    const { firedAt } = row;
    const times = { shownAt: pond.shows.now, firedAt, flown: 0 };
    const shot = { seat, visual, position, direction, ...times, mode, level, target: lockFishID };
    this.flying.set(key, shot);
    this.place(shot);
    if (pond.isOwn(seat)) pond.sounds.play(sound);
    if (netAt !== undefined) this.end(seat, bulletID, netAt);
  }

  /** `netAt`: when it has met something; nothing where no net is to be seen. */
  end(seat: number, bulletId: string, netAt?: ServerMs): void {
    const key = `${seat}:${bulletId}`;
    const shot = this.flying.get(key);
    if (shot && netAt !== undefined) this.castNet(shot, netAt);
    shot?.visual.destroy();
    this.flying.delete(key);
    this.ended.set(key, shot ? undefined : netAt);
    if (this.ended.size > MOST_ENDED) this.ended.delete(this.ended.keys().next().value!);
  }

  private castNet(shot: Shot, metAt: ServerMs): void {
    const { seat, position, mode, level, firedAt = metAt, flown } = shot;
    // It is seen later than it was fired: a quick hit would open its net on the cannon.
    const unseen = (metAt - firedAt) / 1000 - flown;
    if (unseen > 0) fly(shot, unseen);
    const { x, y } = this.pond.view.point(position);
    const { skeleton, clip } = corvoShotLook(mode, level).net;
    const at = { x: x + nudge(), y: y + nudge() };
    const { node } = this.pond.effect(skeleton, { at, alpha: this.pond.alphaOf(seat), clip });
    // What has been won stays legible.
    node.z = -1;
  }

  /** A player has gone, and his shots with him. Whoever takes his seat begins to count anew. */
  forget(seat: number): void {
    for (const key of this.ended.keys()) if (key.startsWith(`${seat}:`)) this.ended.delete(key);
    for (const [key, shot] of this.flying) {
      if (shot.seat !== seat) continue;
      shot.visual.destroy();
      this.flying.delete(key);
    }
  }

  /** `locked`: the fish that the own player follows, and where it is on the authority's plane. */
  tick(seconds: number, locked: Aim | undefined): void {
    const { now } = this.pond.shows;
    for (const [key, shot] of this.flying) {
      if (now - shot.shownAt > CORVO_LONGEST_FLIGHT) {
        shot.visual.destroy();
        this.flying.delete(key);
        continue;
      }
      if (locked && shot.target === locked.fish?.id) follow(shot, locked.at);
      fly(shot, seconds);
      this.place(shot);
      shot.visual.tick(seconds);
    }
  }

  private place({ visual, position, direction }: Shot): void {
    const { x, y } = this.pond.view.point(position);
    visual.node.at(x, y).rotation = this.pond.view.turn(direction);
  }
}

function follow(shot: Shot, { x, y }: Point): void {
  const [dx, dy] = [x - shot.position.x, y - shot.position.y];
  const distance = Math.hypot(dx, dy);
  if (distance > 1) shot.direction = { x: dx / distance, y: dy / distance };
}

/** A shot comes back from the edges of the world, and follows nothing then. */
function fly(shot: Shot, seconds: number): void {
  shot.flown += seconds;
  const { position, level } = shot;
  const way = corvoBulletSpeed(level) * seconds;
  const { minX, maxX, minY, maxY } = CORVO_BOUNDS;
  const turned = { ...shot.direction };
  const step = (axis: 'x' | 'y', least: number, most: number) => {
    position[axis] += shot.direction[axis] * way;
    const edge = position[axis] < least ? least : position[axis] > most ? most : undefined;
    if (edge === undefined) return;
    position[axis] = 2 * edge - position[axis];
    turned[axis] = -turned[axis];
    shot.target = '';
  };
  step('x', minX, maxX);
  step('y', minY, maxY);
  shot.direction = turned;
}
