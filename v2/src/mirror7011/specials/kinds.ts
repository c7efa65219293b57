interface SpecialKind {
  /** The hosted game's name for the presentation. */
  readonly featureId: string;
  readonly stages: number;
  /** In place of `stages` when the capture was a critical hit. */
  readonly criticalStages?: number;
  /** Choices in each stage; a game without them only shows its result. */
  readonly options: number;
  /** Taken when the player doesn't choose in time. */
  readonly defaultChoice: number;
  /** What the player chooses from. */
  readonly board?: 'cards' | 'wheel';
}

const inform = { options: 0, defaultChoice: 0 } as const;
const cards = { options: 5, defaultChoice: 0, board: 'cards' } as const;
const wheel = { options: 10, defaultChoice: 1, board: 'wheel' } as const;

/** The bonus games. */
export const SPECIAL_KINDS = {
  critical: { featureId: 'SF_15', stages: 1, ...inform },
  draw: { featureId: 'SF_48', stages: 1, ...cards },
  roulette: { featureId: 'SF_48', stages: 1, ...wheel },
  'gold-draw': { featureId: 'SF_49', stages: 3, ...cards },
  'gold-roulette': { featureId: 'SF_50', stages: 2, ...wheel },
  scratch: { featureId: 'SF_53', stages: 1, options: 8, defaultChoice: 0 },
  firecracker: { featureId: 'SF_51', stages: 3, criticalStages: 4, ...inform },
  hammer: { featureId: 'SF_52', stages: 6, criticalStages: 10, ...inform },
  'free-grant': { featureId: 'SF_48', stages: 1, ...inform },
} as const satisfies Record<string, SpecialKind>;

export type Mirror7011SpecialKind = keyof typeof SPECIAL_KINDS;

/** Those with choices lie as a panel over the sea. */
export type Mirror7011PanelKind = {
  [Kind in Mirror7011SpecialKind]: (typeof SPECIAL_KINDS)[Kind]['options'] extends 0 ? never : Kind;
}[Mirror7011SpecialKind];

export const isSpecialKind = (value: unknown): value is Mirror7011SpecialKind =>
  typeof value === 'string' && Object.hasOwn(SPECIAL_KINDS, value);

const boardOf = (kind: Mirror7011SpecialKind) => (SPECIAL_KINDS[kind] as SpecialKind).board;
export const isDraw = (kind: Mirror7011SpecialKind) => boardOf(kind) === 'cards';
export const isRoulette = (kind: Mirror7011SpecialKind) => boardOf(kind) === 'wheel';

/** A draw or wheel that goes on after the first prize. */
export const isLongBoard = (kind: Mirror7011SpecialKind) =>
  boardOf(kind) !== undefined && SPECIAL_KINDS[kind].stages > 1;
/** Each stage of a long draw opens another card. */
export const isLongDraw = (kind: Mirror7011SpecialKind) => isDraw(kind) && isLongBoard(kind);

export function stageCount(kind: Mirror7011SpecialKind, critical: number): number {
  const { stages, criticalStages }: SpecialKind = SPECIAL_KINDS[kind];
  return critical > 1 ? (criticalStages ?? stages) : stages;
}
