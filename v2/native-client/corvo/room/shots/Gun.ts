import * as hands from '../../../../src/hand/hand';
import { extraBetCode } from '../../../../src/mirror-corvo/extra-bets';
import { corvoShotIntervalMs } from '../../../../src/mirror-corvo/geometry';
import {
  GAUSS_BULLET,
  LIGHTNING_BULLET,
  LIGHTNING_FISH,
  type FireExtension,
  type FireRow,
} from '../../../../src/mirror-corvo/messages';
import type { MirrorCorvoReply } from '../../../../src/mirror-corvo/records';
import type { ServerMs } from '../../../../src/records/authority';
import { TEXTS } from '../../texts';
import type { Blocking } from '../blocking';
import { NOTICE_MS, type CorvoPond } from '../CorvoPond';
import type { Lightning } from '../weapons/Lightning';
import type { Aim } from './Aim';
import type { Shots } from './Shots';
import type { Wager } from './Wager';

const WEAPON_INTERVAL_MS = 200;

/** Sends a command in the name of the player's seat. */
export type Ask = (command: string, body: object) => Promise<MirrorCorvoReply>;

/** A shot as the authority takes it. */
interface Order {
  readonly bulletType: string;
  readonly totalBet: number;
  readonly mode: number;
  readonly weapon?: string;
}

/** The own cannon: what it fires, and how it asks for that. Nothing is drawn of a shot before the authority has taken it. */
export class Gun {
  private shots = 0;
  /** The fish that the last shot was locked on. */
  private target: hands.Quarry | undefined;
  /** The beam that was fired last: states may still call it unfired. */
  private firedGrant = '';
  /** When the authority took free shots that its newest state doesn't count yet. */
  private uncounted: readonly ServerMs[] = [];
  private isActivating = false;
  private hadFreeShots = false;

  constructor(
    private readonly pond: CorvoPond,
    private readonly blocking: Blocking,
    private readonly parts: {
      readonly aim: Aim;
      readonly wager: Wager;
      readonly shots: Shots;
      readonly lightning: Lightning;
    },
    private readonly ask: Ask,
    private readonly stop: () => void,
  ) {}

  /** A shot that is on its way keeps its bet. No press gets lost meanwhile. */
  async betweenShots(change: () => unknown): Promise<void> {
    const { link } = this.pond.room;
    while (link.isBusy) await link.settled();
    if (this.blocking.allows('bet')) await change();
  }

  /** Fires if a shot is wanted and due. Asked in every frame. */
  tryFire(now: number): void {
    const { pond } = this;
    const { aim } = this.parts;
    const hasFreeShots = pond.facts.gauss(pond.ownSeat) !== undefined;
    // What was held down for free shots must not go on with paid ones.
    if (this.hadFreeShots && !hasFreeShots) this.stop();
    this.hadFreeShots = hasFreeShots;
    const target = hands.aim(aim.hand, aim.sea, now);
    if (!target || !aim.isFar(target.at) || !this.blocking.allows('fire')) return;
    const order = this.order();
    if (!order || !pond.bets.includes(order.totalBet)) return;
    const least = order.weapon === undefined ? 0 : WEAPON_INTERVAL_MS;
    if (!hands.isDue(aim.hand, now, least)) return;
    hands.fired(aim.hand, now, Math.max(least, pond.room.options.room.shotIntervalMs || corvoShotIntervalMs));
    this.target = target.fish;
    pond.room.run(this.fire(order, aim.angleTo(target.at), String(target.fish?.id ?? '')));
  }

  /** The authority knows that fish no more. True if the player has to lock another one. */
  loseTarget(): boolean {
    const { hand } = this.parts.aim;
    if (this.target) hands.refuse(hand, this.target, this.pond.room.time.now());
    return hand.isLocking && hand.fish === undefined;
  }

  /** What the next shot is; nothing where there is none. */
  private order(): Order | undefined {
    const { facts, ownSeat } = this.pond;
    const { wager } = this.parts;
    const beam = facts.lightning(ownSeat);
    const gauss = facts.gauss(ownSeat);
    const weapon = beam ?? gauss;
    if (!weapon) return { bulletType: wager.bulletType, totalBet: wager.power, mode: wager.mode };
    const { grantId, extraBetMode: mode = 1, power } = weapon;
    const totalBet = weapon.basisPower ?? power / mode;
    if (beam) {
      const isFired = Number.isFinite(beam.firedAt) || grantId === this.firedGrant;
      return isFired ? undefined : { bulletType: LIGHTNING_BULLET, totalBet, mode, weapon: grantId };
    }
    this.uncounted = this.uncounted.filter((at) => at > facts.state!.at);
    const isLoaded = gauss!.freeCount > this.uncounted.length;
    return isLoaded ? { bulletType: GAUSS_BULLET, totalBet, mode, weapon: grantId } : undefined;
  }

  private async fire({ bulletType, totalBet, mode, weapon }: Order, fortAngle: number, locked: string): Promise<void> {
    const { pond } = this;
    const isLightning = bulletType === LIGHTNING_BULLET;
    const extraBetBulletType = extraBetCode(mode);
    const bulletID = `n${(this.shots += 1)}`;
    const shot: Omit<FireRow, 'location'> = {
      bulletID,
      bulletType,
      totalBet,
      fortAngle,
      lockFishID: isLightning ? '' : locked,
      extension: JSON.stringify({ isExtraBet: mode !== 1, extraBetBulletType } satisfies FireExtension),
    };
    let reply: MirrorCorvoReply;
    try {
      reply = await this.ask('EV_GS_FIRE', shot);
    } catch (error) {
      this.stop();
      throw error;
    }
    if (!pond.room.link.isCurrent) return;
    if (isLightning) this.firedGrant = weapon!;
    pond.room.receiveReply('mirrorCorvo', reply);
    const taken = reply.messages.find(
      ({ command, body }) => command === 'V2_FIRE_ACCEPTED' && body?.bulletID === bulletID,
    );
    // A beam is taken without a word.
    if (!taken && !isLightning) return;
    const firedAt = taken && Number(taken.body!.timeStamp);
    if (firedAt && bulletType === GAUSS_BULLET) this.uncounted = [...this.uncounted, firedAt];
    this.parts.shots.launch({ ...shot, location: pond.ownSeat, firedAt });
  }

  /** Asks for the lightning cannon, if its meter is full. Impatient presses are one. */
  async activateLightning(): Promise<void> {
    if (this.isActivating) return;
    this.isActivating = true;
    try {
      await this.betweenShots(() => this.askForLightning());
    } finally {
      this.isActivating = false;
    }
  }

  private async askForLightning(): Promise<void> {
    const { pond } = this;
    const { lightning, wager } = this.parts;
    if (!lightning.isOffered) return;
    if (lightning.charge < wager.power) {
      pond.sounds.play(21);
      return pond.room.mention(TEXTS.controls.notCharged, NOTICE_MS);
    }
    this.stop();
    pond.sounds.play(22);
    const wish = {
      bulletType: LIGHTNING_BULLET,
      fishID: LIGHTNING_FISH,
      totalBet: 0,
      lightningBet: wager.stake,
      extraBetBulletType: wager.bulletType,
    };
    pond.room.receiveReply('mirrorCorvo', await this.ask('EV_GS_HIT', wish));
  }
}
