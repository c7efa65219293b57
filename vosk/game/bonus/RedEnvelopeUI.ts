/*
 * Runs a round of picking envelopes, from showEnvelopeGame to onSeen; build has to come first. The
 * amounts are settled beforehand, so the choice of envelope only decides where the next one
 * appears. Clicks and the timer both end in _onRedEnvelopeClick, which moves openID on. When all
 * amounts are out, the timer stops, the mask blocks the pointer, the remaining envelopes open, and
 * onSeen is called. The panel stays open until close is called.
 */
import { Label, PointerShield, type Node } from '../../../hosted/engine';
import type { RedEnvelopeUI as HostedUI } from '../../../v2/client/vosk-tolmo-adapter/hosted/red-envelope';
import type { Point } from '../../../v2/src/records/geometry';
import { AutoShootManager } from '../hand/AutoShootManager';
import { addNode, addText, nodeNamed, playMotion, setBox } from '../../../hosted/kit/nodes';
import { playEffect } from '../room/AudioController';
import { HEIGHT, Layers, WIDTH } from '../room/Layers';
import { Manager } from '../room/Manager';
import { PlayerInfoUI } from '../seats/PlayerInfoUI';
import { BonusPanel } from './BonusPanel';
import { Envelope } from './Envelope';
import { flyEnvelope } from './envelope-flight';

const CARDS = [0, 1, 2, 3, 4];
const SECONDS_TO_PICK = { byHand: 26, automatically: 11 };
const AFTER_LAST = { othersOpen: 1, ends: 3 };

/** Where an envelope comes from, and who has won it. */
export interface EnvelopeEffect {
  readonly from: Point;
  readonly seat: number;
}

/** The player opens three of five red envelopes. The others show what they would have held. */
export class RedEnvelopeUI extends Manager implements HostedUI {
  redEnvelopeOne: readonly Envelope[] = [];
  scoreArray: readonly number[] = [];
  openID = 0;
  clock!: Node;
  topMask!: Node;
  /** Called when the player has seen everything. */
  onSeen: () => void = () => {};
  private panel!: BonusPanel;
  private others: readonly number[] = [];
  private time!: Label;
  /**
   * Stays empty if the art has no such label; count then leaves out the number of picks left.
   */
  private left: Label | null | undefined;
  private seconds = 0;

  /** Takes the panel as the scene has it. */
  build(art: Node | undefined): void {
    this.panel = new BonusPanel(Layers.getInstance().panels, 'envelopes');
    const { content } = this.panel;
    if (art) {
      content.addChild(art);
      art.setPosition(0, 0);
    }
    const root = (art && nodeNamed(art, 'SelectRedEnvelopeRoot')) ?? content;
    root.active = true;
    // Takes the part from the art if it is there, or else makes an empty node at the given place,
    // so the round also works without art.
    const find = (name: string, x: number, y: number) => nodeNamed(root, name) ?? addNode(root, name, { x, y });
    this.redEnvelopeOne = CARDS.map((card) => {
      // The middle card is number 2, so without art the five stand at -460, -230, 0, 230 and 460.
      const node = find(`RedEnvelope_${card + 1}`, (card - 2) * 230, -60);
      // Pointer clicks are checked here because _onRedEnvelopeClick doesn't check whether an
      // envelope is closed or a pick is left. Anyone else who calls it must see to that.
      return new Envelope(node, () => this.canOpen(node) && this._onRedEnvelopeClick({ target: node }));
    });
    this.clock = find('Clock', 440, 190);
    const time = nodeNamed(this.clock, 'ClockLabel')?.getComponent(Label);
    this.time = time ?? addText(this.clock, 'time', '', undefined, { size: 40, outline: 3 });
    this.left = nodeNamed(root, 'NumLabel')?.getComponent(Label);
    // Added last, so that it lies over the envelopes and can keep the pointer from them.
    this.topMask = addNode(content, 'mask');
    setBox(this.topMask, [WIDTH, HEIGHT]);
    this.topMask.addComponent(PointerShield);
  }

  showEffect({ from, seat }: EnvelopeEffect, done: () => void): void {
    flyEnvelope(from, seat, done);
  }

  /** The amounts in the order of opening, and those that stay closed. */
  showEnvelopeGame(open: readonly number[], unopened: readonly number[]): void {
    // A timer left from an earlier round must not run on into this one.
    this.cancelAutoTimer();
    this.scoreArray = open;
    this.others = unopened;
    this.openID = 0;
    this.topMask.active = false;
    this.clock.active = true;
    for (const envelope of this.redEnvelopeOne) envelope.close();
    this.panel.open();
    playMotion(this.panel.content, 'SelectRedEnvelope_Group_ScaleIn');
    playEffect('secretShow');
    this.seconds = SECONDS_TO_PICK[AutoShootManager.getInstance().isAutoMode ? 'automatically' : 'byHand'];
    this.count();
    this.schedule(this.tick, 1);
  }

  private canOpen(node: Node): boolean {
    const isClosed = this.redEnvelopeOne.some((envelope) => envelope.node === node && !envelope.isOpen);
    return isClosed && this.openID < this.scoreArray.length;
  }

  _onRedEnvelopeClick({ target }: { readonly target: unknown }): void {
    const envelope = this.redEnvelopeOne.find((each) => each.node === target);
    if (!envelope) return;
    playEffect('secretSelect');
    // openID still counts the envelopes opened before this one, so the first shows the amount at
    // 0. It may only go up afterwards.
    envelope.show(this.scoreArray[this.openID]);
    this.openID += 1;
    this.count();
    if (this.openID < this.scoreArray.length) return;
    this.cancelAutoTimer();
    this.clock.active = false;
    PlayerInfoUI.getInstance().showPrize();
    this.topMask.active = true;
    this.scheduleOnce(() => this.showUnOpenRedEnvelope(), AFTER_LAST.othersOpen);
  }

  /** The timer knows it by identity. */
  private readonly tick = (): void => {
    this.seconds -= 1;
    this.count();
    // The timer isn't stopped at zero: it opens one envelope at random and then another each
    // second, until the last pick cancels it. With 26 seconds, three amounts and no clicks they
    // open after 26, 27 and 28 seconds.
    if (this.seconds > 0) return;
    const closed = this.redEnvelopeOne.filter(({ isOpen }) => !isOpen);
    this._onRedEnvelopeClick({ target: closed[Math.floor(Math.random() * closed.length)]?.node });
  };

  private count(): void {
    // While the timer opens envelopes by itself, seconds falls below zero; the clock stays at 0.
    this.time.string = String(Math.max(0, this.seconds));
    const left = this.scoreArray.length - this.openID;
    if (!this.left) return;
    this.left.string = String(left);
    this.left.node.parent!.active = left > 0;
  }

  cancelAutoTimer(): void {
    this.unschedule(this.tick);
  }

  showUnOpenRedEnvelope(): void {
    const closed = this.redEnvelopeOne.filter(({ isOpen }) => !isOpen);
    // Closed envelopes take the other amounts from the first card to the last: if cards 0, 2 and 3
    // were opened, card 1 shows the first and card 4 the second. One without an amount shows 0.
    for (const [index, envelope] of closed.entries()) envelope.showMissed(this.others[index] ?? 0);
    this.scheduleOnce(() => this.onSeen(), AFTER_LAST.ends);
  }

  close(): void {
    // Also drops the opening of the others and the call of onSeen, if they are still waiting.
    this.unscheduleAllCallbacks();
    this.panel.close();
  }
}
