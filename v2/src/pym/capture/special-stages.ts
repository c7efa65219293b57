/*
 * Decides whether the special result that came with a capture may be shown. The result is first
 * matched against the capture, pack and code, then its fish are walked stage by stage with two
 * sets that catch repeated ids, and last the rewards are added up. One mismatch rejects the whole
 * result, never a single stage.
 */
import { isInteger } from '../../primitives';
import type { PymCapture, PymSourceSpecialResult, PymStage, PymStageFish } from '../../records/pym-capture';
import { sum } from '../../numeric/sum';
import { EXPLOSIONS } from './firecracker';
import { liveKind, specialCode, type LiveKind } from './special-split';
import { speciesSymbol } from './species';

const MAX_STAGES = 64;
const MAX_FISH = 64;

type Kind = 'display' | LiveKind;

const KINDS: Record<PymSourceSpecialResult['provenance'], Kind> = {
  'total-preserving-migration-presentation': 'display',
  'authoritative-live-chain-total-preserving': 'chain',
  'authoritative-live-firecracker-total-preserving': 'firecracker',
};

/** The stages of a special capture, when they show exactly its reward; nothing for a result that doesn't fit. */
export function pymSpecialStages(capture: PymCapture, pack: number, code: string): PymStage[] | undefined {
  const result = capture.payout.sourceSpecialResult;
  if (!result || !bound(result, capture, pack, code)) return undefined;
  const kind = KINDS[result.provenance];
  const shown = new Set<string>();
  // Starts with the captured fish, so that it can't be listed among those it takes. Both sets span
  // all stages, so a repeat in a later stage fails too.
  const taken = new Set([capture.fishId]);
  const fits = result.stages.every(
    (stage, index) =>
      stage.index === index &&
      isInteger(stage.reward) &&
      stage.fish.length <= MAX_FISH &&
      stage.fish.every((fish) => displayed(fish, shown) && placed(fish, kind, taken)) &&
      (stage.fish.length === 0 || sum(stage.fish.map(({ reward }) => reward)) === stage.reward),
  );
  // A stage without fish passes the check above on its own figure, which still counts here: an
  // empty stage of 30 and one of 70 fit a capture of 100.
  const total = sum(result.stages.map(({ reward }) => reward));
  return fits && total === capture.reward ? result.stages : undefined;
}

function bound(result: PymSourceSpecialResult, capture: PymCapture, pack: number, code: string): boolean {
  const { schema, sourceId, symbolId, eventId, rewardAlreadyIncluded, totalReward, stages } = result;
  // "dragon7003_105" gives 105. A species without a number at its end gives NaN, which equals no
  // symbol, so the result is refused.
  const symbol = speciesSymbol(capture.species);
  return (
    schema === 1 &&
    sourceId === pack &&
    result.code === code &&
    symbolId === symbol &&
    Boolean(eventId) &&
    rewardAlreadyIncluded === true &&
    totalReward === capture.reward &&
    isInteger(totalReward) &&
    stages.length >= 1 &&
    stages.length <= MAX_STAGES &&
    kindFits(KINDS[result.provenance], pack, code, symbol, stages.length)
  );
}

/**
 * An unknown provenance arrives as undefined and is refused. A live kind must be the one that the
 * symbol's layout names; a firecracker also needs exactly as many stages as it has explosions.
 */
function kindFits(kind: Kind | undefined, pack: number, code: string, symbol: number, stages: number): boolean {
  if (kind === 'display') return true;
  const isOwn = kind !== undefined && liveKind(pack, symbol) === kind && specialCode(pack, symbol) === code;
  return isOwn && (kind === 'chain' || stages === EXPLOSIONS);
}

function displayed({ displayId, displayOnly, symbolId, reward }: PymStageFish, shown: Set<string>): boolean {
  const fits = Boolean(displayId) && !shown.has(displayId) && displayOnly === true && isInteger(symbolId);
  shown.add(displayId);
  return fits && isInteger(reward);
}

/** Only the fish of a live result stand for real ones. */
function placed({ symbolId, worldFishId, generation, x, y }: PymStageFish, kind: Kind, taken: Set<string>): boolean {
  // A display fish with any world field set is refused, since it stands for no fish in the sea.
  if (kind === 'display') return [worldFishId, generation, x, y].every((field) => field === undefined);
  if (!worldFishId || taken.has(worldFishId)) return false;
  taken.add(worldFishId);
  return isInteger(generation) && Number.isFinite(x) && Number.isFinite(y) && (kind === 'chain' || symbolId < 100);
}
