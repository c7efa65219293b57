/*
 * Turns a node into an envelope that can be closed, opened with an amount, or opened faintly with
 * an amount that was missed. The state is kept in isOpen, and the node's two pictures follow it.
 * One envelope serves many rounds, as close undoes what show and showMissed did. Clicks are merely
 * passed on: whether one counts is up to the owner.
 */
import { Node, UIOpacity, type Label } from '../../../hosted/engine';
import type { Envelope as HostedEnvelope } from '../../../v2/client/vosk-tolmo-adapter/hosted/red-envelope';
import { addText, playMotion, setBox } from '../../../hosted/kit/nodes';
import { showPlain } from '../../../hosted/kit/plain-shape';
import { TEXTS } from '../texts';

const SIZE = [200, 260] as const;
const SCORE_AT = { x: 0, y: -70 };
const OPACITY = { own: 255, missed: 90 };

/** One of the envelopes that a player picks from. */
export class Envelope implements HostedEnvelope {
  readonly scoreLabel: Label;
  isOpen = false;
  private readonly opacity: UIOpacity;

  constructor(
    readonly node: Node,
    click: () => void,
  ) {
    setBox(node, SIZE);
    this.opacity = node.getComponent(UIOpacity) ?? node.addComponent(UIOpacity);
    node.on(Node.EventType.TOUCH_END, click);
    showPlain(node, TEXTS.envelope);
    this.scoreLabel = addText(node, 'score', '', SCORE_AT, { size: 44, color: '#ffe278', outline: 3, box: [200, 52] });
  }

  /** The page around the game changes this for amounts with decimals. */
  setScore(score: unknown): void {
    this.scoreLabel.string = String(score);
  }

  show(score: unknown): void {
    this.turn(true);
    playMotion(this.node, 'CoinGroup_Debut_noCoin');
    // Goes through setScore and not straight to the label, so that a changed setScore holds for
    // won and missed amounts alike.
    this.setScore(score);
  }

  /** Shows what the player would have won. */
  showMissed(score: unknown): void {
    this.show(score);
    this.opacity.opacity = OPACITY.missed;
  }

  close(): void {
    this.turn(false);
    this.opacity.opacity = OPACITY.own;
    this.scoreLabel.string = '';
  }

  /**
   * Either picture may be absent from the node; isOpen is set regardless, so the owner can rely on
   * it.
   */
  private turn(isOpen: boolean): void {
    this.isOpen = isOpen;
    const { node } = this;
    const [closed, opened] = [node.getChildByName('Background'), node.getChildByName('Checkmark')];
    if (closed) closed.active = !isOpen;
    if (opened) opened.active = isOpen;
  }
}
