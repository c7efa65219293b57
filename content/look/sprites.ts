import type { RecoveredSpriteFrame } from '../../client/src/shared/records/sprite';
import { apart, picture, type Box, type Output, type Pen } from '../kit';

/** Draws a picture into its box, whose corner is the origin. */
export type Drawing = (pen: Pen, box: Box) => void;

/** The same for pictures that differ by their records. */
export type Painter = (pen: Pen, box: Box, frame: RecoveredSpriteFrame) => void;

/** Draws every image that the records name, each picture at the place that its record gives. */
export function drawSprites(
  output: Output,
  frames: Iterable<RecoveredSpriteFrame>,
  painterOf: (frame: RecoveredSpriteFrame) => Painter,
): void {
  const images = new Map<string, RecoveredSpriteFrame[]>();
  for (const frame of frames) images.set(frame.url, [...(images.get(frame.url) ?? []), frame]);
  for (const [url, pictures] of images) {
    const width = Math.max(...pictures.map((frame) => Math.max(frame.x + covered(frame).w, frame.rawWidth ?? 0)));
    const height = Math.max(...pictures.map((frame) => Math.max(frame.y + covered(frame).h, frame.rawHeight ?? 0)));
    const image = picture(width, height, (pen) => {
      for (const frame of pictures) drawSprite(pen, frame, painterOf(frame));
    });
    output.image(url as `${string}.webp`, image);
  }
}

/** What a picture takes of its image: a turned one lies on its side. */
const covered = ({ width: w, height: h, rotated }: RecoveredSpriteFrame) => (rotated ? { w: h, h: w } : { w, h });

function drawSprite(pen: Pen, frame: RecoveredSpriteFrame, paint: Painter): void {
  const { x, y, width: w, height: h, rotated } = frame;
  const area = covered(frame);
  apart(pen, () => {
    // Glows and shadows must not reach the neighbours.
    pen.beginPath();
    pen.rect(x, y, area.w, area.h);
    pen.clip();
    pen.translate(rotated ? x + area.w : x, y);
    if (rotated) pen.rotate(Math.PI / 2);
    paint(pen, { x: 0, y: 0, w, h }, frame);
  });
}
