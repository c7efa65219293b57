/*
 * Shows a dragon's whole win as one medal at the cannon, in two ways. One runs on a fixed clock
 * from the capture; the other first has to get past `begin`, which holds it back while amounts are
 * covered and then picks its place. Both take the medal from the `CinematicStage`, which sounds it
 * once its time reaches 0, and both leave the clearing up to that stage.
 */
import type { Show } from '../../staging/Shows';
import { medalPlace, type MedalSlot } from '../medals/medal-place';
import { FIRST_DELAY } from './Cinematic';
import type { DragonMedal, DragonMedalPlan } from './cinematic-plans';
import type { CinematicStage, HeardMedal } from './CinematicStage';

/** The whole win of a critical dragon at its cannon, while another presentation has the stage. */
export class PassMedal implements Show {
  readonly kind = 'pass';
  private readonly medal: HeardMedal;

  constructor(
    readonly stage: CinematicStage,
    look: DragonMedal,
  ) {
    this.medal = stage.medal(look, stage.award.capture.reward);
    this.medal.course.actor.node.at(stage.post.x, stage.post.y);
  }

  tick(now: number): boolean {
    // The time is negative for the first 2500 ms, and the stage keeps the medal silent that long.
    return this.medal.tick(now - this.stage.award.now - FIRST_DELAY);
  }

  dispose(): void {
    this.stage.dispose();
  }
}

/** The medal of a dragon that was caught without a critical. It waits while something covers the won amounts. */
export class DragonMedalShow implements Show {
  readonly kind = 'normal';
  slot: MedalSlot | undefined;
  private readonly medal: HeardMedal;
  private readonly voiceAt: number;
  /**
   * The capture's time at first; `begin` moves it on if the medal had to wait.
   */
  private start: number;
  private state: 'due' | 'waiting' | 'playing' = 'due';
  private spoken = false;

  constructor(
    readonly stage: CinematicStage,
    private readonly plan: DragonMedalPlan,
    private readonly room: { rewardObscured(): boolean; freeSlot(of: DragonMedalShow): MedalSlot },
  ) {
    this.start = stage.award.now;
    this.medal = stage.medal(plan.look, stage.award.capture.reward, 'firstMedals');
    const { medal } = plan.look;
    // Infinity means no voice: it then never comes due and doesn't affect `due` in `begin`.
    this.voiceAt = medal.speakSoundGroupID && stage.hears(medal) ? (medal.speakSoundElapsedTime ?? 0) : Infinity;
  }

  tick(now: number): boolean {
    if (this.state !== 'playing' && !this.begin(now)) return true;
    const age = now - this.start;
    if (!this.spoken && age >= this.voiceAt) {
      this.spoken = true;
      this.stage.speak(this.plan.look.medal);
    }
    return this.medal.tick(age - this.plan.delay);
  }

  dispose(): void {
    this.stage.dispose();
  }

  /** True when nothing holds it back any more. */
  private begin(now: number): boolean {
    // Whichever comes first opens the show. With a delay of 1000 and a voice at 400 this is 400,
    // and the medal follows at 1000.
    const due = Math.min(this.plan.delay, this.voiceAt);
    if (now < this.start + due) return false;
    // Asked only until the show plays; amounts that are covered later don't stop it.
    if (this.room.rewardObscured()) {
      this.state = 'waiting';
      return false;
    }
    // Sets the clock as if the show had just come due. Let go at 9000 with a due time of 400, it
    // starts at 8600, so the voice comes at once and the medal keeps its distance of 600 ms.
    if (this.state === 'waiting') this.start = now - due;
    this.state = 'playing';
    this.slot = this.room.freeSlot(this);
    const { x, y } = medalPlace(this.stage.award.shownSeatPoint, this.slot);
    this.medal.course.actor.node.at(x, y);
    return true;
  }
}
