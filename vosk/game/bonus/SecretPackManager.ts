/*
 * Runs a bonus round on a panel of its own: five nodes to touch, each with a score label, over art
 * whose clip opens, rests and ends. startBonus resets the round and sets two timers, one that
 * allows a pick and one that picks for the player. Touch and timer both lead to btnEnd, which
 * closes the choice and schedules the rest of the round up to onSeen. ifClickFlag keeps it to one
 * pick a round. The panel stays open until close is called.
 */
import { Animation, Color, Node, tween, UIOpacity, type Label } from '../../../hosted/engine';
import { coinText } from '../room/amounts';
import { addNode, addText, playMotion, setBox } from '../../../hosted/kit/nodes';
import { showPlain } from '../../../hosted/kit/plain-shape';
import { nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import { PlayerInfoUI } from '../seats/PlayerInfoUI';
import { BonusPanel } from './BonusPanel';
import { TEXTS } from '../texts';

/** From the middle of the screen. */
const PURSES = [
  { x: -311, y: 100 },
  { x: 237, y: 100 },
  { x: -552, y: -290 },
  { x: -10, y: -290 },
  { x: 530, y: -290 },
];
/** The clip opens the pack, rests, and ends it from a later moment on. */
const CLIP = { name: 'SecretPackStart', opened: 4.2, ending: 6 };
/**
 * Counted from startBonus, as CLIP.opened is, so the player has 15 - 4.2 = 10.8 seconds to choose.
 */
const PICKS_ITSELF_AFTER = 15;
/** Where the prize stands on the board that ends the pack, and how much it has grown. */
const PRIZE = { position: { x: 0, y: -183 }, scale: { x: 1.4, y: 1.4 } };
/**
 * Seconds that all count from the pick, not from one another: the score's sound comes 5.4 - 4 =
 * 1.4 seconds after the ending has begun.
 */
const AFTER_PICK = { othersGo: 2, ends: 4, counts: 5.4, closes: 8 };

/** The player picks one of five purses. What is in it has been settled; the others show what they would have held. */
export class SecretPackManager extends Manager {
  crabBtnArr: Node[] = [];
  scoreArr: Label[] = [];
  winScore = 0;
  /** Whether a purse can be picked now. */
  ifClickFlag = false;
  /** Called when the player has seen everything. */
  onSeen: () => void = () => {};
  private panel!: BonusPanel;
  private art: Node | undefined;
  private hint: Node | undefined;
  private scores: readonly number[] = [];

  override onLoad(): void {
    super.onLoad();
    this.panel = new BonusPanel(Layers.getInstance().panels, 'secret');
    const { content } = this.panel;
    this.crabBtnArr = PURSES.map((at, index) => {
      const purse = addNode(content, `purse ${index}`, at);
      setBox(purse, [380, 378]);
      purse.on(Node.EventType.TOUCH_END, () => this.ifClickFlag && this.btnEnd(purse));
      return purse;
    });
    this.scoreArr = this.crabBtnArr.map((purse) => addText(purse, 'score', '', undefined, { size: 96, outline: 5 }));
  }

  startBonus(scores: readonly number[], win: number): void {
    this.scores = scores;
    this.winScore = win;
    this.ifClickFlag = false;
    // Timers left from an earlier round could allow a pick too early, or call onSeen in the middle
    // of this one.
    this.unscheduleAllCallbacks();
    this.panel.open();
    this.art = nodeOf('secretPack');
    if (this.art) {
      // Index 0 puts the art behind the purse nodes, so that the scores are drawn over it.
      this.panel.content.insertChild(this.art, 0);
      this.art.setPosition(0, 0);
      // Its own veil would darken the stage alone: the panel darkens the whole window.
      const veil = this.art.getChildByPath('BG');
      if (veil) veil.active = false;
      playMotion(this.art, CLIP.name);
    }
    // Must come after the art is in place, since the hint hangs on a band inside it.
    this.addHint();
    // Undoes the last round: hide has switched four nodes off, and the picked one was moved and
    // enlarged to PRIZE.
    for (const [index, purse] of this.crabBtnArr.entries()) {
      purse.active = true;
      purse.setPosition(PURSES[index]!);
      purse.setScale(1, 1);
      showPlain(purse, TEXTS.purse, this.artOf(index));
      this.scoreArr[index]!.string = '';
    }
    playEffect('secretStart');
    this.scheduleOnce(() => this.offer(), CLIP.opened);
    this.scheduleOnce(() => this.pickAny(), PICKS_ITSELF_AFTER);
  }

  /** A purse as it is drawn. */
  private artOf(index: number): Node | undefined {
    return this.art?.getChildByPath(`NODE_2/CRAB_GRP_${index}`) ?? undefined;
  }

  private offer(): void {
    this.ifClickFlag = true;
    // The clip rests here until playEnding resumes the same animations.
    for (const animation of this.art?.getComponentsInChildren(Animation) ?? []) animation.pause();
    playEffect('secretShow');
  }

  /** Says what to do, on the band that the clip brings for it. */
  private addHint(): void {
    const [parent, at] = this.band ? [this.band, { x: 0, y: 0 }] : [this.panel.content, { x: 0, y: 400 }];
    this.hint = addText(parent, 'hint', TEXTS.pickPurse, at, { size: 56, color: '#ceffac', outline: 3 }).node;
  }

  private get band(): Node | undefined {
    return this.art?.getChildByPath('NODE_2/INFO_BG') ?? undefined;
  }

  private pickAny(): void {
    if (this.ifClickFlag) this.btnEnd(this.crabBtnArr[Math.floor(Math.random() * this.crabBtnArr.length)]!);
  }

  /** Picks a purse. */
  btnEnd(purse: Node): void {
    const picked = this.crabBtnArr.indexOf(purse);
    if (!this.ifClickFlag || picked < 0) return;
    this.ifClickFlag = false;
    // Drops the timer that would pick by itself. It has to stand before the four calls below, or
    // it would drop those too.
    this.unscheduleAllCallbacks();
    this.hint?.destroy();
    if (this.band) this.band.active = false;
    playEffect('secretSelect');
    this.showScores(picked);
    PlayerInfoUI.getInstance().showPrize();
    const others = this.crabBtnArr.filter((each) => each !== purse);
    this.scheduleOnce(() => others.forEach((each) => this.hide(each)), AFTER_PICK.othersGo);
    this.scheduleOnce(() => {
      this.playEnding();
      tween(purse).to(0.3, PRIZE).start();
    }, AFTER_PICK.ends);
    this.scheduleOnce(() => playEffect('score'), AFTER_PICK.counts);
    this.scheduleOnce(() => this.onSeen(), AFTER_PICK.closes);
  }

  private showScores(picked: number): void {
    // The filter makes a new array, so shift leaves this.scores whole. With scores 5, 10, 20, 50,
    // 100, a win of 20 and purse 1 picked, the purses show 5, 20, 10, 50, 100. A purse for which
    // no score is left shows 0.
    const losing = this.scores.filter((score) => score !== this.winScore);
    for (const [index, label] of this.scoreArr.entries()) {
      const isPicked = index === picked;
      label.string = coinText(isPicked ? this.winScore : (losing.shift() ?? 0));
      label.color = isPicked ? new Color(255, 226, 120) : new Color(150, 150, 150);
    }
    const hover = this.artOf(picked)?.getChildByName('Hover_0');
    if (hover) hover.active = true;
  }

  private hide(purse: Node): void {
    purse.active = false;
    // Switching the node off leaves the purse drawn in the art, which is found by its path and
    // made transparent.
    const group = this.artOf(this.crabBtnArr.indexOf(purse));
    if (group) (group.getComponent(UIOpacity) ?? group.addComponent(UIOpacity)).opacity = 0;
  }

  private playEnding(): void {
    for (const animation of this.art?.getComponentsInChildren(Animation) ?? []) {
      animation.resume();
      // Jumps over the time between the rest at 4.2 and the ending at 6. An animation without a
      // state of this name just resumes.
      animation.getState(CLIP.name)?.setTime(CLIP.ending);
    }
  }

  close(): void {
    // Keeps a round that is closed early from still calling onSeen.
    this.unscheduleAllCallbacks();
    this.ifClickFlag = false;
    this.hint?.destroy();
    this.art?.destroy();
    this.panel.close();
  }
}
