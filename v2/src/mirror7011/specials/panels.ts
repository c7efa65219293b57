/*
 * How the bonus games with choices are shown: pockets, wheels and scratch cards. Each client only draws them. Times are
 * milliseconds.
 */
import type { MIRROR7011_PART_CLIPS } from '../art/specials';
import type { MIRROR7011_SONGS, MIRROR7011_SOUNDS } from '../art/sounds';
import type { Mirror7011Special, Mirror7011Stage } from '../records';
import type { Mirror7011JackpotAward } from './jackpot';
import type { Mirror7011PanelKind, Mirror7011SpecialKind } from './kinds';

type Sound = keyof typeof MIRROR7011_SOUNDS;
type Sounds = Readonly<Record<string, Sound>>;

interface PanelSounds {
  readonly song: (typeof MIRROR7011_SONGS)[number];
  readonly opens: Sound;
}

export const MIRROR7011_PANEL_SOUNDS = {
  draw: { song: 21002, opens: 23007 },
  'gold-draw': { song: 21003, opens: 23008 },
  roulette: { song: 21002, opens: 22007 },
  'gold-roulette': { song: 21003, opens: 22008 },
  scratch: { song: 2202, opens: 2203 },
} as const satisfies Record<Mirror7011PanelKind, PanelSounds>;

export const MIRROR7011_POCKET_SOUNDS = { plain: 23001, gold: 23002, grand: 23009 } as const satisfies Sounds;
export const MIRROR7011_WHEEL_SOUNDS = { starts: 22003, stops: 22005, grand: 22006 } as const satisfies Sounds;
export const MIRROR7011_SCRATCH_SOUNDS = { begins: 2204, shows: 2205, ends: 2206 } as const satisfies Sounds;
export const MIRROR7011_SUM_SOUNDS = { grand: 21018, total: 21019 } as const satisfies Sounds;

// ── Stages ───────────────────────────────────────────────────────────────────────────────────────────────────────────

type Seen = Pick<ReadonlySet<number>, 'has'>;

/** What the player has uncovered, but not seen yet. Once the game has ended, all of it is uncovered. */
export const mirror7011NextStage = (
  { phase, stages }: Pick<Mirror7011Special, 'phase' | 'stages'>,
  seen: Seen,
): Mirror7011Stage | undefined =>
  stages.find(({ index, choice }) => !seen.has(index) && (phase === 'ended' || choice !== undefined));

/** The sum of what has been seen. */
export const mirror7011SeenTotal = ({ stages }: Pick<Mirror7011Special, 'stages'>, seen: Seen): bigint =>
  stages.reduce((sum, { index, reward }) => (seen.has(index) ? sum + BigInt(reward) : sum), 0n);

/** The sum in the end, after a grand jackpot. Each is shown for so long at least; the panel behind it leaves earlier. */
export const MIRROR7011_SUM = { grand: 1000, total: 3200, panelLeaves: 2200 } as const;

// ── Pockets ──────────────────────────────────────────────────────────────────────────────────────────────────────────

export const MIRROR7011_POCKET_MS = 1000;

export function mirror7011PocketClip(
  kind: Mirror7011SpecialKind,
  isGrand: boolean,
): keyof typeof MIRROR7011_PART_CLIPS {
  if (!isGrand) return 'pocket';
  return kind === 'gold-draw' ? 'goldPocketGrand' : 'pocketGrand';
}

// ── Wheels ───────────────────────────────────────────────────────────────────────────────────────────────────────────

/** From the start of a turn: the pointer stands, and what comes next may begin. */
export const MIRROR7011_WHEEL = { stops: 7000, rests: 7500 } as const;
const TURNS = 8;
const SPEEDING_UP = 2 / 7;

export const mirror7011WhirlClip = (kind: Mirror7011SpecialKind): keyof typeof MIRROR7011_PART_CLIPS =>
  kind === 'gold-roulette' ? 'goldWhirl' : 'whirl';

/** A plain wheel has one pointer for all its turns, the golden one has one for each. */
export const mirror7011WheelPointer = (kind: Mirror7011SpecialKind, stage: number): number =>
  kind === 'gold-roulette' ? stage : 0;

