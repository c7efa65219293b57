/*
 * Decides whether a capture is a critical that can be shown and, if so, starts a CriticalShow for
 * it. play() checks the capture, looks up its art and motion, and hands the show cues that lead
 * back here for sounds, shakes and medals. tick() drives the shows, and those cues fire from
 * within it. Remembered keys make a repeated capture count as shown without starting it again,
 * until clear() forgets them.
 */
import type { SceneNode } from '../../../../../engine/index';
import { isInteger } from '../../../../src/primitives';
import { RecentMap } from '../../../../src/projection/recent';
import { packRow, type PackTables } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { Point } from '../../../../src/records/geometry';
import type { PymLabelRecord } from '../../../../src/records/pym-art';
import type { Award } from '../../../battle-base/award';
import type { BattlePart } from '../../../battle-base/part';
import { dragonData } from '../../art';
import { HeldSounds } from '../../staging/HeldSounds';
import { Shows } from '../../staging/Shows';
import { criticalRank } from '../critical';
import { nextMedalSlot } from '../medals/medal-place';
import { planList } from '../plan-cells';
import { captureRow } from '../rows';
import type { ShakeCue } from '../wins/PymWinEffects';
import { criticalMotion, CriticalShow, type CriticalArt } from './CriticalShow';
import { TIMES_BLAST } from './times-blast';

const MOST = 32;
const REMEMBERED = 1024;
const MOST_SOUNDS = 64;
/** Row of the pack's `Effect` table that shakes the sea. */
const SHAKE_EFFECT = 100;
const COIN_MOVIE = 3032;
const SPRAYS = 'Symbol101CriticalMedalComponent';
const BARE = 'CriticalNoMedalComponent';

const USUAL_FONT: PymLabelRecord = {
  name: 'Bonus_Symbol_103_CreditEnd_FNT',
  width: 220,
  heigh: 70,
  scaleX: 1,
  scaleY: 1,
  letterSpacing: 0,
};

/** The criticals of 7003: their multiple blasts out of the fish and flies into the winner's cannon. */
export class OmbrelCriticalEffects implements BattlePart {
  /**
   * The second callback counts failures; the third holds the player's own shows while something
   * covers the sea, and lets the others run on. Both run later, so counts may be initialised
   * further down.
   */
  private readonly shows = new Shows<CriticalShow>(
    MOST,
    () => void (this.counts.resourceFailures += 1),
    ({ plan }) => plan.award.own && this.covered(),
  );
  private readonly seen = new RecentMap<string, true>(REMEMBERED);
  private readonly sounds = new HeldSounds(MOST_SOUNDS);
  private now = 0;
  private readonly counts = { played: 0, duplicates: 0, unsupported: 0, medals: 0, resourceFailures: 0 };

  constructor(
    /** As the player sees it. */
    private readonly layer: SceneNode,
    private readonly shake: ShakeCue,
    /** Something lies over the sea: the player's own criticals wait. */
    private readonly covered: () => boolean = () => false,
    /** Where the player's pot stands in the layer. */
    private readonly pot: () => Point | undefined = () => undefined,
  ) {}

  /** True when it shows the capture, or has shown it already. */
  play(award: Award): boolean {
    const { capture, awardKey, own } = award;
    const rank = criticalRank(capture);
    if (!rank || !isInteger(capture.reward)) return false;
    // A surviving fish can give another critical under a new award, so the award is part of its
    // key; otherwise the fishId alone is enough.
    const key = capture.survives ? `${awardKey}:${capture.fishId}` : capture.fishId;
    if (this.seen.has(key)) {
      this.counts.duplicates += 1;
      return true;
    }
    const art = criticalArt(dragonData(), speciesSymbol(capture.species));
    const motion = art && criticalMotion(art);
    if (!motion) {
      this.counts.unsupported += 1;
      return false;
    }
    // Set only after art and motion are found, so that an unsupported fish gets false each time
    // instead of passing for a duplicate.
    this.seen.set(key, true);
    this.shows.makeRoom();
    const cues = {
      // Only the player's own criticals are heard; those of others still shake and count medals.
      sound: (id: number) => void (own && this.sounds.play(id)),
      shake: (moment: string, self: boolean) => this.shake(SHAKE_EFFECT, moment, self, this.now),
      medal: () => {
        this.counts.medals += 1;
        // The new medal isn't up yet: only older ones give way.
        for (const show of this.shows) if (show.plan.award.sessionId === award.sessionId) show.giveWay();
      },
    };
    // A show that has left for the cannon no longer holds its slot. With one at rest in slot 0,
    // the next takes slot 1 and rests at y 155.
    const row = nextMedalSlot([...this.shows].filter(({ rests }) => rests).map(({ plan }) => plan.row));
    this.shows.add(new CriticalShow(this.layer, { key, award, rank, art, motion, cues, row, pot: this.pot }));
    this.counts.played += 1;
    return true;
  }

  tick(now: number): void {
    // Stored before the shows run, because their shake cues read it during the tick.
    this.now = now;
    this.shows.tick(now);
  }

  clear(): void {
    this.shows.clear();
    this.sounds.stop();
    this.seen.clear();
  }

  evidence() {
    return { ...this.counts };
  }
}

/** What the pack shows a fish's critical with; nothing where it lacks a part of that. */
function criticalArt(tables: PackTables, symbol: number): CriticalArt | undefined {
  // A missing or unreadable cell gives an empty list, so there is no entry and no medal, and the
  // result is undefined.
  const entry = planList(packRow(tables, 'MedalSet', symbol)?.SF_15).find(({ flag }) => flag === true);
  const medal = captureRow(tables, 'Medal', entry?.id);
  const blast = captureRow(tables, 'DragonBones', TIMES_BLAST);
  const sprays = medal?.componentName === SPRAYS;
  const coin = sprays ? captureRow(tables, 'MovieClipData', COIN_MOVIE) : undefined;
  if (!medal || !blast || (sprays && !coin)) return undefined;
  // Art without a figure is still valid: the show then ends once its multiple has gone, with no
  // medal after it.
  const figure = medal.componentName === BARE ? undefined : captureRow(tables, 'DragonBones', medal.resID);
  const font = captureRow(tables, 'BitmapLabelData', medal.bitmapLabelID) ?? USUAL_FONT;
  return { blast, medal, medalFigure: figure, font, coin };
}
