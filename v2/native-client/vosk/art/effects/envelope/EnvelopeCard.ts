/*
 * Shows one envelope of a choice and takes the click on it. The state belongs to the caller: each
 * draw reads from it whether the card is closed, picked or left over, and decides whether the card
 * can be clicked until the next draw. A click only reports the index through choose, and the card
 * changes when a later draw sees the new state.
 */
import { attachAccessibleButton } from '../../../../../../client/src/ui/AccessibleButton';
import { SceneNode } from '../../../../../../engine/index';
import { drawPictureText } from '../../../../kit/picture/picture-font';
import { withPose } from '../../../../kit/picture/changed-pose';
import { clipMs, type ClipTrack } from '../../../../kit/picture/clip-art';
import { drawTrack } from '../../../../kit/picture/draw-clip';
import { effectNode } from '../room-effect';
import { AMOUNT, type EnvelopePlace, type VoskWendEnvelopeArt } from './envelope-art';
import { PICKS, type VoskWendEnvelopeState } from './envelope-state';
import { follow } from './follow';

const GREY = '#808080';
const SHINE = /\/OpenShine_Effect$/;

/** One of the envelopes: closed, picked and open, or left over and open in grey. */
export class EnvelopeCard {
  private readonly node: SceneNode;
  private readonly touch: SceneNode;
  private readonly amountPlace: SceneNode;
  private readonly amount: SceneNode;
  /** The open envelope as it looks when it wasn't picked. */
  private readonly leftOver: readonly ClipTrack[];
  private written = '';

  constructor(
    parent: SceneNode,
    private readonly art: VoskWendEnvelopeArt,
    { x, y, area }: EnvelopePlace,
    private readonly index: number,
    choose: (index: number) => void,
  ) {
    this.node = parent.add(new SceneNode()).at(x, y);
    // The outer node follows the clip while the inner one keeps a fixed offset, so the motion
    // can't overwrite the offset.
    this.amountPlace = effectNode(this.node);
    this.amount = effectNode(this.amountPlace).at(art.amountOffset.x, art.amountOffset.y);
    this.touch = this.node.add(new SceneNode()).at(area.x, area.y).size(area.width, area.height);
    this.touch.input = 'off';
    this.touch.on('down', (event) => event.stop());
    this.touch.on('click', (event) => {
      event.stop();
      // Input still holds what the last draw decided, so a click counts only if the card could be
      // chosen then.
      if (this.touch.input === 'box') choose(index);
    });
    attachAccessibleButton(this.touch, `红包 ${index + 1}`);
    const grey = (track: ClipTrack) => withPose(track, (pose) => void (pose.tint = GREY));
    // The shine is left out and the rest tinted once here, so that draw only has to choose between
    // two lists of tracks.
    this.leftOver = art.opened.filter(({ layer }) => !SHINE.test(layer)).map(grey);
  }

  /** `leftNumber` counts the envelopes that aren't picked. */
  draw(now: number, state: VoskWendEnvelopeState, canChoose: boolean, leftNumber: number): void {
    const { art, node, index, amountPlace } = this;
    const { selected, scores, unopened, revealAt, opened } = state;
    const pick = selected.indexOf(index);
    const isPicked = pick >= 0;
    this.touch.input = canChoose && !isPicked && selected.length < PICKS ? 'box' : 'off';
    node.draw.clear();
    drawTrack(node, art.card, art.closed, 0);

    const isRevealed = revealAt !== undefined && now >= revealAt;
    // Scores stand in the order of the picks, not of the cards: with cards 4 and 1 picked, card 1
    // shows the second score. A picked card whose score hasn't come yet stays closed.
    const text = isPicked ? scores[pick] : isRevealed ? unopened[leftNumber] : undefined;
    if (text === undefined) {
      amountPlace.visible = false;
      return;
    }
    // A picked card opens from its own opening time, or stands at the start if none is known. A
    // left-over card is shown at the end of the clip at once, without the motion.
    const age = isPicked ? Math.max(0, now - (opened.get(index) ?? now)) : clipMs(art.card);
    const layers = isPicked ? art.opened : this.leftOver;
    for (const track of layers) {
      const pose = drawTrack(node, art.card, track, age);
      if (track.layer === AMOUNT) follow(amountPlace, pose);
    }
    this.write(text, isPicked);
  }

  private write(text: string, isPicked: boolean): void {
    // Draw comes here each frame, so the text is redrawn only when it or its colour changes.
    const key = `${text} ${isPicked}`;
    if (key === this.written) return;
    this.written = key;
    const { font, size } = this.art.winNumber;
    // The whole text changes font, not just the point: 12.5 uses the decimal font if the usual one
    // has no point, while 12 keeps the usual one.
    const lacksPoint = text.includes('.') && !('.'.charCodeAt(0) in font.glyphs);
    this.amount.draw.clear();
    drawPictureText(this.amount, lacksPoint ? this.art.decimalFont : font, text, size, isPicked ? '#ffffff' : GREY);
  }
}
