import { FullTable } from './testing/full-table';
import { countPictures, plainSprites, stopDrawing } from './testing/plain-sprites';

const WARM_UP = 900;
/** In so many frames each seat fires twice, and one of the shots catches its fish. */
const FRAMES = 20;
const ROUNDS = 400;

/**
 * Processor time of the whole frame at a full 7001 table: battle loop, skeletons, labels and the renderer's own work,
 * against plain PixiJS drawing as many sprites. What the server's packets cost on their arrival isn't part of a frame; the
 * shots, nets and coins that they bring are. `site` holds the sample art and game packages.
 */
export async function measureFrame(site = '/dist/assets/'): Promise<Record<string, { ratio: number; limit: number }>> {
  const table = await FullTable.open({ site, fish: 80, flightMs: 1000, catchEvery: 8 });
  const { stage } = table;
  stopDrawing(stage.canvas.getContext('webgl2')!);
  for (let frame = 0; frame < WARM_UP; frame++) stage.step(table.news());
  const pictures = countPictures(stage.root);
  const showSprites = await plainSprites(pictures);

  const best = { room: Infinity, plain: Infinity };
  for (let round = 0; round < ROUNDS; round++) {
    const spent = { room: 0, plain: 0 };
    // One frame after the other: neither finds the processor's caches as it has left them, as in a real page.
    for (let frame = 0; frame < FRAMES; frame++) {
      const now = table.news();
      spent.room += timed(() => stage.step(now));
      spent.plain += timed(() => showSprites(frame));
    }
    best.room = Math.min(best.room, spent.room / FRAMES);
    best.plain = Math.min(best.plain, spent.plain / FRAMES);
  }
  console.info(`${pictures} pictures: ${best.room.toFixed(3)} ms, ${best.plain.toFixed(3)} ms plain`);
  return { 'whole frame of 80 fish, 4 seats and all effects': { ratio: best.room / best.plain, limit: 2.5 } };
}

function timed(run: () => void): number {
  const start = performance.now();
  run();
  return performance.now() - start;
}
