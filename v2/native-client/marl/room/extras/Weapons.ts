import type { Point } from '../../../../../engine/index';
import { gunAngle, gunDirection, WIDEST_WEAPON } from '../../../../src/mirror-marl/aim';
import {
  isWeaponSymbol,
  mirrorMarlWeaponSymbol,
  WEAPON_USE_MS,
  type WeaponSymbol,
} from '../../../../src/mirror-marl/weapons';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import { isInteger, type Fields } from '../../../../src/primitives';
import type { ServerMs, UnitText } from '../../../../src/records/authority';
import { marlWeaponBombPoints, type BombPoint } from '../../features/weapons/bomb-points';
import { WEAPON_ACQUIRE_MS, prepareMarlWeaponArt, type MarlWeaponArt } from '../../features/weapons/MarlWeaponArt';
import { prepareMarlWeaponReady, type MarlWeaponReady } from '../../features/weapons/weapon-ready';
import { NOTICES } from '../../texts';
import type { Coins } from '../catches/Coins';
import { wireFishId } from '../fire/Gun';
import type { FireMode, Haul, MarlPart, News } from '../MarlPart';
import type { MarlTable } from '../MarlTable';

/** A weapon that the player may use once. */
interface Grant {
  /** How the game's protocol calls it. */
  readonly wire: number;
  readonly symbol: WeaponSymbol;
  readonly bullet: string;
  readonly expiresAt: ServerMs;
  /** Units that it stakes. */
  readonly power: number;
  /** It has to reach the cannon first. */
  readyAt: ServerMs;
}

const WAITING = 1;
const USED = 2;
const ACCEPTED = 1;
const BEAM = 51;
const BOMBS = 52;
const CHAIN = 53;
/** Where an award shows that no fish has brought: before the cannon. */
const AWARD_BEFORE = 180;
const AWARD_SYMBOL = 21;

/** The weapons that some fish of games 5001 and 5009 bring: how the player uses his own, and how everybody's look. */
export class Weapons implements MarlPart {
  /** The player's own, waiting to be used. */
  private ready: Grant | undefined;
  /** What he has just caught. */
  private caughtLast: { readonly bullet: string; readonly at: ServerMs } | undefined;
  /** From its use to its last award. */
  isActive = false;
  /** The bullet of the one whose use is asked for. */
  private submitted: string | undefined;
  /** Of the player's last shot. */
  private lastAngle = 0;

  private constructor(
    private readonly room: MarlTable,
    private readonly coins: Coins,
    private readonly art: MarlWeaponArt,
    private readonly prompt: MarlWeaponReady,
    private readonly notice: (words: string) => void,
  ) {}

  /** `notice` tells the player something in a way of the game's own. */
  static async build(room: MarlTable, coins: Coins, notice = (words: string) => room.host.mention(words)) {
    const { layers, world, seats, sounds } = room;
    const [art, prompt] = await Promise.all([prepareMarlWeaponArt(room.art), prepareMarlWeaponReady(room.art)]);
    const scene = {
      toScreen: (point: Point) => world.toScreen(point),
      fish: (id: string) => world.fishScreen(`fish_${id}`),
      cannon: (seat: number) => seats.cannon(seat),
      muzzle: (seat: number, angle: number) => seats.muzzle(seat, angle),
      rotation: (seat: number, angle: number) => world.shotRotation(gunDirection(seat, angle)),
      scale: () => world.scale,
      sound: (name: string) => sounds.effect(name),
      fire: (seat: number, angle: number, at: ServerMs) => seats.fire(seat, angle, at),
    };
    layers.effects.add(prompt.node).visible = false;
    return new Weapons(room, coins, art.mount(layers.effects, scene), prompt, notice);
  }

  /** Neither mode nor bet can be changed meanwhile. */
  get isBusy(): boolean {
    return this.ready !== undefined || this.isActive;
  }

  /** Units that the waiting weapon stakes. */
  get stake(): number | undefined {
    const power = this.ready?.power;
    return isInteger(power, 1) ? power : undefined;
  }

  readonly messages = {
    shot: ({ body, isOwn }: News) => {
      if (isOwn) this.lastAngle = Number(body.angel) || 0;
    },
    weaponAward: ({ body, at, isOwn }: News) => {
      this.art.award(body, at);
      if (isOwn && body.grant_final === true) this.isActive = false;
      this.payUnmatched(body, at, isOwn);
    },
    weaponUse: ({ body, at, player }: News) => {
      if (player && this.room.world.visible) this.art.use(body, player.seat, at);
    },
    weaponState: ({ body, at, isOwn }: News) => {
      if (isOwn) this.install(body, at);
    },
    // The state that tells of the use comes later: until then a touch must neither use it again nor fire a shot.
    weaponAnswer: ({ body }: News) => {
      if (body.code !== ACCEPTED || !this.ready || this.ready.bullet !== this.submitted) return;
      this.ready = undefined;
      this.isActive = true;
      this.room.seats.bets();
    },
  } satisfies MarlPart['messages'];

