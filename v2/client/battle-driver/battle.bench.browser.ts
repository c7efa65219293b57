import { frames } from '../../../engine/index';
import { activePack } from '../pym/art/active-pack';
import { driver } from './driver';
import { FRAME_MS, FullTable } from './testing/full-table';
import { steady } from '../../../engine/testing/frame-cost';
import { countPictures, plainSprites } from '../../../engine/testing/plain-sprites';

/** The seats fire in every other round of frames, and sixty shots are on their way at once. */
const SHOT_MS = 2 * 150 * FRAME_MS;
const WARM_UP = 240;
const FRAMES = 30;
const ROUNDS = 300;

/**
 * Processor time of the battle loop at a full 7001 table, against plain PixiJS drawing as many sprites as the battle has
 * pictures. The figures' own animation stands still: it is the art's cost. `site` holds the sample art and game packages.
 */
export async function measureBattle(site = '/dist/assets/'): Promise<Record<string, { ratio: number; limit: number }>> {
  const table = await FullTable.open({ site, fish: 60, flightMs: SHOT_MS });
  for (let frame = 0; frame < WARM_UP; frame++) frames.run(table.news());
  activePack().factory.dragonBones.advanceTime = () => {};
  const pictures = countPictures(table.stage.root);
  const showSprites = await plainSprites(pictures);

  const best = { battle: Infinity, plain: Infinity };
  for (let round = 0; round < ROUNDS; round++) {
    for (let frame = 0; frame < FRAMES; frame++) frames.run(table.news());
    best.battle = Math.min(
      best.battle,
      timed(() => frames.run(table.quiet())),
    );
    best.plain = Math.min(best.plain, timed(showSprites));
  }
  const { size: shots } = driver.projectiles;
  console.info(`${pictures} pictures, ${shots} shots: ${best.battle.toFixed(3)} ms, ${best.plain.toFixed(3)} ms plain`);
  return { 'battle of 60 fish, 4 seats and 60 shots': { ratio: best.battle / best.plain, limit: 0.6 } };
}

/** Milliseconds of a frame, over so many that the clock's grain doesn't count. */
function timed(run: (frame: number) => void): number {
  const start = steady();
  for (let frame = 0; frame < FRAMES; frame++) run(frame);
  return (steady() - start) / FRAMES;
}
