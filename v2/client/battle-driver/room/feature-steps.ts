import type { RoomCommand } from '../../../src/records/commands/room';
import { OperationAttempts } from '../../../src/records/operation';
import { calls } from '../../main';

/** A bonus game as the authority has it. */
interface Feature {
  readonly id: string;
  readonly stage: number;
}

const attempts = new OperationAttempts();
/** Games that the player has left though the authority hasn't ended them. It serves no other before it has. */
const abandoned = new Map<string, Feature>();

export const abandonFeature = (feature: Feature): unknown => abandoned.set(feature.id, feature);

async function endAbandoned(): Promise<void> {
  for (const feature of abandoned.values()) {
    try {
      await finish(feature);
      abandoned.delete(feature.id);
    } catch {
      // The request that waits for it meets the same trouble, and tells of it.
    }
  }
}

/** `word` stands before the number of an operation that is asked for anew. */
async function ask(
  action: string,
  step: Omit<RoomCommand<'room.feature'>, 'operationId'>,
  word = '',
): Promise<unknown> {
  const attempt = attempts.next(action);
  const operationId = attempt ? `${action}_${word}${attempt}` : action;
  try {
    return await calls.roomAction('room.feature', { ...step, operationId });
  } catch (error) {
    attempts.failed(action, error);
    throw error;
  }
}

/** Asks for the next stop of a wheel of 7001. */
export async function stepWheel({ id }: Feature, stage: number): Promise<unknown> {
  await endAbandoned();
  return ask(`wheel_${id}_${stage}`, { featureId: id, stage });
}

/** Takes a step of a bonus game of 7003 or 7004, with the player's choice where it has one. */
export async function stepBonus({ id }: Feature, stage: number, choice?: number): Promise<unknown> {
  await endAbandoned();
  const body = { featureId: id, stage, ...(choice !== undefined && { choice }) };
  return ask(`pick_${id}_${stage}_${choice ?? 'auto'}`, body, 'retry_');
}

/** The game has been shown to its end. */
export async function finishFeature(feature: Feature): Promise<unknown> {
  await endAbandoned();
  return finish(feature);
}

const finish = ({ id, stage }: Feature): Promise<unknown> =>
  ask(`finish_${id}_${stage}`, { featureId: id, stage: stage + 1, action: 'finish' });

export function forgetFeatures(): void {
  attempts.forget();
  abandoned.clear();
}
