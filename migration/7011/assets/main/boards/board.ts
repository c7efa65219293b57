/*
 * A prize board plays out what the server has settled before it opens. It is a node with elements, and a list of phases: each
 * tells the elements something, and lasts until one of them signals that it has been shown.
 */
import type { Component, Node } from '../../../../../hosted/engine';
import { FeatureProxy } from '../battle/feature/FeatureProxy';
import { Logger } from '../util/Logger';

/** All that elements can be told. An element does what concerns it, and lets the rest pass. */
export interface Calls<Data> {
  /** A new play begins. Elements read the record and keep it; nobody but the board changes it. */
  reset(data: Data): void;
  in(): void;
  onGameInDone(): void;

  /** The player may choose. */
  readyDraw(): void;
  clickedChange(pocket: number): void;
  onCardClick(pocket: number): void;
  onCardClickDone(): void;
  readyNextClick(): void;
  /** How many pockets the player opens. */
  showRoundCount(count: number): void;
  /** The player may turn the wheel. */
  readySpin(): void;
  spin(): void;
  /** The player is away: what he would do now happens by itself. */
  playAlone(): void;

  readyMultiplierGrowth(): void;
  /** One step of the growth, from 0. */
  playHit(step: number): void;

  /** The win of one award, from 0, goes to the sum. */
  playAccumulateWin(award: number): void;
  /** The game is over; only its sum is still to be seen. */
  out(): void;
  playGrandWin(): void;
  playTotalWin(): void;
  playFinalWin(): void;
  /** The medal. */
  play(): void;
  end(): void;

  /** Stops and hides everything, at the end or in the middle of a play. */
  onComplete(): void;
}

export type Element<Data = never> = Partial<Calls<Data>>;
export type Call = keyof Calls<never>;

/** What elements report. */
export type Signal =
  | 'gameInDone'
  | 'onPocketClickDone'
  | 'onScratchDone'
  | 'spinDone'
  | 'onMultiplierGrowthDone'
  | 'onPlayAccumulateWinDone'
  | 'grandWinEnd'
  | 'totalWinEnd'
  | 'gameEnd'
  | 'blackEnd';

export interface Phase<Data> {
  /** In this order. */
  readonly tell: readonly Call[];
  /** Without one the next phase begins at once. */
  readonly until?: Signal;
  /** The phase is left out where this is false. */
  readonly when?: (data: Data) => boolean;
  /** It is played so many times, and elements are told which time it is, from 0. */
  readonly times?: (data: Data) => number;
  /** The player may take all the time he wants, unless his cannon fires by itself. */
  readonly byHand?: boolean;
}

/** Seconds after which a phase is over, whatever is broken in it: nobody is kept on a board that stands still. */
const LONGEST = 20;
/**
 * Whose cannon fires by itself may be away, and it rests while a board is open: after so many seconds the board plays for him,
 * and then goes on faster.
 */
const [AWAY, ALONE] = [12, 1];

interface Step {
  readonly tell: readonly Call[];
  readonly until?: Signal;
  readonly byHand?: boolean;
  readonly round: number;
}

export class Board<Data> {
  data!: Data;
  private readonly elements: Element<Data>[] = [];
  private steps: Step[] = [];
  private awaited: Signal | undefined;
  private isAlone = false;

  /** Timers rest with the component on whose node the board is. */
  constructor(
    readonly host: Component,
    private readonly phases: readonly Phase<Data>[],
    private readonly done: () => void,
  ) {}

  get root(): Node {
    return this.host.node;
  }

  /** They are told everything in the order in which they were added. */
  add(...elements: readonly Element<Data>[]): void {
    this.elements.push(...elements);
  }

  start(data: Data): void {
    this.data = data;
    this.isAlone = false;
    this.tell('reset', data);
    this.steps = this.phases
      .filter(({ when }) => !when || when(data))
      .flatMap(({ times, ...phase }) =>
        Array.from({ length: times?.(data) ?? 1 }, (_, round) => ({ ...phase, round })),
      );
    this.next();
  }

  /** At any time. */
  stop(): void {
    this.steps = [];
    this.settle();
    this.tell('onComplete');
  }

  tell<Name extends Call>(call: Name, ...values: Parameters<Calls<Data>[Name]>): void {
    for (const element of this.elements)
      try {
        (element[call] as ((...values: unknown[]) => void) | undefined)?.(...values);
      } catch (error) {
        console.error(error);
      }
  }

  /** Signals that no phase waits for tell nothing. The next phase begins when all elements have heard of this one. */
  signal(name: Signal): void {
    if (name !== this.awaited) return;
    this.settle();
    this.host.scheduleOnce(this.next);
  }

  private settle(): void {
    this.awaited = undefined;
    this.host.unschedule(this.next);
    this.host.unschedule(this.giveUp);
    this.host.unschedule(this.playAlone);
  }

  private readonly next = (): void => {
    for (let step = this.steps.shift(); step; step = this.steps.shift()) {
      const { tell, until, byHand, round } = step;
      this.awaited = until;
      if (byHand) this.host.scheduleOnce(this.playAlone, this.isAlone ? ALONE : AWAY);
      else if (until) this.host.scheduleOnce(this.giveUp, LONGEST);
      for (const call of tell) this.tell(call, ...([round] as never));
      if (until) return;
    }
    this.done();
  };

  private readonly playAlone = (): void => {
    if (!FeatureProxy.getInstance().enableAI) return;
    this.isAlone = true;
    this.tell('playAlone');
  };

  private readonly giveUp = (): void => {
    Logger.e(`${this.awaited} has not come`, this.host);
    this.settle();
    this.next();
  };
}
