/*
 * Plays out a prize that is already settled on two turning rings. show builds a new wheel and
 * waits for a touch, or rolls by itself after a few seconds. rollRoulete then sets all later steps
 * on timers that count from its start, up to onSeen. The plan is kept only until the roll, so its
 * presence also tells that the wheel hasn't turned yet.
 */
import { Node, tween, type Label } from '../../../hosted/engine';
import type { VoskRevealRing } from '../../../v2/src/vosk/records';
import { coinText, shortText } from '../room/amounts';
import { addNode, addText, nodeNamed, playMotion, setBox } from '../../../hosted/kit/nodes';
import { showPlain } from '../../../hosted/kit/plain-shape';
import { nodeOf } from '../room/art-store';
import { playEffect } from '../room/AudioController';
import { Layers } from '../room/Layers';
import { Manager } from '../room/Manager';
import { PlayerInfoUI } from '../seats/PlayerInfoUI';
import { BonusPanel } from './BonusPanel';

const PLACE_DEGREES = 45;
const OUTER = { name: 'BigCircle', radius: 286, size: 56, turns: 4 };
const INNER = { name: 'SmallCircle', radius: 152, size: 46, turns: -5 };
const ROLLS_ITSELF_AFTER = 5;
/**
 * In seconds from the start of the roll, except turns, which is how long the rings move. They rest
 * at 4.3, before the score at 5.
 */
const ROLL = { starts: 0.3, turns: 4, scores: 5, ends: 8 };

export interface Wheel {
  readonly in: VoskRevealRing;
  readonly out: VoskRevealRing;
  /** What the shot cost: the outer ring shows amounts. */
  readonly cost: number;
  readonly total: number;
}

/** Two rings that turn, and stop where it has been settled. Their numbers multiply to the prize. */
export class RouletteManager extends Manager {
  /** Called when the player has seen everything. */
  onSeen: () => void = () => {};
  private panel!: BonusPanel;
  private wheel: Node | undefined;
  private rings: readonly Node[] = [];
  private plan: Wheel | undefined;
  private score!: Label;

  override onLoad(): void {
    super.onLoad();
    this.panel = new BonusPanel(Layers.getInstance().panels, 'roulette');
  }

  show(plan: Wheel): void {
    // Clears away the wheel and timers of an earlier show, so that two wheels never share the
    // panel.
    this.close();
    this.plan = plan;
    this.panel.open();
    const wheel = addNode(this.panel.content, 'wheel');
    this.wheel = wheel;
    setBox(wheel, [760, 760]);
    wheel.on(Node.EventType.TOUCH_END, () => this.plan && this.rollRoulete());
    const art = nodeOf('roulette');
    if (art) {
      wheel.addChild(art);
      art.setPosition(0, 0);
      playMotion(art, 'rouleteBonus');
    }
    // With a cost of 2, an outer 10 and an inner 3, the rings read 20 and x3, which multiply to
    // 60. The score shown later is the plan's total and isn't worked out from these.
    this.rings = [
      ringOf(wheel, art, OUTER, (place) => shortText(plan.out.m[place]! * plan.cost)),
      ringOf(wheel, art, INNER, (place) => `x${coinText(plan.in.m[place]!)}`),
    ];
    showPlain(wheel);
    this.score = addText(wheel, 'score', '', undefined, { size: 110, color: '#ffe278', outline: 6 });
    this.scheduleOnce(() => this.plan && this.rollRoulete(), ROLLS_ITSELF_AFTER);
  }

  /** Lets the wheel turn. */
  rollRoulete(): void {
    const { plan, rings } = this;
    if (!plan) return;
    // Given up at once, so that another touch during the roll does nothing.
    this.plan = undefined;
    // Drops the roll that was waiting to start by itself. This has to come before the timers below
    // are set, or they would be dropped too.
    this.unscheduleAllCallbacks();
    playEffect('wheelBig');
    // Outer before inner, the same order as in rings and in the pair of turns below; the index
    // links all three.
    for (const [index, { i }] of [plan.out, plan.in].entries()) {
      const { turns } = [OUTER, INNER][index]!;
      // The place comes to stand at the top.
      const angle = turns * 360 + i * PLACE_DEGREES;
      // For place 3 the outer ring goes to 1440 + 135 = 1575 degrees and the inner to -1800 + 135
      // = -1665. Whole turns don't matter to where a ring stops, so both bring place 3 to the top.
      tween(rings[index]!).delay(ROLL.starts).to(ROLL.turns, { angle }, { easing: 'cubicInOut' }).start();
    }
    this.scheduleOnce(() => playEffect('wheelTurn'), ROLL.starts);
    this.scheduleOnce(() => playEffect('wheelSmall'), ROLL.starts + ROLL.turns);
    this.scheduleOnce(() => this.showScore(plan.total), ROLL.scores);
    this.scheduleOnce(() => this.onSeen(), ROLL.ends);
  }

  private showScore(total: number): void {
    playEffect('score');
    PlayerInfoUI.getInstance().showPrize();
    this.score.string = coinText(total);
    this.score.node.setScale(0.3, 0.3);
    tween(this.score.node)
      .to(0.4, { scale: { x: 1, y: 1 } }, { easing: 'backOut' })
      .start();
  }

  close(): void {
    this.unscheduleAllCallbacks();
    // A touch or timer that still arrives finds no plan and does nothing.
    this.plan = undefined;
    this.wheel?.destroy();
    this.wheel = undefined;
    this.panel.close();
  }
}

/** A drawn ring with the numbers on it. */
function ringOf(
  wheel: Node,
  art: Node | undefined,
  { name, radius, size }: typeof OUTER,
  textOf: (place: number) => string,
): Node {
  // The numbers hang in the ring itself, whether from the art or new, so they turn along with it.
  const ring = (art && nodeNamed(art, name)) ?? addNode(wheel, name);
  for (let place = 0; place < 8; place++) {
    const turn = (place * PLACE_DEGREES * Math.PI) / 180;
    // Sine for x and cosine for y put place 0 at the top and count clockwise: place 2 is on the
    // right, place 4 at the bottom.
    const at = { x: Math.sin(turn) * radius, y: Math.cos(turn) * radius };
    const box = [radius * 0.68, size * 1.2] as const;
    const { node } = addText(ring, String(place), textOf(place), at, { size, color: '#fff1be', outline: 4, box });
    // Turned as far as its place, so that each number stands upright once its place is at the top.
    node.angle = -place * PLACE_DEGREES;
  }
  return ring;
}
