import { FullTable } from './testing/full-table';
import { countPictures, plainSprites, stopDrawing } from '../../../engine/plain-sprites';

const WARM_UP = 900;
/** In so many frames each seat fires twice, and one of the shots catches its fish. */
const CYCLE = 20;
const CYCLES = 300;

/**
 * Processor time of the whole frame at a full 7001 table: battle loop, skeletons, labels and the renderer's own work,
 * against plain PixiJS drawing as many sprites. What the server's packets cost on their arrival isn't part of a frame; the
 * shots, nets and coins that they bring are. `site` holds the sample art and game packages.
 */
export async function measureFrame(site = '/dist/assets/'): Promise<Record<string, { ratio: number; limit: number }>> {
  const table = await FullTable.open({ site, fish: 80, flightMs: 1000, catchEvery: 8 });
  const { stage } = table;
  stopDrawing(stage.canvas.getContext('webgl2')!);
  for (let frame = 0; frame < WARM_UP; frame++) {
    stage.step(table.news());
    if (frame % CYCLE === 0) await pageTurn();
  }
  const pictures = countPictures(stage.root);
  const showSprites = await plainSprites(pictures);

  // The best time of each frame of the cycle: whatever else runs on the machine only ever adds to it.
  const best = { room: unmeasured(), plain: unmeasured() };
  for (let frame = 0; frame < CYCLE * CYCLES; frame++) {
    const now = table.news();
    const at = frame % CYCLE;
    // One after the other: neither finds the processor's caches as it has left them, as in a real page.
    best.room[at] = Math.min(
      best.room[at]!,
      timed(() => stage.step(now)),
    );
    best.plain[at] = Math.min(
      best.plain[at]!,
      timed(() => showSprites(frame)),
    );
    if (at === 0) await pageTurn();
  }
  const room = mean(best.room);
  const plain = mean(best.plain);
  console.info(`${pictures} pictures: ${room.toFixed(3)} ms, ${plain.toFixed(3)} ms plain`);
  return { 'whole frame of 80 fish, 4 seats and all effects': { ratio: room / plain, limit: 1.95 } };
}

/** Sounds load, begin and end meanwhile. */
const pageTurn = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));

const unmeasured = (): number[] => Array.from({ length: CYCLE }, () => Infinity);

const mean = (numbers: readonly number[]): number => numbers.reduce((sum, each) => sum + each, 0) / numbers.length;

function timed(run: () => void): number {
  const start = performance.now();
  run();
  return performance.now() - start;
}
