import { requireValue } from '../../../src/primitives';

/** Where a numbered operation id stands: ids of one lane rise, so an old one is known by its value alone. */
export interface OperationLane {
  readonly name: string;
  readonly value: bigint;
}

const MARL = /^marl:([0-9a-f]{32}):([1-9][0-9]*)$/;
const BEAM = /^vosk_beam_([1-9][0-9]*)_([1-9][0-9]*)$/;
const PYM_STEP =
  /^(?:wheel|finish|pick)_pym_feature_([1-9][0-9]*)_-?[0-9]+(?:_(?:[0-9]+|auto)(?:_retry_[1-9][0-9]*)?)?$/;
const PYM_PREFIX = /^(?:wheel|finish|pick)_/;
const COUNTER = /^(.*_)([1-9][0-9]*)$/s;

const BEAM_PARTS = 2 ** 32;

/** The lane of an operation id; none for an id that carries no serial of its own. */
export function laneOf(operationId: string): OperationLane | undefined {
  if (operationId.startsWith('marl:')) {
    const [, page, serial] = MARL.exec(operationId) ?? [];
    requireValue(isSafe(serial), 'INVALID_OPERATION_ID');
    return { name: `marl:${page}`, value: BigInt(serial) };
  }

  const [, shot, part] = BEAM.exec(operationId) ?? [];
  if (isSafe(shot) && isSafe(part) && Number(part) < BEAM_PARTS) {
    return { name: 'vosk-beam', value: BigInt(shot) * BigInt(BEAM_PARTS) + BigInt(part) };
  }

  if (PYM_PREFIX.test(operationId)) {
    const [, feature] = PYM_STEP.exec(operationId) ?? [];
    return isSafe(feature) ? { name: 'pym-feature', value: BigInt(feature) } : undefined;
  }

  const [, prefix, serial] = COUNTER.exec(operationId) ?? [];
  return isSafe(serial) ? { name: `counter:${prefix}`, value: BigInt(serial) } : undefined;
}

function isSafe(digits: string | undefined): digits is string {
  return digits !== undefined && Number.isSafeInteger(Number(digits));
}
