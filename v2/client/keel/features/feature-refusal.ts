import { DomainError } from '../../../src/primitives';

/** The authority refused a feature operation and used up its number: the next one goes on from there. */
export class FeatureRefusal extends DomainError {
  readonly featureSequenceConfirmed = true;

  constructor(
    code: string,
    readonly featureSeq: number,
  ) {
    super(code);
  }
}

/** The authority refused a feature operation each time it was asked, and its number is still free: the next one takes it. */
export class FeatureUntaken extends DomainError {
  /** Had it been carried out, one of the answers would have said so: whoever wants it still asks anew. */
  readonly featureSequenceConfirmed = true;
}
