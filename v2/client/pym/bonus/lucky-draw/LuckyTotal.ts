/*
 * Animates the total on its way into the multiplier sign. The constructor puts the one-off events
 * on the shared timeline, counted from the moment the sign turns, and tick computes the total's
 * place and size from the time alone. At the end everything is hidden and the owner's callback
 * runs.
 */
import { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import { dragonMoney } from '../../art';
import type { Timeline } from '../../staging/Timeline';
import type { Cast } from '../stage/Cast';
import type { Figure } from '../stage/Figure';
import { centred } from '../stage/pictures';
import type { StageSounds } from '../stage/StageSounds';
import { TimesBlast } from '../stage/times-blast';

interface Scene {
  readonly content: SceneNode;
  readonly cast: Cast;
  readonly sounds: StageSounds;
  /** Runs on server time itself. */
  readonly timeline: Timeline;
}

const GOAL: Point = { x: 480, y: 420 };
const GATHER_MS = 300;
const BLAST_MS = 1700;
/** After the sign's turn: the hit, and the total's flight into it. */
const HIT_MS = 1000;
/**
 * Counted from the sign's turn. If it turns at 10000, the hit comes at 11000, the flight starts at
 * 12500, and ended is called at 13000.
 */
const FLIGHT_MS = 2500;
const FLIGHT_TIME = 500;

/** The total of the envelopes meets its multiplier. */
export class LuckyTotal {
  private readonly score = new SceneNode('base-score');
  private readonly blast: TimesBlast;
  private readonly flight: ServerMs;
  private hit: Figure | undefined;

  constructor(
    { content, cast, sounds, timeline }: Scene,
    { total, multiplier }: { total: number; multiplier: number },
    private readonly from: Point,
    private readonly at: ServerMs,
    ended: () => void,
  ) {
    content.add(this.score).input = 'off';
    const amount = dragonMoney(total, 'Bonus_Symbol_103_RedEnvelope_01_FNT');
    this.score.add(centred(amount, { widest: 400, above: 25 }));
    const blast = new TimesBlast(
      { content, cast, sounds, timeline, at: 0 },
      multiplier,
      { x: 480, y: 270 },
      at + BLAST_MS,
    );
    this.blast = blast;
    this.flight = blast.turnsAt + FLIGHT_MS;
    timeline
      .at(blast.turnsAt + HIT_MS, () => {
        this.hit = cast.figure(content, 'Times_Blast', 'FX_Hit').play('newAnimation', 1, blast.turnsAt + HIT_MS);
      })
      .at(blast.restsAt, () => blast.hideHalo())
      .at(this.flight + FLIGHT_TIME, () => {
        // Hidden before the callback, so that what the owner shows next doesn't stand over the
        // total.
        this.hide();
        ended();
      });
  }

  tick(now: ServerMs): void {
    // Both values are shares of a movement: gathered takes the first 300 ms from at, while flown
    // stays 0 until the flight and reaches 1 after 500 ms.
    const gathered = Math.min(1, (now - this.at) / GATHER_MS);
    const flown = Math.min(1, Math.max(0, (now - this.flight) / FLIGHT_TIME));
    const { x, y } = this.from;
    // The flight lifts the total by 150, from y 420 to 270, which is the height of the sign.
    const place = { x: x + (GOAL.x - x) * gathered, y: y + (GOAL.y - y) * gathered - 150 * flown };
    const swelling = 1 + 0.5 * gathered + flown / 0.6;
    // The size grows from 1 to 1.5 while gathering and to 2.5 at 0.6 of the flight, then shrinks
    // to 0.5. Both formulas give 2.5 at 0.6, so there is no jump.
    this.score.at(place.x, place.y).scale(flown < 0.6 ? swelling : 2.5 - (2 * (flown - 0.6)) / 0.4);
    this.hit?.node.at(GOAL.x, place.y);
  }

  private hide(): void {
    this.blast.hide();
    this.score.visible = false;
    if (this.hit) this.hit.node.visible = false;
  }
}
