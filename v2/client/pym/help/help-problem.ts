/** A fault that the player is told of in a sentence. */
export class PymHelpProblem extends Error {
  constructor(
    message: string,
    readonly code: string,
    readonly detail: Readonly<Record<string, unknown>>,
  ) {
    super(message);
    this.name = 'PymHelpProblem';
  }
}
