import { elasticOut } from '../../../src/presentation/easing';
import { SOURCE_SCALE } from '../../../src/records/source-pack';

/** How a number stands at a moment of its life. `rise` goes up the screen. */
export interface WinPose {
  readonly rise: number;
  readonly alpha: number;
  /** Of the number's own scale. */
  readonly scale: number;
}

/** `age` and `left` are milliseconds; others' numbers may begin paler than the player's own. */
export type WinMotion = (age: number, left: number, startAlpha: number) => WinPose;

/** The packs' own unit of travel. */
const TRAVEL = 50 * SOURCE_SCALE;

/** Springs up, settles and fades. */
const plain: WinMotion = (age, left, startAlpha) => ({
  rise: age < 1000 ? (elasticOut(age / 1000) - 1) * TRAVEL : ((age - 1000) / 500) * TRAVEL,
  alpha: startAlpha * Math.min(1, left / 500),
  scale: 1,
});

const bullet: WinMotion = (age, _, startAlpha) => {
  const arrival = Math.min(age / 300, 1);
  const drift = Math.max(0, (age - 300) / 800);
  return {
    rise: (1 - (1 - arrival) ** 2 + drift) * TRAVEL,
    alpha: age < 300 ? startAlpha + (1 - startAlpha) * arrival : 1 - drift / 2,
    scale: 1,
  };
};

/** A figure moves by itself. */
const season: WinMotion = (_, __, alpha) => ({ rise: 0, alpha, scale: 1 });

const fish: WinMotion = (age, left) => ({ rise: Math.min(42, age * 0.03), alpha: fading(left), scale: pop(age) });

const total: WinMotion = (age, left) => ({ rise: 100, alpha: fading(left), scale: pop(age) });

export const WIN_MOTIONS = { plain, bullet, season, fish, total } as const;

const fading = (left: number) => Math.min(1, left / 400);

function pop(age: number): number {
  if (age < 100) return 1 + 0.003 * age;
  return age < 250 ? 1.3 - 0.002 * (age - 100) : 1;
}
