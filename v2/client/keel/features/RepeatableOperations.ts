import { OperationAttempts } from '../../../src/records/operation';
import type { AuthorityReply, FeatureCommand } from '../../../src/records/room-packet';
import type { ProjectionGateway } from '../gateway/projection-port';

/**
 * Sends operations for callers who never hear whether a refusal has used up their id. When they ask again under the same
 * one, it goes out as a new operation if the last was refused, and as the same one if it may have been carried out.
 */
export class RepeatableOperations {
  private readonly attempts = new OperationAttempts();

  constructor(private readonly gateway: Pick<ProjectionGateway, 'feature'>) {}

  async send(command: FeatureCommand): Promise<AuthorityReply> {
    const { operationId } = command;
    const attempt = this.attempts.next(operationId);
    try {
      return await this.gateway.feature(attempt ? { ...command, operationId: `${operationId}~${attempt}` } : command);
    } catch (error) {
      this.attempts.failed(operationId, error);
      throw error;
    }
  }
}