  private install(body: Fields, at: ServerMs): void {
    const { grant_phase: phase, grant_bulletid: id, grant_end_time: end, grant_multi: power } = body;
    const wire = Number(body.weapon_type);
    const symbol = mirrorMarlWeaponSymbol(this.room.sourceId, wire);
    const { kind } = fieldsOf(body._marlWeapon);
    const expiresAt = Number(end);
    this.isActive = phase === USED && kind !== 'clear';
    const { ready: before, caughtLast } = this;
    this.ready = undefined;
    if (phase === WAITING && symbol && Number.isFinite(expiresAt) && expiresAt > at) {
      const bullet = String(id);
      const caughtAt = caughtLast?.bullet === bullet ? caughtLast.at + WEAPON_ACQUIRE_MS : at;
      const readyAt = before?.bullet === bullet ? before.readyAt : caughtAt;
      this.ready = { wire, symbol, bullet, expiresAt, power: Number(power), readyAt };
      this.room.gun.stop();
    }
    this.room.seats.bets();
  }

  caught({ message, fish, body, player, isOwn, at }: Haul): void {
    if (message.cmd !== 14 || fieldsOf(body._marlWeapon).queued || !player) return;
    for (const { symbolId, pose } of fish) {
      if (!isWeaponSymbol(symbolId)) continue;
      this.art.acquire(pose, player.seat, at);
      if (!isOwn) continue;
      const bullet = String(body.bulletid);
      this.caughtLast = { bullet, at };
      if (this.ready?.bullet === bullet) this.ready.readyAt = at + WEAPON_ACQUIRE_MS;
      this.room.gun.stop();
    }
  }

  /** Some of what a weapon wins belongs to no fish that was told. */
  private payUnmatched({ uid, bulletid, ...body }: Fields, at: ServerMs, isOwn: boolean): void {
    const { room, coins } = this;
    const { weapon_type: wire, dead_fish: fish, dead_no_fish: rest, grant_stage: stage = 1 } = body;
    const player = room.playerOf(uid);
    const isWeapon = mirrorMarlWeaponSymbol(room.sourceId, Number(wire)) !== undefined;
    if (!player || !isWeapon || list(fish).length > 0 || !room.world.visible) return;
    const units = String(fieldsOf(list(rest)[0]).bonus ?? '0') as UnitText;
    const base = room.art.world.cannon.seats[player.seat];
    if (!base || Number(units) <= 0 || !room.first('weapon-unmatched', uid, bulletid, stage)) return;
    const position = room.world.toScreen({ x: base.x, y: base.y + (player.seat < 2 ? AWARD_BEFORE : -AWARD_BEFORE) });
    coins.pay({ symbolId: AWARD_SYMBOL, units, uid: String(uid), isOwn, position, at });
  }

  /** Lock and automatic fire use a waiting weapon instead of doing what they usually do. */
  takeButton(to: FireMode): boolean {
    if (to === 'normal') return false;
    if (this.ready && !this.room.claims.holdsFire) this.useAnywhere(this.ready);
    return this.isBusy;
  }

  private useAnywhere({ symbol }: Grant): void {
    const { room } = this;
    const fish = symbol === BEAM ? undefined : room.world.randomVisibleFish();
    // Without a fish, bombs would fall into a corner.
    if (symbol !== BEAM && !fish) return;
    const angle = fish ? room.gun.angleFor(fish.point) : this.lastAngle;
    this.takeTouch(fish?.point ?? { x: 0, y: 0 }, angle, fish?.id);
  }

  /** True if the touch belongs to a weapon. */
  takeTouch(point: Point, angle: number | undefined, target?: string): boolean {
    const { ready, room, isActive, submitted } = this;
    if (!ready) return isActive;
    const at = Math.max(room.at, room.state?.at ?? 0);
    if (angle === undefined || submitted !== undefined || at < ready.readyAt || at >= ready.expiresAt) return true;
    const fish = ready.symbol === CHAIN ? (target ?? room.world.pick(point)) : undefined;
    if (ready.symbol === CHAIN && fish === undefined) {
      this.notice(NOTICES.chooseFish);
      return true;
    }
    const bombs = ready.symbol === BOMBS ? this.bombPoints(point) : [];
    room.host.run(this.use(ready, bombs[0]?.angel ?? angle, bombs, fish));
    return true;
  }

  private bombPoints(point: Point): BombPoint[] {
    const { art, ownSeat } = this.room;
    const base = art.world.cannon.seats[ownSeat]!;
    const angleFor = (each: Point) => gunAngle(ownSeat, base, each);
    return marlWeaponBombPoints(point, art.world.bounds, angleFor);
  }

  private async use(
    { wire, bullet }: Grant,
    angle: number,
    bomb: readonly BombPoint[],
    fish: string | undefined,
  ): Promise<void> {
    this.submitted = bullet;
    const weapon = {
      lifeTime: '3',
      bulletid: bullet,
      angel: Math.min(WIDEST_WEAPON, Math.max(-WIDEST_WEAPON, angle)),
      bomb,
      fish_id: fish === undefined ? '0' : wireFishId(fish),
      related_fish: [],
    };
    try {
      await this.room.port.sourceAction(38, 3, { weapon_type: wire, weapon });
    } finally {
      this.submitted = undefined;
    }
  }

  draw(at: ServerMs): void {
    this.art.draw(at);
    const { prompt, room } = this;
    if (this.ready && at >= this.ready.expiresAt) {
      this.ready = undefined;
      room.seats.bets();
    }
    const { ready } = this;
    const cannon = room.seats.own.player && room.seats.cannon(room.ownSeat);
    prompt.node.visible = !!ready && !!cannon && at >= ready.readyAt;
    if (!ready || !cannon || !prompt.node.visible) return;
    const remaining = Math.min(1, Math.max(0, (ready.expiresAt - at) / WEAPON_USE_MS));
    prompt.show(ready.symbol, remaining, cannon, room.world.scale);
  }

  dispose(): void {
    this.art.dispose();
  }
}
