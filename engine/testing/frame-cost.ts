import type { Stage } from '../index';
import { countPictures, plainSprites, stopDrawing } from './plain-sprites';

/** Frames after which the benchmarks' rooms do the same again. */
const CYCLE = 60;
const CYCLES = 90;
/** Tens of thousands of sprites take their time: fewer cycles do for those. */
const MOST_MS = 25_000;
const FEWEST_CYCLES = 15;
/** Until as much leaves the room as comes. */
const WARM_UP = 50 * CYCLE;

/** Rooms may be given a clock of their own. */
export const steady = performance.now.bind(performance);

/** What a room draws beside ordinary pictures. */
interface Models {
  /** So many models count as a plain mesh each: those can't share a call, as sprites do. */
  readonly bodies?: number;
  /** All is made of meshes: a sprite stands for each pair of their triangles. */
  readonly inQuads?: boolean;
}

/**
 * For benchmarks: the processor time of a room's whole frame, against plain PixiJS drawing as many sprites. `news` lets the
 * time of a frame pass and gives the time that it is then.
 */
export async function frameCost(
  stage: Stage,
  news: () => number,
  { bodies = 0, inQuads = false }: Models = {},
): Promise<number> {
  const gl = stage.canvas.getContext('webgl2')!;
  stopDrawing(gl);
  for (let frame = 0; frame < WARM_UP; frame++) {
    stage.step(news());
    if (frame % CYCLE === 0) await pageTurn();
  }
  const step = () => stage.step(news());
  const pictures = inQuads ? drawnQuads(gl, step) : shownPictures(stage, step);
  const showSprites = await plainSprites(pictures, bodies);

  // The best time of each frame of the cycle: whatever else runs on the machine only ever adds to it.
  const room = Array.from({ length: CYCLE }, () => Infinity);
  const plain = [...room];
  const start = steady();
  for (let frame = 0; frame < CYCLES * CYCLE; frame++) {
    const at = frame % CYCLE;
    const now = news();
    // In turns, so that neither finds the processor's memory as it left it.
    room[at] = Math.min(
      room[at]!,
      timed(() => stage.step(now)),
    );
    plain[at] = Math.min(
      plain[at]!,
      timed(() => showSprites(frame)),
    );
    if (at > 0) continue;
    await pageTurn();
    if (frame >= FEWEST_CYCLES * CYCLE && steady() - start > MOST_MS) break;
  }
  const [own, other] = [average(room), average(plain)];
  console.info(`${pictures} pictures and ${bodies} bodies: ${own.toFixed(3)} ms, ${other.toFixed(3)} ms plain`);
  return own / other;
}

function shownPictures({ root }: Stage, step: () => void): number {
  const counts = Array.from({ length: CYCLE }, () => {
    step();
    return countPictures(root);
  });
  return Math.round(average(counts));
}

/** Pairs of triangles in a frame, taken over a whole cycle. */
function drawnQuads(gl: WebGL2RenderingContext, step: () => void): number {
  let corners = 0;
  gl.drawElements = (_, count) => void (corners += count);
  for (let frame = 0; frame < CYCLE; frame++) step();
  stopDrawing(gl);
  return Math.round(corners / 6 / CYCLE);
}

const average = (numbers: readonly number[]): number => numbers.reduce((sum, each) => sum + each, 0) / numbers.length;

/** Sounds load, begin and end meanwhile. */
const pageTurn = (): Promise<void> => new Promise((resolve) => setTimeout(resolve));

function timed(run: () => void): number {
  const start = steady();
  run();
  return steady() - start;
}
