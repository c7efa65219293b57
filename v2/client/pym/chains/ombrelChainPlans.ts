import type { Point } from '../../../src/records/geometry';
import type {
  FirecrackerCriticalPlacement,
  PymCapture,
  PymStage,
  PymStageFish,
} from '../../../src/records/pym-capture';
import { readFirecrackerCriticalPlacement } from '../../../src/pym/capture/firecracker';
import { pymSpecialStages } from '../../../src/pym/capture/special-stages';

/** Symbols of 7003 that take other fish with them: firecracker, lightning, bubbles. */
export type ChainKind = 105 | 106 | 107;

/** A fish that a chain takes, as it shows it. */
export interface ChainFish extends Point {
  readonly fishId: string;
  readonly species: string;
  readonly reward: number;
  /** No captured fish of the impact: it shows a share of the source's reward. */
  readonly displayOnly?: true;
  /** The fish in the world that it stands for. */
  readonly worldFishId?: string;
}

export interface OmbrelChainPlan {
  readonly kind: ChainKind;
  readonly source: PymCapture;
  readonly targets: readonly ChainFish[];
  /** The targets by stage, where the authority has settled them. */
  readonly groups?: readonly (readonly ChainFish[])[];
  readonly stageRewards?: readonly number[];
  readonly firecrackerCritical?: FirecrackerCriticalPlacement;
  /** What the whole chain has won. */
  readonly total: number;
  readonly eventId?: string;
}

const CODES: Readonly<Record<ChainKind, string>> = { 105: 'SF_39', 106: 'SF_35', 107: 'SF_36' };
const SOURCE = /^dragon7003_(105|106|107)$/;
const LIVE: readonly unknown[] = [
  'authoritative-live-chain-total-preserving',
  'authoritative-live-firecracker-total-preserving',
];
const TAKEN: readonly unknown[] = ['bomb', 'lightning'];

const kindOf = ({ species }: PymCapture): ChainKind | undefined => {
  const symbol = SOURCE.exec(species)?.[1];
  return symbol ? (Number(symbol) as ChainKind) : undefined;
};

/** The chains among an impact's captures. Each fish belongs to one chain at most. */
export function ombrelChainPlans(captures: readonly PymCapture[]): OmbrelChainPlan[] {
  const claimed = new Set<string>();
  return captures.flatMap((source): OmbrelChainPlan[] => {
    const kind = kindOf(source);
    const { sourceSpecialResult: result, critical, wheel, sourceBonus } = source.payout;
    const isLive = LIVE.includes(result?.provenance);
    const isOthers = source.sourceChainVictim || (critical && !isLive) || wheel || sourceBonus;
    if (!kind || claimed.has(source.fishId) || isOthers) return [];
    claimed.add(source.fishId);
    if (!result) return [plainPlan(kind, source, captures, claimed)];
    const stages = pymSpecialStages(source, 7003, CODES[kind]);
    return stages ? [settledPlan(kind, source, stages, claimed)] : [];
  });
}

/** Without an account of the authority's, the chain takes what the same shot has captured. */
function plainPlan(
  kind: ChainKind,
  source: PymCapture,
  captures: readonly PymCapture[],
  claimed: Set<string>,
): OmbrelChainPlan {
  const targets = captures.filter((capture) => {
    const { fishId, payout, projectileId, cause, sourceChainVictim } = capture;
    const isFree = !sourceChainVictim && !claimed.has(fishId) && !kindOf(capture);
    const isPlain = !payout.sourceBonus && !payout.critical && !payout.wheel;
    return isFree && isPlain && projectileId === source.projectileId && TAKEN.includes(cause);
  });
  for (const { fishId } of targets) claimed.add(fishId);
  const total = targets.reduce((sum, { reward }) => sum + reward, source.reward);
  return { kind, source, targets, total };
}

function settledPlan(
  kind: ChainKind,
  source: PymCapture,
  stages: readonly PymStage[],
  claimed: Set<string>,
): OmbrelChainPlan {
  let count = 0;
  const groups = stages.map(({ fish }) => fish.map((each) => shownFish(each, count++)));
  const targets = groups.flat();
  for (const { worldFishId } of targets) if (worldFishId) claimed.add(worldFishId);
  const { eventId, firecrackerCritical } = source.payout.sourceSpecialResult!;
  const placement = kind === 105 ? readFirecrackerCriticalPlacement(firecrackerCritical) : undefined;
  return {
    kind,
    // Its reward lies in the stages.
    source: { ...source, reward: 0 },
    targets,
    groups,
    stageRewards: stages.map(({ reward }) => reward),
    total: source.reward,
    eventId,
    ...(placement && { firecrackerCritical: placement }),
  };
}

function shownFish({ displayId, symbolId, reward, worldFishId, x, y }: PymStageFish, index: number): ChainFish {
  const place = x === undefined || y === undefined ? onSpiral(index) : { x, y };
  return {
    ...place,
    fishId: displayId,
    species: `dragon7003_${symbolId}`,
    reward,
    displayOnly: true,
    ...(worldFishId && { worldFishId }),
  };
}

const GOLDEN_ANGLE = 2.399963229728653;

/** Fish that aren't in the world gather around its middle. */
function onSpiral(index: number): Point {
  const angle = index * GOLDEN_ANGLE;
  const radius = 100 + Math.floor(index / 8) * 60;
  return { x: 640 + Math.cos(angle) * radius, y: 320 + Math.sin(angle) * radius * 0.65 };
}
