/*
 * Holds medal jobs until they may start, then plays each beside its winner's seat. A job waits for
 * its start time, for a free view if its award asks for that, and for a free place at the seat.
 * The places in use are not stored separately but read from the medals now playing, so a medal
 * that ends frees its place by leaving the list. Where a figure can't be built, the rescue gets
 * the job and its place instead.
 */
import type { SceneNode, SoundChannel } from '../../../../../engine/index';
import type { Point } from '../../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonSlotImage, dragonSound, type PymArmatureActor } from '../../art';
import { pymGame } from '../../games';
import { Shows, type Show } from '../../staging/Shows';
import { showPortrait } from '../amounts';
import { medalFigure } from '../medals/medal-figure';
import { MEDAL_SLOTS, medalPlace, type MedalSlot } from '../medals/medal-place';
import { MedalCourse } from '../medals/MedalCourse';
import type { MedalJob } from './medal-jobs';

const MOST_WAITING = 48;
/** Three for each seat; players may come and go meanwhile. */
const MOST_PLAYING = 48;
const OTHERS_ALPHA = 0.5;
const LANGUAGE = 'cn';

/**
 * What a playing medal must remember: its seat and place for the search of a free one, and its
 * sound for `clear`.
 */
interface Medal extends Show {
  readonly group: string;
  readonly slot: MedalSlot;
  readonly bonus: boolean;
  readonly sound: SoundChannel | undefined;
}

/** Whose medals share their places. */
const groupOf = ({ award: { shownSeatPoint: seat } }: MedalJob): string => `${seat.x}:${seat.y}`;

/** What becomes of a medal that the pack's art fails. */
export interface MedalRescue {
  failed(): void;
  /** Shows the bare amount at the medal's place. */
  showAmount(job: MedalJob, place: Point, now: number): void;
}

/** The medals beside the winners' cannons, at most three for each. Later ones wait for a place. */
export class WinMedals {
  /**
   * In order of arrival. Filtering keeps that order, so the oldest job that may start gets the
   * first free place.
   */
  private waiting: MedalJob[] = [];
  private readonly medals: Shows<Medal>;

  constructor(
    private readonly layer: SceneNode,
    private readonly rewardObscured: () => boolean,
    private readonly rescue: MedalRescue,
  ) {
    this.medals = new Shows(MOST_PLAYING, () => rescue.failed());
  }

  /** False when too many wait already. */
  queue(job: MedalJob): boolean {
    if (this.waiting.length >= MOST_WAITING) return false;
    this.waiting.push(job);
    return true;
  }

  tick(now: number): void {
    // Finished medals must leave before the search below, or their places would stay taken for one
    // more tick.
    this.medals.tick(now);
    if (this.waiting.length === 0) return;
    const covered = this.rewardObscured();
    this.waiting = this.waiting.filter((job) => {
      const slot = now < job.start || (job.award.waitForView && covered) ? undefined : this.freeSlot(job);
      // Starting at once, inside the filter, lets the next job see this place as taken. A job
      // whose art fails is dropped too, as it had a place.
      if (slot !== undefined) this.start(job, slot, now);
      return slot === undefined;
    });
  }

  clear(): void {
    // Sounds have to be stopped before the list is emptied, since disposing of a medal only
    // disposes of its figure.
    for (const { sound } of this.medals) sound?.stop();
    this.medals.clear();
    this.waiting = [];
  }

  private freeSlot(job: MedalJob): MedalSlot | undefined {
    const group = groupOf(job);
    const others = [...this.medals].filter((medal) => medal.group === group);
    // Bonus medals follow one another at a seat even when places are free; other medals may still
    // stand beside them.
    if (job.medal.isBonusMedalByOther && others.some(({ bonus }) => bonus)) return undefined;
    return MEDAL_SLOTS.find((slot) => others.every((medal) => medal.slot !== slot));
  }

  private start(job: MedalJob, slot: MedalSlot, now: number): void {
    const { award, medal } = job;
    const { own, pack, shownSeatPoint } = award;
    const { x, othersSize = 1 } = pymGame(pack).captures.medals;
    // Worked out before the `try`, because the rescue needs the place as well.
    const place = medalPlace(shownSeatPoint, slot, x);
    try {
      const shown = { amount: award.capture.reward, symbol: job.symbol };
      const actor = medalFigure(job, shown, (figure) => showRank(figure, job));
      // A scale of 0 or none counts as 1. Others' medals are further sized by the game's own
      // factor, which is 1 if not given.
      const size = (job.figure.scale || 1) * SOURCE_SCALE * (own ? 1 : othersSize);
      const alpha = !own && medal.isAlphaByOther ? OTHERS_ALPHA : 1;
      this.layer.add(actor.node).at(place.x, place.y).scale(size).input = 'off';
      const bonus = medal.isBonusMedalByOther === true;
      const course = new MedalCourse(actor, { alpha, loops: bonus ? 2 : 1 });
      // This frame's tick of the medals is already over, so the first pose is set here.
      course.tick(0);
      this.medals.add({
        group: groupOf(job),
        slot,
        bonus,
        sound: soundOf(job),
        // The course counts from the medal's actual start, not from the time the job asked for, so
        // a medal that waited still plays in full.
        tick: (at) => course.tick(at - now),
        dispose: () => actor.dispose(),
      });
    } catch {
      this.rescue.failed();
      this.rescue.showAmount(job, place, now);
    }
  }
}

/** Shows a critical's multiple. */
function showRank(actor: PymArmatureActor, { award, medal, figure, rank }: MedalJob): void {
  if (!rank) return;
  const { multiple } = rank;
  if (actor.armature.getSlot('Times')) {
    // A multiple of 5 asks for `Times_05_BK`, one of 12 for `Times_12_BK`.
    showPortrait(actor, figure, 'Times', `Times_${String(multiple).padStart(2, '0')}_BK`);
  }
  const { slot = medal.msgSlotName ?? '', picture } = pymGame(award.pack).captures.medals.ribbon;
  dragonSlotImage(actor.armature, slot, picture.replace('{0}', String(multiple)));
}

function soundOf({ award, medal, rank }: MedalJob): SoundChannel | undefined {
  const { soundID, soundIDArray, isSoundByOther, muteLangs } = medal;
  // A critical's own sound goes first; where its entry is missing or 0, the medal's usual sound is
  // taken.
  const sound = (rank && soundIDArray?.[rank.index]) || soundID;
  // 0 stands for silence. Others hear a medal only if its row says so, and a muted language
  // silences it for the winner too.
  const isHeard = sound !== 0 && (award.own || isSoundByOther) && !muteLangs?.includes(LANGUAGE);
  return isHeard ? dragonSound(sound) : undefined;
}
