/*
 * Writes a puffer's new worth above it and lets the number climb to it. The text follows from the
 * time since the change alone, so a skipped frame does no harm. The label is made at the first
 * showing, then moved along with the fish and redrawn only when its text differs.
 */
import type { SceneNode } from '../../../../../engine/index';
import { drawVoskBitmap, groupVoskAmount, type VoskBitmapFont } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import type { Puffer } from './brann-fish';

const SHOWN_MS = 1150;
const STEPS = 35;
const STEP_MS = 10;
const SIZE = 40;

/** What is written so many ms after a puffer's worth has changed. */
export function pufferRateText({ from, to }: { from: number; to: number }, ms: number): string {
  // From 10 to 80, 175 ms give step 17 and 10 + floor(17 * 70 / 35) = X44; from 350 ms on it stays
  // at X80.
  const step = Math.min(STEPS, Math.floor(ms / STEP_MS));
  if (step === 0) return `X${groupVoskAmount(String(from))}`;
  return `X${step === STEPS ? to : from + Math.floor((step * (to - from)) / STEPS)}`;
}

/** Counts a puffer's worth up above it, for a moment. */
export function showPufferRate(puffer: Puffer, font: VoskBitmapFont | undefined, fish: SceneNode, now: number): void {
  const { rate } = puffer;
  const isShown = rate !== undefined && font !== undefined && now - rate.at < SHOWN_MS;
  if (puffer.rateLabel) puffer.rateLabel.visible = isShown;
  if (!isShown) return;
  const label = (puffer.rateLabel ??= effectNode(fish.parent!, 'rate'));
  label.z = fish.z;
  label.visible = true;
  label.at(fish.x, fish.y);
  const text = pufferRateText(rate, now - rate.at);
  if (text === puffer.shownRate) return;
  puffer.shownRate = text;
  label.draw.clear();
  drawVoskBitmap(label, font, text, SIZE);
}
