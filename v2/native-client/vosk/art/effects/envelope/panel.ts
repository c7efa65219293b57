/*
 * Builds the node tree of the envelope panel once and then poses it from the clock and the
 * player's state on each draw. The cards lie in one layer, which grows with the opening curve;
 * title and clock lie in a header that follows the intro clip and shrinks on closing. Drawing
 * keeps no progress of its own beyond the last countdown text, so a call with any time and state
 * gives the right picture. Clicks reach the caller through the cards.
 */
import { SceneNode } from '../../../../../../engine/index';
import { sampleVoskChannel } from '../../../../../src/packages';
import { drawPictureText } from '../../../../kit/picture/picture-font';
import { clipMs } from '../../../../kit/picture/clip-art';
import { clipSeconds, drawTrack } from '../../../../kit/picture/draw-clip';
import { clamp, STAGE } from '../../stage';
import { effectNode } from '../room-effect';
import { EnvelopeCard } from './EnvelopeCard';
import type { ScaleMotion, VoskWendEnvelopeArt } from './envelope-art';
import { PICKS, type VoskWendEnvelopeState } from './envelope-state';
import { follow } from './follow';

export interface VoskWendEnvelopeView {
  /**
   * Already added to the parent and hidden until the first draw that falls within the panel's
   * time.
   */
  readonly node: SceneNode;
  /** How long the panel takes to go away. */
  readonly closeDuration: number;
  draw(now: number, state: VoskWendEnvelopeState): void;
  dispose(): void;
}

/**
 * A countdown of more seconds than this is not shown: the clock is hidden instead.
 */
const LONGEST_COUNTDOWN = 86_400;

export interface EnvelopeOptions {
  readonly side: 'left' | 'right';
  /** A player clicks an envelope that he may pick. */
  choose(index: number): void;
}

/** The panel on which the player picks. What is in the envelopes is settled elsewhere. */
export function createVoskWendEnvelope(
  parent: SceneNode,
  art: VoskWendEnvelopeArt,
  { side, choose }: EnvelopeOptions,
): VoskWendEnvelopeView {
  // The anchors have y upwards and the scene has y downwards.
  const node = parent.add(new SceneNode('envelopes')).at(art[side].x, STAGE.height - art[side].y);
  node.visible = false;
  // Apart from the header, because the opening curve scales the cards alone while the closing
  // curve scales both.
  const layer = node.add(new SceneNode());
  const header = effectNode(node);
  const fort = effectNode(node);
  // Two nodes for one number: the outer one takes the matrix of the title's pose, the inner one
  // its own scale, so neither overwrites the other.
  const counterPlace = effectNode(header);
  const counter = effectNode(counterPlace);
  // Drawn once, as the number is a constant. Later frames change its scale and place.
  drawPictureText(counter, art.choiceNumber.font, String(PICKS), art.choiceNumber.size);
  const clockPlace = effectNode(header);
  const countdown = effectNode(clockPlace).at(art.clockOffset.x, art.clockOffset.y).scale(art.clockScale);
  const cards = art.places.map((place, index) => new EnvelopeCard(layer, art, place, index, choose));
  const introMs = clipMs(art.intro);
  const closeDuration = clipMs(art.closing.clip);
  const clockMs = clipMs(art.clockIdle);
  // What the countdown node shows now, so that its glyphs are drawn again when the text changes
  // and not on every frame.
  let countdownText = '';

  function drawCountdown(age: number, raw: number, { selected, seconds }: VoskWendEnvelopeState): void {
    // The clock also goes once the last envelope has been picked, even if seconds remain.
    const counts = selected.length < PICKS && seconds <= LONGEST_COUNTDOWN;
    if (!counts) {
      clockPlace.visible = false;
      return;
    }
    // The clock swings once and rests.
    follow(clockPlace, drawTrack(header, art.intro, art.clock, age, false, Math.min(raw, clockMs - 0.01)));
    // Whole seconds, rounded down and never below zero: 2.9 shows 2 and -1 shows 0.
    const text = String(Math.floor(Math.max(0, seconds)));
    if (text === countdownText) return;
    countdownText = text;
    countdown.draw.clear();
    drawPictureText(countdown, art.clockNumber.font, text, art.clockNumber.size);
  }

  return {
    node,
    closeDuration,
    draw(now, state) {
      const { openedAt, closingAt } = state;
      const raw = now - openedAt;
      const isClosing = closingAt !== undefined;
      // Stays 0 while the panel is open, which keeps the test below true for as long as no closing
      // time is set.
      const closeAge = isClosing ? now - closingAt : 0;
      node.visible = raw >= 0 && closeAge < closeDuration;
      if (!node.visible) return;
      // Stops at the end of the intro, so an open panel rests in the last pose of that clip.
      const age = clamp(raw, 0, introMs);
      const shrunk = isClosing ? scaleAt(art.closing, closeAge) : 1;
      // Both curves are multiplied, so a panel that is closed before it has fully opened shrinks
      // from the size it has reached.
      layer.scale(scaleAt(art.opening, age) * shrunk);
      header.scale(shrunk);

      // Must come before the title and the clock are drawn, since both go straight into the
      // header.
      header.draw.clear();
      follow(counterPlace, drawTrack(header, art.intro, art.title, age));
      counter.scale(scaleAt(art.choice, age));
      drawCountdown(age, raw, state);
      fort.draw.clear();
      if (!isClosing && raw < introMs) drawTrack(fort, art.intro, art.fort, age);

      // Nothing can be picked while closing, or while the layer still has no size.
      const canChoose = state.canChoose && !isClosing && layer.scaleX > 0;
      // Numbers the envelopes not picked, from left to right, and gives picked ones -1. With 1 and
      // 3 picked, the five cards get 0, -1, 1, -1, 2.
      let left = 0;
      for (const [index, card] of cards.entries())
        card.draw(now, state, canChoose, state.selected.includes(index) ? -1 : left++);
    },
    dispose: () => node.destroy(),
  };
}

const scaleAt = ({ clip, keys }: ScaleMotion, ageMs: number): number =>
  sampleVoskChannel(keys, clipSeconds(clip, ageMs));
