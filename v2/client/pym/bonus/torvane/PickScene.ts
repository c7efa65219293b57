/*
 * Builds the place of the picks from a plan and the choices made so far, so that a game joined
 * midway looks as it would after those picks. Background and cloud follow the window's size;
 * dragons, stones and crest exist only when choices are given. Afterwards callers open stones and
 * raise the multiplier, and `tick` must run for the dragons and the crest to return to their idle
 * animations.
 */
import { DESIGN } from '../../../../../client/src/ui/ViewportGeometry';
import { onViewport } from '../../../../../client/src/ui/ViewportLayout';
import type { Rect, SceneNode } from '../../../../../engine/index';
import { fail } from '../../../../src/primitives';
import type { TorvanePlan } from '../../../../src/pym/bonus/torvane';
import type { ServerMs } from '../../../../src/records/authority';
import { SOURCE_SCALE } from '../../../../src/records/source-pack';
import { dragonImage, dragonSlotImage } from '../../art';
import { labelLength } from '../../staging/label-length';
import type { Cast } from '../stage/Cast';
import type { Figure } from '../stage/Figure';
import { picture } from '../stage/pictures';
import { SKELETON } from './credit-board';
import { makeDragons, type Dragon } from './Dragons';
import { torvaneProgress } from './pick-timing';
import { TORVANE_STONES } from './table';
import { wearBall, wearMultiplier } from './variants';

/**
 * Takes the larger ratio, so the picture covers both directions: a window twice as wide as the
 * design but equally high gives 2, and the picture's height reaches over the edges.
 */
const coverScale = ({ width, height }: Rect): number => Math.max(width / DESIGN.width, height / DESIGN.height);

export const BACKGROUND = 'Bonus_Symbol_103_BG_png';
const CLOUD = 'Bonus_Symbol_103_Cloud_png';

function image(name: string, width: number, height: number): SceneNode {
  // `picture` draws nothing for a missing image, so the name is checked first to make that an
  // error.
  if (!dragonImage(name)) fail(`TORVANE_IMAGE_MISSING ${name}`);
  return picture(name, { width, height });
}

/** Ten stones over five dragons, as they stand after a number of picks. */
export class PickScene {
  readonly background: SceneNode;
  readonly cloud: SceneNode;
  readonly dragons: readonly Dragon[] = [];
  readonly stones: readonly Figure[] = [];
  readonly crest: Figure | undefined;
  /** How the code's stones are called in the art. */
  readonly stone: string;
  /**
   * When the crest's `Add_Xer` ends; undefined while no return to idle is due.
   */
  private crestRestsAt: ServerMs | undefined;

  /** Without `choices` only the place is drawn. */
  constructor(
    art: SceneNode,
    cast: Cast,
    private readonly plan: TorvanePlan,
    choices: readonly number[] | undefined,
    since: ServerMs,
  ) {
    this.stone = plan.code === 'SF_18' ? 'Stone_XerUP' : 'Stone';
    this.background = art.add(image(BACKGROUND, 960, 540)).at(480, 270);
    // Windows reach beyond the stage.
    onViewport(this.background, ({ full }) => this.background.scale(coverScale(full)));
    if (choices) {
      // The number of choices decides how many picks of `awardOrder` count towards the balls and
      // the multiplier.
      const { counts, multiplier } = torvaneProgress(plan.awardOrder, choices.length);
      this.dragons = makeDragons(art, cast, counts, plan.dragonWins, since);
      this.stones = TORVANE_STONES.map(({ x, y }) => {
        const stone = cast.figure(art, SKELETON, this.stone).play('Idle', 0, since);
        stone.node.at(x, y);
        return stone;
      });
      // The position in `choices` is the pick's number: [4, 7] opens stone 4 with the first ball
      // of `awardOrder` and stone 7 with the second.
      choices.forEach((stone, pick) => this.openStone(stone, pick, since));
      this.crest = cast.figure(art, SKELETON, 'CreditWin').play('Idle', 0, since);
      this.crest.node.at(480, 270);
      dragonSlotImage(this.crest.armature, 'MSG_Top', 'Bonus_Symbol_103_Logo_cn');
      this.showMultiplier(multiplier);
    }
    this.cloud = art.add(image(CLOUD, 1152, 320));
    // Its lower edge lies on the window's.
    const high = Math.min(320, this.cloud.drawingBounds().height);
    onViewport(this.cloud, ({ full }) => {
      const scale = coverScale(full);
      // The window's lower edge is brought into the art's units, and half the scaled height is
      // taken off because the image is centred on its node.
      this.cloud.scale(scale).at(480, (full.y + full.height) / SOURCE_SCALE - (high * scale) / 2);
    });
  }

  /** The stone of an earlier pick lies open, with its ball. */
  openStone(choice: number, pick: number, since: ServerMs): void {
    // Without `awardOrderBegin` both orders are the same and no ball is golden. With it, a pick
    // whose ball differs between the two is.
    const { awardOrder, awardOrderBegin = awardOrder } = this.plan;
    const stone = this.stones[choice];
    if (!stone) return;
    wearBall(stone.armature, awardOrder[pick]!, awardOrderBegin[pick] !== awardOrder[pick]);
    stone.play('ShineBall', 0, since).node.visible = true;
  }

  /**
   * Needs the crest: the constructor makes it before calling this, and `raiseMultiplier` returns
   * early without one.
   */
  private showMultiplier(multiplier: number): void {
    const crest = this.crest!.armature;
    wearMultiplier(crest, multiplier);
    const logo = crest.getSlot('MSG_Top');
    // The logo shows only at multiplier 1.
    if (logo) logo.visible = multiplier === 1;
  }

  raiseMultiplier(multiplier: number, at: ServerMs): void {
    const { crest } = this;
    if (!crest) return;
    this.showMultiplier(multiplier);
    crest.play('Add_Xer', 1, at);
    // Another raise before this moment replaces it, so the crest rests only after the last one.
    this.crestRestsAt = at + labelLength(crest.armature, 'Add_Xer');
  }

  tick(now: ServerMs): void {
    for (const dragon of this.dragons) dragon.tick(now);
    // Dragons have been ticked by now, so leaving here holds back only the crest.
    if (this.crestRestsAt === undefined || now < this.crestRestsAt) return;
    this.crest?.play('Idle', 0, this.crestRestsAt);
    this.crestRestsAt = undefined;
  }
}