/** How far a pointer has come on its way, both in shares: it speeds up, and then slows down. */
export function mirror7011WheelEasing(time: number): number {
  if (time < SPEEDING_UP) return (time / SPEEDING_UP) ** 2 / 2;
  return 1 - ((1 - time) / (1 - SPEEDING_UP)) ** 3 / 2;
}

/** Degrees that a pointer turns until it stands so many degrees from the first field. */
export const mirror7011WheelTurn = (degrees: number): number => TURNS * 360 + degrees;

/** The field at which the pointer of a stage stops. */
export function mirror7011WheelStop(
  { sourceResult: { pointerStopIndices: stops } }: Pick<Mirror7011Special, 'sourceResult'>,
  { index, defaultChoice }: Mirror7011Stage,
): number {
  const stop: unknown = Array.isArray(stops) ? stops[index] : undefined;
  return Number.isInteger(stop) ? (stop as number) : defaultChoice;
}

/** What the fields pay in a stage, in times the bet; nothing where that isn't known. */
export function mirror7011WheelOdds(
  { sourceResult: { wheelList } }: Pick<Mirror7011Special, 'sourceResult'>,
  stage: number,
): readonly (number | undefined)[] {
  const wheels: readonly unknown[] = Array.isArray(wheelList) ? wheelList : [];
  const wheel = wheels[stage] ?? wheels.at(-1);
  const fields: readonly unknown[] = Array.isArray(wheel) ? wheel : [];
  return fields.map((odds) => (typeof odds === 'number' && odds >= 0 && odds < Infinity ? odds : undefined));
}

/** The letters in which odds are written: the higher, the grander. */
export function mirror7011OddsLetters(odds: number): 'FNT_G' | 'FNT_Y' | 'FNT_B' {
  if (odds >= 600) return 'FNT_G';
  return odds >= 81 ? 'FNT_Y' : 'FNT_B';
}

export type Mirror7011JackpotTitle = Capitalize<Mirror7011JackpotAward['tier']>;

/** "Grand", as the names of jackpot marks have it. */
export const mirror7011JackpotTitle = (tier: Mirror7011JackpotAward['tier']): Mirror7011JackpotTitle =>
  (tier.charAt(0).toUpperCase() + tier.slice(1)) as Mirror7011JackpotTitle;

/** What a field holds: so many times the bet, or a jackpot. */
export type Mirror7011FieldPrize = number | Mirror7011JackpotTitle;

const COLOURS = {
  odds: { Board: 'Board_G', FX: 'Board_G' },
  Mini: { Board: 'Board_G_JP', FX: 'Board_G' },
  Major: { Board: 'Board_B', FX: 'Board_B' },
  Grand: { Board: 'Board_R', FX: 'Board_R' },
} as const satisfies Record<'odds' | Mirror7011JackpotTitle, unknown>;

/** The groups of a field: its face, the light around it, odds and jackpots. Each shows one of these pictures, or none. */
const PICTURES = {
  Board: /Board_[GRB](?:_JP)?/,
  FX: /Board_[GRB](?:_JP)?/,
  Reward_FNT: /FNT_[GYB]/,
  Reward_JP: /.+/,
} as const;

export type Mirror7011FieldGroup = keyof typeof PICTURES;
export const MIRROR7011_FIELD_GROUPS = Object.keys(PICTURES) as readonly Mirror7011FieldGroup[];

function pictureOf(prize: Mirror7011FieldPrize, group: Mirror7011FieldGroup): string | undefined {
  const isOdds = typeof prize === 'number';
  if (group === 'Reward_FNT') return isOdds ? mirror7011OddsLetters(prize) : undefined;
  if (group === 'Reward_JP') return isOdds ? undefined : `Reward_${prize}`;
  return COLOURS[isOdds ? 'odds' : prize][group];
}

/** Whether a field with this prize shows a picture of one of its groups. No prize changes those without an answer. */
export function mirror7011FieldShows(
  prize: Mirror7011FieldPrize | undefined,
  group: Mirror7011FieldGroup,
  name: string,
): boolean | undefined {
  const picture = PICTURES[group].exec(name)?.[0];
  return picture === undefined ? undefined : prize !== undefined && picture === pictureOf(prize, group);
}
