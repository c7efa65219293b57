/*
 * Mounts one scratch card from its art and takes it from the intro through the rubbing to the
 * result. Rubbing off all covers and pressing the button both end in `hooks.done`; the owner
 * answers later with `reveal`, which marks the winning cells and mounts the medal. `tick` poses
 * the card by two clocks, the time since it began and the time since the reveal. Touches count
 * only after the intro and before the reveal.
 */
import { moneyText } from '../../../../src/numeric/money';
import { text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { list } from '../../../../src/packages/model/records';
import { takePresses } from '../../../kit/controls/presses';
import { showOnPicture } from '../../../kit/picture/on-picture';
import {
  boxOf,
  lengthOf,
  mountM7011ScratchMedal,
  mountM7011Ui,
  type M7011Art,
  type M7011ScratchCardArt,
  type M7011ScratchMedalView,
  type M7011UiNode,
  type M7011UiView,
} from '../../art';
import { SCENE } from '../M7011Layers';
import { ScratchCover } from './ScratchCover';

/**
 * Counted from the reveal. `ScratchCards` closes the card at 5000, which leaves the last 1000 ms
 * for the way out.
 */
const OUT_AT = 4000;
const COVER = /(?:^|\/)ScratchCard_(?:area|EX_area02)$/;
const CELL = /^Points_([0-7])$/;
const BUTTON = 'ScratchCard_Button/ScratchCard_Sprite';
/**
 * For a cover that the art gives no values for: a radius of 30, and done at 70 percent.
 */
const BRUSH = { brush: 30, threshold: 70 };

interface ScratchHooks {
  /** The player has rubbed enough, or has pressed the button. */
  done(): void;
  started(): void;
}

/** The player's own scratch card: he rubs it or presses its button, and then it shows what he has won. */
export class ScratchPanel {
  private readonly node: SceneNode;
  private readonly card: M7011ScratchCardArt;
  private readonly view: M7011UiView;
  private readonly covers: ScratchCover[];
  /** What the card is to cover. Its button can be pressed before it has come, so that one keeps its words. */
  private readonly amounts: SceneNode[] = [];
  /**
   * Set once the intro is over, and never taken back.
   */
  private isOpened = false;
  private revealedAt: number | undefined;
  private medal: M7011ScratchMedalView | undefined;

  constructor(
    parent: SceneNode,
    private readonly art: M7011Art,
    private readonly special: Mirror7011Special,
    private readonly begun: number,
    hooks: ScratchHooks,
  ) {
    const cards = art.tableBonus.ownerScratch;
    // A missing or unreadable type becomes NaN, which no map entry should match, so the card falls
    // back to type 1. That type has to be in the art.
    const wanted = Number(special.sourceResult.cardType);
    const type = cards.has(wanted) ? wanted : 1;
    this.card = cards.get(type)!;
    this.node = parent.add(new SceneNode('scratch card')).at(SCENE.width / 2, SCENE.height / 2);
    // `write` can run before `view` is assigned, so it must do without it.
    this.view = mountM7011Ui(this.node, this.card.art, (node, spec) => this.write(node, spec));
    const covers = art.scratch.get(type)?.covers ?? [];
    // The order of the nodes matters: the first area takes the first entry of `covers`, the second
    // area the second.
    const areas = this.card.art.nodes.filter(({ path }) => COVER.test(path));
    this.covers = areas.map((area, i) => {
      const { brush, threshold } = covers[i] ?? BRUSH;
      return new ScratchCover(this.view.node(area.path)!, boxOf(area), brush, threshold, {
        canScratch: () => this.takesTouches,
        started: hooks.started,
        completed: () => {
          // Each cover reports for itself. With two covers, the first one to be finished does
          // nothing yet.
          if (this.covers.every(({ isCompleted }) => isCompleted)) hooks.done();
        },
      });
    });
    const button = this.card.art.nodes.find(({ path }) => path === BUTTON);
    const press = () => {
      if (this.takesTouches) hooks.done();
    };
    const node = button && this.view.node(BUTTON);
    if (node) takePresses(node, boxOf(button), art.scratchButtonText, { click: press });
    // Gives the card its first pose at once, so that it isn't left unposed until the next frame.
    this.tick(begun);
  }

  private get takesTouches(): boolean {
    return this.isOpened && this.revealedAt === undefined;
  }

  private write(node: SceneNode, spec: M7011UiNode): void {
    const name = spec.path.split('/').at(-1)!;
    // `Points_3` gives "3", the index into the awards. Other names give undefined, and of those
    // only the button's label gets words.
    const cell = CELL.exec(name)?.[1];
    if (!spec.labelSize || (cell === undefined && name !== 'ScratchCard_Label')) return;
    const { scratchedAwards } = this.special.sourceResult;
    const units = cell === undefined ? undefined : list(scratchedAwards)[Number(cell)];
    const words = cell === undefined ? this.art.scratchButtonText : typeof units === 'string' ? moneyText(units) : '';
    const { x, y, width, height } = boxOf(spec);
    const label = text(node, words, x, y, spec.labelSize, cell === undefined ? '#ffffff' : '#000000', width);
    label.restyle({ align: 'center', valign: 'middle' }).height = height;
    if (cell !== undefined) this.amounts.push(label);
  }

  reveal(special: Mirror7011Special, now: number): void {
    // A second call would restart the clock and mount another medal over the first.
    if (this.revealedAt !== undefined) return;
    this.revealedAt = now;
    const { mark } = this.art.tableBonus.scratch;
    // Cell 3 gets its mark on `ScratchCard_BG/Points_3`. A cell without such a node is passed
    // over.
    for (const cell of list(special.sourceResult.awardIndex)) {
      const place = this.view.node(`ScratchCard_BG/Points_${String(cell)}`);
      if (place) mountM7011Ui(place, mark);
    }
    this.medal = mountM7011ScratchMedal(this.node, this.art, special, 10_000);
  }

  tick(frame: number): void {
    this.pose(frame);
    // After each pose: the card's own motions may show its covers again.
    for (const cover of this.covers) if (this.revealedAt !== undefined || cover.isCompleted) cover.hide();
    showOnPicture(this.amounts, this.node);
  }

  private pose(frame: number): void {
    const { view, card, revealedAt, medal } = this;
    const age = Math.max(0, frame - this.begun);
    const opening = lengthOf(card.intro);
    // A reveal that comes during the intro waits here: its medal isn't drawn until the intro is
    // over, though its clock already runs.
    if (age < opening) return view.tick(card.intro, age);
    // Frames seldom fall on the very end of the intro. If it lasts 300 and the ages are 290 and
    // 310, this sets the pose of 300 before the idle motion takes over.
    if (!this.isOpened) view.tick(card.intro, opening);
    this.isOpened = true;
    const shownFor = revealedAt === undefined ? 0 : frame - revealedAt;
    // At 4500 after the reveal the out motion stands at 500. Before that the idle motion loops:
    // with an intro of 500 and an idle of 1000, age 2700 gives 200. The lower bound of 1 keeps an
    // idle of no length from giving NaN.
    if (shownFor >= OUT_AT) view.tick(card.out, shownFor - OUT_AT);
    else view.tick(card.idle, (age - opening) % Math.max(1, lengthOf(card.idle)));
    if (!medal) return;
    medal.draw(shownFor);
    const root = view.node('');
    // Hides the board alone. The medal is mounted on the panel's node beside it and goes on.
    if (root && shownFor >= medal.boardOut) root.visible = false;
  }

  dispose(): void {
    for (const cover of this.covers) cover.dispose();
    this.medal?.dispose();
    this.node.destroy();
  }
}
