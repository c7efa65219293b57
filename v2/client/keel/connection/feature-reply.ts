import { isRecord, requireValue } from '../../../src/primitives';
import { FeatureRefusal } from '../features/feature-refusal';

const REFUSAL_CODE = /^[A-Z_][A-Z0-9_]{0,127}$/;
const REFUSAL_KEYS = new Set(['featureRejected', 'featureError', 'featureSeq', 'featureSequenceConfirmed']);

/**
 * A feature reply must confirm the number that its request was sent with: on it hangs the number of the next one.
 * Returns the refusal when the authority used the number up without doing the operation.
 */
export function readFeatureReply(reply: unknown, sentSeq: number | undefined): FeatureRefusal | undefined {
  const numbered =
    sentSeq !== undefined || (isRecord(reply) && ('featureRejected' in reply || 'featureSequenceConfirmed' in reply));
  if (!numbered) return undefined;

  requireValue(
    isRecord(reply) && sentSeq !== undefined && reply.featureSequenceConfirmed === true && reply.featureSeq === sentSeq,
    'FEATURE_SEQUENCE_ACK_INVALID',
  );
  if (!('featureRejected' in reply)) return undefined;

  const { featureRejected, featureError } = reply;
  requireValue(
    featureRejected === true &&
      typeof featureError === 'string' &&
      REFUSAL_CODE.test(featureError) &&
      Object.keys(reply).every((key) => REFUSAL_KEYS.has(key)),
    'FEATURE_SEQUENCE_ACK_INVALID',
  );
  return new FeatureRefusal(featureError, sentSeq);
}
