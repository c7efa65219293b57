/*
 * Queues the bonuses of the player's own awards and shows them one at a time. An entry goes from
 * `pending` to `active`, where tick ages it by the time that passed uncovered, then closes it and
 * starts the next. BossRoll is the usual show; if it throws while starting or ticking, a plain
 * label with the reward takes its place under the same root. Nothing here pays out, so clearing
 * the queue drops pictures, not credits.
 */
import { Label, SceneNode } from '../../../../engine/index';
import { clamped } from '../../../src/presentation/easing';
import type { PymDragonBonus } from '../../../src/records/pym';
import type { Award } from '../../battle-base/award';
import type { BattlePart } from '../../battle-base/part';
import { formatPymCredits } from '../PymCurrency';
import { BossRoll } from './boss-roll/BossRoll';
import { RollSounds } from './boss-roll/RollSounds';

/** Row of the pack's `Effect` table that shakes the sea. */
const SHAKE = 2;
const PLAIN_MS = 1800;

/** Shakes the sea once for each key; a part that may not be there. */
export type ShakeCue = (effect: number, key: string, self: boolean, at: number) => void;

interface Entry {
  readonly bonus: PymDragonBonus;
  readonly award: Award;
  readonly key: string;
}

/**
 * What the rich roll and the bare reward have in common, so tick can exchange one for the other
 * without caring which is running.
 */
interface Show {
  readonly durationMs: number;
  tick(ms: number, now: number): void;
  setPaused(paused: boolean): void;
  dispose(): void;
}

interface Running {
  readonly root: SceneNode;
  readonly reward: number;
  show: Show;
  /**
   * Time of the last tick, moved on even while the roll is covered; `elapsed` grows by uncovered
   * time alone.
   */
  lastAt: number;
  elapsed: number;
  paused: boolean;
}

/** Shows what the player's caught bosses of 7001 have brought, one after the other. All of it is paid already. */
export class Dragon7001Bonus implements BattlePart {
  private shown = 0;
  private degraded = 0;
  private lastPresentationError: string | undefined;
  private pending: Entry[] = [];
  private active: Running | undefined;

  constructor(
    private readonly layer: SceneNode,
    private readonly shake: ShakeCue = () => {},
    /** Something covers the screen: a roll waits for its end. */
    private readonly obscured: () => boolean = () => false,
  ) {}

  play(award: Award): void {
    const { own, impactKey, capture, now } = award;
    if (!own) return;
    for (const bonus of capture.payout.bonus ?? []) {
      // Room impact, fish and bonus id together keep the keys of several bonuses from one capture
      // apart.
      this.pending.push({ bonus, award, key: `${impactKey}:${capture.fishId}:${bonus.id}` });
    }
    this.startNext(now);
  }

  tick(now: number): void {
    this.startNext(now);
    const { active } = this;
    if (!active) return;
    const hidden = this.obscured();
    // A clock that steps back counts as no time passed, so a roll never runs backwards.
    const delta = Math.max(0, now - active.lastAt);
    active.lastAt = now;
    if (hidden !== active.paused) {
      active.show.setPaused(hidden);
      active.paused = hidden;
      active.root.visible = !hidden;
    }
    if (hidden) return;
    active.elapsed += delta;
    try {
      active.show.tick(active.elapsed, now);
    } catch (error) {
      // The broken show is disposed before the label goes up, because `plain` then destroys what
      // is left under the root.
      active.show.dispose();
      active.show = this.plain(active, error);
      // The label gets its full 1800 ms, however far the roll had come when it failed.
      active.elapsed = 0;
    }
    if (active.elapsed < active.show.durationMs) return;
    this.close();
    // The next roll starts in this same tick, so no empty frame lies between two rewards.
    this.startNext(now);
  }

  clear(): void {
    this.close();
    this.pending = [];
  }

  /**
   * The counts and the last error survive `clear`; they cover the life of the object, not of one
   * room.
   */
  evidence() {
    const { shown, degraded, lastPresentationError } = this;
    return { shown, degraded, lastPresentationError };
  }

  private startNext(now: number): void {
    // Called from both play and tick: an award that arrives while another runs, or while the
    // screen is covered, stays queued until a later tick finds the way free.
    if (this.active || this.pending.length === 0 || this.obscured()) return;
    const { bonus, award, key } = this.pending.shift()!;
    this.shown += 1;
    const root = this.layer.add(new SceneNode('boss-roll'));
    root.input = 'off';
    const frame = { root, reward: bonus.reward };
    const set = {
      root,
      from: award.shown,
      cannon: award.shownSeatPoint,
      sounds: new RollSounds(),
      // The key joins the bonus with the name of the shake, so different shakes of one roll count
      // separately.
      shake: (name: string, at: number) => this.shake(SHAKE, `${key}:${name}`, true, at),
    };
    let show: Show;
    try {
      show = new BossRoll(set, bonus, key);
      // The first frame is drawn inside the try as well, so an error there also ends in the bare
      // reward.
      show.tick(0, now);
    } catch (error) {
      show = this.plain(frame, error);
    }
    this.active = { ...frame, show, lastAt: now, elapsed: 0, paused: false };
  }

  /** The bare reward, where the pack lacks something that the roll needs. */
  private plain({ root, reward }: Pick<Running, 'root' | 'reward'>, error: unknown): Show {
    this.degraded += 1;
    this.lastPresentationError = error instanceof Error ? error.message : String(error);
    root.destroyChildren();
    // Invisible until its first tick, which begins the fade.
    root.alpha = 0;
    const label = new Label(formatPymCredits(reward), {
      size: 44,
      bold: true,
      color: '#fff2b2',
      outline: { color: '#49341c', width: 3 },
      align: 'center',
      width: 720,
    });
    label.name = 'Dragon7001CommittedReward';
    root.add(label).at(280, 326);
    return {
      durationMs: PLAIN_MS,
      tick(ms) {
        // Fades in over 180 ms and out over the last 400: alpha is 0.5 at 90 ms, and again at 1600
        // ms, when 200 ms are left.
        root.alpha = Math.min(clamped(ms / 180), clamped((PLAIN_MS - ms) / 400));
      },
      setPaused: () => {},
      dispose: () => {},
    };
  }

  private close(): void {
    this.active?.show.dispose();
    this.active?.root.destroy();
    this.active = undefined;
  }
}
