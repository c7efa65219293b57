import { calls, state } from '../../main';

/** A bonus game as the authority has it. */
interface Feature {
  readonly id: string;
  readonly stage: number;
}

/** `attempt` counts the repeats after a refusal for which the authority wants a new operation; 0 repeats the old one. */
const numbered = (operationId: string, attempt: number, word = ''): string =>
  attempt ? `${operationId}_${word}${attempt}` : operationId;

const send = (body: object): Promise<unknown> => calls.roomAction('room.feature', { ...state.route, ...body });

/** Asks for the next stop of a wheel of 7001. */
export const stepWheel = ({ id }: Feature, stage: number, attempt = 0): Promise<unknown> =>
  send({ featureId: id, stage, operationId: numbered(`wheel_${id}_${stage}`, attempt) });

/** Takes a step of a bonus game of 7003 or 7004, with the player's choice where it has one. */
export const stepBonus = ({ id }: Feature, stage: number, choice?: number, attempt = 0): Promise<unknown> =>
  send({
    featureId: id,
    stage,
    ...(choice !== undefined && { choice }),
    operationId: numbered(`pick_${id}_${stage}_${choice ?? 'auto'}`, attempt, 'retry_'),
  });

/** The game has been shown to its end. */
export const finishFeature = ({ id, stage }: Feature, attempt = 0): Promise<unknown> =>
  send({
    featureId: id,
    stage: stage + 1,
    action: 'finish',
    operationId: numbered(`finish_${id}_${stage}`, attempt),
  });
