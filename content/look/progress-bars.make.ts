import { bevel, downwards, lighter, darker, picture, roundBox, SKINS, type Output, type Skin } from '../kit';

/** By game, what runs along its bar while a room of the app is entered. */
const GAMES: Readonly<Record<number, Skin>> = { 7001: SKINS.gold, 7003: SKINS.purple, 7004: SKINS.red };

export const jobs = Object.keys(GAMES);

/** The places are known to the client: the empty track, and the fill below it. */
const TRACK = { x: 1, y: 1, w: 618, h: 41 };
const FILL = { x: 1, y: 44, w: 604, h: 27 };

export function make(output: Output, sourceId: string): void {
  const { top, bottom } = GAMES[Number(sourceId)]!;
  const bar = picture(620, 72, (pen) => {
    roundBox(pen, TRACK, TRACK.h / 2);
    pen.fillStyle = downwards(pen, TRACK, ['#03101c', '#0d3350']);
    pen.fill();
    bevel(pen, TRACK, TRACK.h / 2, 5, SKINS.deep.frame);
    roundBox(pen, FILL, FILL.h / 2);
    pen.fillStyle = downwards(pen, FILL, [lighter(top, 0.5), top, bottom, darker(bottom, 0.2)]);
    pen.fill();
  });
  output.image(`loading/${sourceId}/progress.png`, bar);
}
