/*
 * Draws the five envelopes in three layers: backing pictures, movies and amounts. The owner calls
 * lay once, then open for each pick and openOthers at the end, while tick sets the fading and
 * pulsing on each frame. An envelope is known throughout by its index in POINTS, which is also its
 * index in the clips.
 */
import { SceneNode } from '../../../../../engine/index';
import type { ServerMs } from '../../../../src/records/authority';
import { dragonMoney } from '../../art';
import type { Timeline } from '../../staging/Timeline';
import type { Cast, Clip } from '../stage/Cast';
import { centred, picture } from '../stage/pictures';

/** The five envelopes, with the degrees that each is turned by. */
export const POINTS: readonly { readonly x: number; readonly y: number; readonly turn: number }[] = [
  { x: 423, y: 302, turn: -12 },
  { x: 571, y: 303, turn: 18 },
  { x: 346, y: 417, turn: -24 },
  { x: 499, y: 406, turn: 0 },
  { x: 640, y: 419, turn: 29 },
];

const OPENING = 3024;
const OPENING_OF_OTHERS = 3025;
/**
 * The amount waits for the movie: an envelope opened at 2000 shows its amount at 2500.
 */
const AMOUNT_AFTER_MS = 500;

/**
 * A layer that takes no input; the envelope layer between the two is made without this.
 */
const layer = (name: string): SceneNode => Object.assign(new SceneNode(name), { input: 'off' as const });

/** The red envelopes: closed ones that beckon, and opened ones with their amounts. */
export class Envelopes {
  readonly backing = layer('envelope-backing');
  readonly layer = new SceneNode('envelopes');
  readonly scores = layer('scores');
  private readonly opened = new Set<number>();
  private clips: Clip[] = [];
  private beckons = true;

  constructor(
    content: SceneNode,
    private readonly cast: Cast,
    /** Runs on server time itself. */
    private readonly timeline: Timeline,
  ) {
    for (const each of [this.backing, this.layer, this.scores]) content.add(each);
  }

  /**
   * Has to come before open: it sets all the clips anew, frozen, and would lose a movie that is
   * already running.
   */
  lay(now: ServerMs): void {
    this.clips = POINTS.map(({ x, y, turn }, i) => {
      this.backing.add(picture('GP_LD_RedEnvel_png')).at(x, y).rotation = turn;
      return this.movie(i, OPENING, now, true);
    });
  }

  private movie(envelope: number, id: number, since: ServerMs, frozen = false): Clip {
    const { x, y, turn } = POINTS[envelope]!;
    const clip = this.cast.clip(this.layer, id, since, { frozen });
    clip.node.at(x, y).rotation = turn;
    return clip;
  }

  /** False for one that is open already. */
  open(envelope: number, amount: number, since: ServerMs): boolean {
    const place = POINTS[envelope];
    // An index outside the five is refused like a repeated pick, and nothing is drawn for it.
    if (!place || this.opened.has(envelope)) return false;
    this.opened.add(envelope);
    this.replace(envelope, OPENING, since);
    const score = this.scores.add(new SceneNode('score')).at(place.x, place.y + 21);
    score.rotation = place.turn;
    score.visible = false;
    score.add(centred(dragonMoney(amount, 'Bonus_Symbol_103_RedEnvelope_01_FNT'), { widest: 170, above: 25 }));
    this.timeline.at(since + AMOUNT_AFTER_MS, () => {
      score.visible = true;
    });
    return true;
  }

  private replace(envelope: number, id: number, since: ServerMs): void {
    // The old clip is disposed of first, so one envelope never has two movies.
    this.clips[envelope]?.dispose();
    this.clips[envelope] = this.movie(envelope, id, since);
  }

  /** Shows what the others would have been. Answers how many there were. */
  openOthers(since: ServerMs): number {
    // Ends the pulsing of the envelopes that weren't picked. With 0 and 3 open, envelopes 1, 2 and
    // 4 are replaced and the answer is 3.
    this.beckons = false;
    const others = POINTS.map((_, i) => i).filter((i) => !this.opened.has(i));
    for (const other of others) this.replace(other, OPENING_OF_OTHERS, since);
    return others.length;
  }

  /** `wait`: how long they have been out. */
  tick(wait: number): void {
    this.backing.alpha = Math.min(1, wait / 200);
    this.layer.alpha = Math.min(1, wait / 500);
    // Runs from 0 to 2 each second. A closed envelope's alpha is 1 at 0 ms, 0.5 at 500 ms and 1
    // again at 1000 ms.
    const phase = (wait % 1000) / 500;
    this.clips.forEach(({ node }, i) => {
      node.alpha = this.beckons && !this.opened.has(i) ? 0.5 + 0.5 * Math.abs(phase - 1) : 1;
    });
  }
}
