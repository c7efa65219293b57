/*
 * Stages what follows a caught boss. The bonus's number picks the act, the opening sounds and the
 * coins, while its reward and multiple shape the rolling score. The constructor builds the acts
 * and works out `durationMs`; `tick` then drives them all by one time counted from the roll's
 * start. Nothing here ends by itself, so the owner has to watch `durationMs` and call `dispose`.
 */
import { clamped } from '../../../../src/presentation/easing';
import type { PymDragonBonus } from '../../../../src/records/pym';
import { dragonData } from '../../art';
import type { Act, RollStageSet } from './act';
import { abyssSmoke, lightningBalls, SHIP_END_MS, treasureShip } from './boss-acts';
import { coinBurst } from './coin-burst';
import { coinSpray } from './coin-spray';
import { rollEnd, rollStages } from './roll-stages';
import { rollingMedal } from './rolling-medal';

interface Kind {
  readonly coins: { readonly count: number; readonly gatherAt: number; readonly flightMs?: number };
  /** Heard at once. */
  readonly sounds: readonly string[];
  readonly act: (set: RollStageSet) => Act;
}

/** By the bonus's number: the dragon-ball clam, the treasure ship, the beast of the abyss. */
const KINDS: ReadonlyMap<number, Kind> = new Map([
  [1, { coins: { count: 27, gatherAt: 3200, flightMs: 400 }, sounds: [], act: lightningBalls }],
  [2, { coins: { count: 48, gatherAt: SHIP_END_MS }, sounds: ['SymbolDeathS02'], act: treasureShip }],
  [3, { coins: { count: 48, gatherAt: 700 }, sounds: ['SymbolDeathS10', 'AbyssDie'], act: abyssSmoke }],
]);
const AFTERWARDS_MS = 3000;
const FADE_MS = 350;

/** What a caught boss of 7001 has brought: its own scene, coins for the cannon, and the reward rolling up. */
export class BossRoll {
  readonly durationMs: number;
  private readonly acts: Act[] = [];
  /** Paces of the figures that rest while the roll is covered. */
  private readonly resting = new Map<Act, number>();

  constructor(
    private readonly set: RollStageSet,
    bonus: PymDragonBonus,
    key: string,
  ) {
    const { coins, sounds, act } = KINDS.get(bonus.id)!;
    const stages = rollStages(dragonData(), bonus, key);
    // Each act is registered as soon as it is made, so that the catch below can dispose those
    // already built when a later one throws.
    const keep = <Made extends Act>(made: Made): Made => {
      this.acts.push(made);
      return made;
    };
    try {
      const medal = keep(rollingMedal(set, { symbol: 99 + bonus.id, reward: bonus.reward, stages }));
      for (const sound of sounds) set.sounds.play(sound);
      keep(act(set));
      const { endsAt } = keep(coinBurst(set, coins));
      keep(coinSpray(set, endsAt + rollEnd(stages)));
      // The medal is built first but can only be timed here, because its start waits for the
      // longest coin flight.
      medal.showFrom(endsAt);
      // For the clam with three stages: coins are home at 3200 + 400 = 3600, the score runs 11,000
      // more, and 3000 follow, which makes 17,600 ms.
      this.durationMs = endsAt + rollEnd(stages) + AFTERWARDS_MS;
    } catch (error) {
      this.dispose();
      throw error;
    }
  }

  tick(ms: number, now: number): void {
    for (const act of this.acts) act.tick(ms, now);
    // Stays at 1 until the last 350 ms, then falls evenly to 0 at `durationMs`.
    this.set.root.alpha = clamped((this.durationMs - ms) / FADE_MS);
  }

  setPaused(paused: boolean): void {
    this.set.sounds.setPaused(paused);
    for (const act of this.acts) {
      const animation = act.figure?.armature.animation;
      if (!animation) continue;
      if (paused) this.resting.set(act, animation.timeScale);
      animation.timeScale = paused ? 0 : (this.resting.get(act) ?? 1);
    }
  }

  dispose(): void {
    this.set.sounds.stop();
    for (const act of this.acts) act.dispose();
  }
}
