import { replaceMember } from '../../../vosk-page/replace';
import type { SessionProps } from '../PelkoDriver';
import type { HostedRoom } from '../room/HostedRoom';

const RAGE = 3;

/** A prop that somebody has just used. Times are the authority's. */
export interface PropUse {
  readonly seat: number;
  readonly type: number;
  readonly at: number;
  readonly cooldownMs: number;
  /** Until when it works, where that was told. */
  readonly activeUntil?: number;
}

/** Keeps the game's props in time with the authority: how many there are, when they can be used again, and who rages. */
export class PropClocks {
  /** Ends that the game has been told, so that it isn't told again: of cooldowns, by seat and type, and of rages. */
  private readonly cooldowns = new Map<string, number>();
  private readonly rages = new Map<number, number>();
  /** Milliseconds that are left of each seat's rage. */
  private readonly raging = new Map<number, number>();
  private readonly restore: () => void = () => {};

  constructor(private readonly room: HostedRoom) {
    const { model } = room;
    const { playerUsePropTimer: count } = model;
    if (!count) return;
    this.restore = replaceMember(model, 'playerUsePropTimer', (seconds) => {
      const isRunning = count.call(model, seconds);
      this.pass(seconds * 1000);
      return isRunning || this.raging.size > 0;
    });
  }

  private pass(ms: number): void {
    for (const [seat, left] of this.raging) {
      if (left > ms) this.raging.set(seat, left - ms);
      else {
        this.raging.delete(seat);
        this.room.model._useCrazyProp = { index: seat, open: false };
      }
    }
  }

  sync(sessions: readonly SessionProps[], at: number): void {
    this.room.clockOffset = at - this.room.now();
    for (const { seat, props } of sessions) {
      for (const { type, cooldownUntil, activeUntil } of props) {
        if (seat === this.room.ownSeat) this.syncCooldown(type, cooldownUntil, at);
        if (type === RAGE && this.rages.get(seat) !== activeUntil) this.syncRage(seat, activeUntil, at);
      }
    }
    const own = sessions.find(({ seat }) => seat === this.room.ownSeat);
    if (own) this.syncCounts(own);
  }

  private syncCounts({ props }: SessionProps): void {
    const { model } = this.room;
    const changed = props.filter(({ type, count }) => model._propRunData[type] && model._props[type]?.count !== count);
    if (changed.length === 0) return;
    const rows = changed.map(({ type, count }) => [type, { ...model._props[type], count }]);
    model._props = { ...model._props, ...Object.fromEntries(rows) };
  }

  private syncCooldown(type: number, until: number, at: number): void {
    const { model, ownSeat } = this.room;
    const key = `${ownSeat}:${type}`;
    if (!model._propRunData[type] || this.cooldowns.get(key) === until) return;
    this.cooldowns.set(key, until);
    const left = Math.max(0, until - at);
    const run = { time: left / 1000, timeCount: 0, isRunning: left > 0, isFinish: left === 0 };
    model._propRunData = { ...model._propRunData, [type]: run };
    if (left === 0) return;
    model.usePropByTime?.(type);
    model._useProp = { propType: type, index: ownSeat };
  }

  private syncRage(seat: number, until: number, at: number): void {
    const { model, ownSeat } = this.room;
    const left = Math.max(0, until - at);
    this.rages.set(seat, until);
    this.raging.delete(seat);
    model._useCrazyProp = { index: seat, open: left > 0 };
    model._otherPlayerUseProp = model._otherPlayerUseProp.filter(({ table }) => table !== seat);
    if (left === 0) return;
    this.raging.set(seat, left);
    if (seat === ownSeat) return;
    model.otherUseCrazyPropByTime?.(seat);
    this.setPeerRage(seat, left);
  }

  private setPeerRage(seat: number, leftMs: number): void {
    for (const entry of this.room.model._otherPlayerUseProp) {
      if (entry.table === seat) Object.assign(entry, { time: leftMs / 1000, timeCount: 0 });
    }
  }

  /** Before the game learns of it: its own clock runs as long as the authority's. */
  prepare({ seat, type, cooldownMs }: PropUse): void {
    const run = seat === this.room.ownSeat ? this.room.model._propRunData[type] : undefined;
    if (run) run.time = cooldownMs / 1000;
  }

  /** The game has begun to count, but the use may have been a while ago. */
  used({ seat, type, at, cooldownMs, activeUntil = at + cooldownMs }: PropUse): void {
    const { model, ownSeat, authorityNow } = this.room;
    const passed = Math.max(0, authorityNow - at);
    this.cooldowns.set(`${seat}:${type}`, at + cooldownMs);
    const run = seat === ownSeat ? model._propRunData[type] : undefined;
    if (run) run.timeCount = Math.min(cooldownMs, passed) / 1000;
    if (type !== RAGE) return;
    const left = Math.max(0, activeUntil - at - passed);
    this.rages.set(seat, activeUntil);
    this.raging.set(seat, left);
    this.setPeerRage(seat, left);
  }

  dispose(): void {
    this.restore();
  }
}
