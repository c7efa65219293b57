/** The reel that rolls to the treasure bowl's multiplier: spin after spin, then a short rebound. */
interface Roll {
  /** Milliseconds of each spin. */
  readonly spins: readonly number[];
  readonly damping: number;
}

export interface TreasureRollFrame {
  /** Images that the reel has moved on by. */
  pass: number;
  offset: number;
  done: boolean;
}

/** Distance between two images of the reel. */
const IMAGE_STEP = 650;
const REBOUND = 30;

/** The reel starts on ×10 and shows ×10, ×3, ×7 in turn; these pass counts bring it to rest on the multiplier. */
const lastSpin = (multiplier: number): number => (multiplier === 3 ? 11 : multiplier === 7 ? 12 : 13);

function rollOf(multiplier: number): Roll {
  const last = lastSpin(multiplier);
  const spins = [900];
  for (let spin = 1; spin <= last; spin += 1) {
    const change = spin < 4 ? -180 : spin > 8 ? 180 : 0;
    spins.push(spins[spin - 1]! + change);
  }
  return { spins, damping: spins[last]! / (last + 1) };
}

export function treasureRollFrame(multiplier: number, elapsed: number): TreasureRollFrame {
  const { spins, damping } = rollOf(multiplier);
  let time = Math.max(0, elapsed);
  for (const [pass, duration] of spins.entries()) {
    if (time < duration) return { pass, offset: (-IMAGE_STEP * time) / duration, done: false };
    time -= duration;
  }
  const swing = time / damping;
  const depth = swing < 1 ? swing : Math.max(0, 2 - swing);
  return { pass: spins.length, offset: depth === 0 ? 0 : -REBOUND * depth, done: swing >= 2 };
}

/** Milliseconds from the "multiply" step to the end of its showing. */
export function treasureMultiplierTime(multiplier: number): number {
  const { spins, damping } = rollOf(multiplier);
  const rolling = spins.reduce((total, duration) => total + duration, 0) + 2 * damping;
  return Math.ceil((188 * 1000) / 30 + rolling + 800 + 1500 + (10 * 1000) / 24);
}
