import type { Mirror7011Point, Mirror7011Special } from '../../../../v2/src/mirror7011/records';
import type { Mirror7011ScoreArea } from '../../../../v2/src/mirror7011/reward-effects';
import { mirror7011Point } from '../../../../v2/src/mirror7011/room';
import { mirror7011JackpotAward } from '../../../../v2/src/mirror7011/specials/jackpot';
import { cc } from '../../page/engine/cc';
import type { Node } from '../../page/engine/members';
import { componentsIn, nodeNamed } from '../../page/engine/tree';
import type { RoomParts } from '../parts';
import { Act } from '../rewards/Act';

/** Where a special is shown that doesn't say where it was won. */
const SOMEWHERE: Mirror7011Point = { x: 480, y: 100, z: -400 };

/** What the view does for the specials that it plays. */
export interface SpecialHost {
  readonly parts: RoomParts;
  stopFire(): void;
  /** Where boards stand over the sea. */
  takenAreas(): readonly Mirror7011ScoreArea[];
  /** Sends the player's choice, if there is one to make. */
  choose(play: SpecialPlay, choice: number): void;
  /** Runs a step; one that fails ends the special. */
  guard(play: SpecialPlay, run: () => void): void;
  report(error: unknown): void;
}

/** One special while it is to be seen. All its times are those of the frames, so that it rests with the game. */
export class SpecialPlay {
  readonly act: Act;
  readonly self: boolean;
  /** Stages that the player has seen already. */
  readonly shown = new Set<number>();
  node: Node | undefined;
  /** The room over the sea that it takes from other boards. */
  area: Mirror7011ScoreArea | undefined;
  loading = true;
  closed = false;
  /** Something has failed: it fades away. */
  failing = false;
  /** Waits until the one before has gone. */
  queued = false;
  busyUntil = 0;
  finishAt = Infinity;

  constructor(
    readonly host: SpecialHost,
    public value: Mirror7011Special,
  ) {
    this.act = new Act(host.parts.presentationNow);
    this.self = value.ownerSeat === host.parts.selfSeat;
  }

  get now(): number {
    return this.act.now();
  }

  get isOpen(): boolean {
    return !this.closed && !this.failing;
  }

  /** Where it was won. */
  get position(): Mirror7011Point {
    const { position } = this.value.sourceResult;
    return mirror7011Point(position) ? position : SOMEWHERE;
  }

  get jackpot() {
    return mirror7011JackpotAward(this.value);
  }

  /** Only the player's own specials are heard. */
  readonly sound = (id: number): void => {
    if (this.self && this.isOpen) this.host.parts.audio.play(id);
  };

  later(ms: number, run: () => void): void {
    this.act.job(ms, run);
  }

  finishIn(ms: number): void {
    this.finishAt = this.now + ms;
  }

  guarded(run: () => void): void {
    this.host.guard(this, run);
  }

  find(name: string): Node | undefined {
    return nodeNamed(this.node, name);
  }
}

export function writeLabels(node: Node | undefined, text: string): void {
  for (const label of componentsIn(node, cc.Label)) label.string = text;
}
