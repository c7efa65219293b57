import { DomainError, fail, requireValue, type Fields } from '../../v2/src/primitives';
import { readAuthorityCommand } from '../../v2/src/records/commands/authority';

const LONGEST_ID = 100;
const REFUSAL = /^[A-Z_][A-Z0-9_]{0,127}$/;

/**
 * The numbered feature operations of one admission. Each number is used up by one answer, a refusal too; the client
 * may ask for the last one again and gets the same answer.
 */
export class FeatureSequence {
  private last = 0;
  private operation: string | undefined;
  private answer: Fields = {};

  answerTo(body: Fields, run: () => Fields): Fields {
    const { featureSeq, operationId } = readAuthorityCommand('feature', body);
    requireValue(operationId.length <= LONGEST_ID, 'INVALID_OPERATION_ID');
    if (featureSeq === this.last && operationId === this.operation) return this.answer;
    if (featureSeq !== this.last + 1) fail('FEATURE_SEQUENCE_GAP');

    const confirmed = { featureSequenceConfirmed: true, featureSeq };
    try {
      this.answer = { ...run(), ...confirmed };
    } catch (error) {
      if (!(error instanceof DomainError)) console.error(error);
      const code = error instanceof DomainError && REFUSAL.test(error.code) ? error.code : 'FEATURE_REFUSED';
      // Any other form of refusal, or one more field, blocks the client's features until it leaves the room.
      this.answer = { featureRejected: true, featureError: code, ...confirmed };
    }
    this.last = featureSeq;
    this.operation = operationId;
    return this.answer;
  }
}
