import type { Stage } from '../../../engine/index';
import { countPictures, plainSprites, stopDrawing } from '../../../engine/plain-sprites';

const CYCLE = 30;
const CYCLES = 100;
const WARM_UP = 600;

/** Rooms may be given a clock of their own. */
const steady = performance.now.bind(performance);

/**
 * For benchmarks: the processor time of a room's whole frame, against plain PixiJS drawing as many sprites. `news` lets the
 * time of a frame pass and gives the time that it is then. Each of the `bodies`, which are models, counts as a plain mesh:
 * those can't share a call, as sprites do.
 */
export async function frameCost(stage: Stage, news: () => number, bodies = 0): Promise<number> {
  stopDrawing(stage.canvas.getContext('webgl2')!);
  for (let frame = 0; frame < WARM_UP; frame++) {
    stage.step(news());
    if (frame % CYCLE === 0) await pageTurn();
  }
  const pictures = countPictures(stage.root);
  const showSprites = await plainSprites(pictures, bodies);
  // The best time of each frame of the cycle: whatever else runs on the machine only ever adds to it.
  const room = Array.from({ length: CYCLE }, () => Infinity);
  const plain = [...room];
  for (let frame = 0; frame < CYCLE * CYCLES; frame++) {
    const now = news();
    const at = frame % CYCLE;
    room[at] = Math.min(
      room[at]!,
      timed(() => stage.step(now)),
    );
    plain[at] = Math.min(
      plain[at]!,
      timed(() => showSprites(frame)),
    );
    if (at === 0) await pageTurn();
  }
  console.info(
    `${pictures} pictures and ${bodies} bodies: ${(sum(room) / CYCLE).toFixed(3)} ms, ${(sum(plain) / CYCLE).toFixed(3)} ms plain`,
  );
  return sum(room) / sum(plain);
}

const pageTurn = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));
const sum = (numbers: readonly number[]): number => numbers.reduce((total, each) => total + each, 0);

function timed(run: () => void): number {
  const start = steady();
  run();
  return steady() - start;
}
