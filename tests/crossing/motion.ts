import type { Point } from '../../engine/index';
import type { Table } from './table';
import { trueTime } from './true-time';
import type { Swimmer } from './views';

const WIDTH = 1280;
const HEIGHT = 720;
/** Nearer to an edge fish may come and go. */
const MID_SEA = 60;
/** Few fish are longer than twice that. */
const USUAL_RADIUS = 100;
/** One step is so long, and so many times as long as those before and after it. */
const LEAP = { px: 30, times: 4 };
/** Pixels per millisecond. Some always swim as fast as others begin to flee. */
const HURRY = 0.15;
const DASH = 0.7;
/** From out of sight into the sea. */
const LONGEST_DASH_MS = 1000;
const ON_BACK_MS = 300;

interface Course {
  readonly fish: Swimmer;
  /** The last three in the sea. */
  readonly steps: readonly number[];
  readonly speed: number;
  /** Where it began to hurry, as long as it does. */
  readonly hurriesFrom?: Point | undefined;
  readonly hurryMs: number;
  readonly onBackMs: number;
}

const distance = (from: Point, to: Point): number => Math.hypot(to.x - from.x, to.y - from.y);

/** Further than `margin` from every edge. */
const isInside = ({ x, y }: Point, margin = 0): boolean =>
  x > margin && x < WIDTH - margin && y > margin && y < HEIGHT - margin;

function follow(course: Course, fish: Swimmer, ms: number): Course {
  const { fish: before, steps, hurriesFrom = before, hurryMs, onBackMs } = course;
  const step = distance(before, fish);
  const speed = step / ms;
  return {
    fish,
    steps: isInside(before) && isInside(fish) ? [...steps.slice(-2), step] : [],
    speed,
    hurriesFrom: speed > HURRY ? hurriesFrom : undefined,
    hurryMs: speed > HURRY ? hurryMs + ms : 0,
    onBackMs: isInside(fish) && fish.isOnBack ? onBackMs + ms : 0,
  };
}

/** What no player should see of a fish. */
const FAULTS: Readonly<Record<string, (course: Course) => boolean>> = {
  leaps: ({ steps: [before, step, after] }) =>
    after !== undefined && step! > LEAP.px && step! > LEAP.times * Math.max(before!, after),
  'shoots in from out of sight': ({ fish, speed, hurriesFrom, hurryMs }) =>
    speed > DASH &&
    hurryMs < LONGEST_DASH_MS &&
    isInside(fish, MID_SEA) &&
    !isInside(hurriesFrom!, -(fish.radius ?? USUAL_RADIUS)),
  'swims on its back': ({ onBackMs }) => onBackMs > ON_BACK_MS,
};

/** Looks at the fish in every frame. Gives what no player should see, once for each fish. */
export async function watchFish(table: Table, forMs: number): Promise<string[]> {
  const start = trueTime();
  const faults = new Map<string, string>();
  const say = ({ id, x, y }: Swimmer, what: string) => {
    const place = `at ${Math.round(x)},${Math.round(y)} after ${Math.round(trueTime() - start)} ms`;
    if (!faults.has(id + what)) faults.set(id + what, `fish ${id} ${what} ${place}`);
  };
  /** Whatever somebody is paid for. */
  const caught = new Set<string | undefined>();
  const isGoing = ({ id, hasFaded }: Swimmer) => caught.has(id) || hasFaded?.();
  let courses = new Map<string, Course>();
  for (let now = start; now < start + forMs; now = trueTime()) {
    await table.frame();
    for (const { captured, fishId, parts = [] } of table.played.events) {
      if (captured) caught.add(fishId);
      for (const part of parts) caught.add(part.fishId);
    }
    const before = courses;
    courses = new Map();
    for (const fish of table.view.fish()) {
      const known = before.get(fish.id);
      const course = known
        ? follow(known, fish, trueTime() - now)
        : { fish, steps: [], speed: 0, hurryMs: 0, onBackMs: 0 };
      courses.set(fish.id, course);
      if (isGoing(fish)) continue;
      for (const [what, isSeen] of Object.entries(FAULTS)) if (isSeen(course)) say(fish, what);
    }
    for (const [id, { fish }] of before)
      if (!courses.has(id) && isInside(fish, MID_SEA) && !isGoing(fish)) say(fish, 'vanishes in mid-sea');
  }
  return [...faults.values()];
}
