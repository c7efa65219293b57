import { calls, state } from '../../main';

/** A bonus game, as far as its steps need to name it. A repeat of a step that failed counts its attempts. */
interface Step {
  readonly id: string;
  readonly stage: number;
}

const attempted = (operationId: string, attempt: number, word = '') =>
  attempt ? `${operationId}_${word}${attempt}` : operationId;

const send = (body: object) => calls.roomAction('room.feature', { ...state.route, ...body });

/** The next stop of a wheel of 7001. */
export const stepWheel = ({ id, stage }: Step, attempt = 0) =>
  send({ featureId: id, stage, operationId: attempted(`wheel_${id}_${stage}`, attempt) });

/** The player's pick in a bonus game, or the game's own step. */
export const pickBonus = ({ id, stage }: Step, choice?: number, attempt = 0) =>
  send({
    featureId: id,
    stage,
    ...(choice !== undefined && { choice }),
    operationId: attempted(`pick_${id}_${stage}_${choice ?? 'auto'}`, attempt, 'retry_'),
  });

/** The game has been shown, and ends. */
export const finishFeature = ({ id, stage }: Step, attempt = 0) =>
  send({
    featureId: id,
    stage: stage + 1,
    action: 'finish',
    operationId: attempted(`finish_${id}_${stage}`, attempt),
  });
