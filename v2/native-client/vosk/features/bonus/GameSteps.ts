import type { Point } from '../../../../../engine/index';
import { hasCrossed } from '../../../../src/vosk/features/crossed';
import type { VoskFeatureOp } from '../../../../src/vosk/features/state';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import type { VoskPond } from '../../room/VoskPond';

interface StepInput {
  readonly aim?: Point;
  readonly choice?: number;
}

interface DueStep {
  readonly state: VoskSceneFeature;
  readonly op: VoskFeatureOp;
  readonly at: number;
  readonly choice?: number | undefined;
}

/** The player's steps in his bonus games: those that he takes, and those that are due by themselves. */
export class GameSteps {
  private due: DueStep | undefined;
  /** The last one that the authority has taken. The game may tell of it only later: until then it would be refused. */
  private taken = '';

  constructor(private readonly room: VoskPond) {}

  /** Sends a step. One that comes too late, while the room is busy, or once more is dropped. */
  async send({ eventId, stage }: VoskSceneFeature, op: VoskFeatureOp, { aim, choice }: StepInput = {}): Promise<void> {
    const { link, aim: own } = this.room;
    const step = `${eventId}:${stage}:${op}`;
    if (!link.canRequest || step === this.taken || this.room.games.find(eventId)?.state.stage !== stage) return;
    const target = op === 'shoot' && own.locked;
    try {
      await link.request('room.vosk.action', {
        eventId,
        stage,
        op,
        ...(aim && { aimX: aim.x, aimY: aim.y }),
        ...(choice !== undefined && { choice }),
        ...(target && { targetFishId: target.id, targetGeneration: target.generation }),
      });
      this.taken = step;
    } catch (refusal) {
      if (!hasCrossed(refusal)) throw refusal;
    }
  }

  /** As `send`; a refusal is shown. */
  take(state: VoskSceneFeature, op: VoskFeatureOp, choice?: number): void {
    this.room.run(this.send(state, op, choice === undefined ? {} : { choice }));
  }

  /** Takes a step by itself, once the device's steady clock is there. There is one such step at a time. */
  schedule(state: VoskSceneFeature, op: VoskFeatureOp, at: number, choice?: number): void {
    this.due = { state, op, at, choice };
  }

  cancel(): void {
    this.due = undefined;
  }

  tick(now: number): void {
    const { due } = this;
    if (!due || now < due.at || !this.room.link.canRequest) return;
    this.due = undefined;
    this.take(due.state, due.op, due.choice);
  }
}
