import type { Point } from '../../src/records/geometry';
import type { PymCapture } from '../../src/records/pym';
import type { ImpactBody } from './records';

/** What one impact won, as the flying amounts show it. */
export interface ShotEvent {
  readonly userId: string;
  readonly seat: number;
  readonly shot: {
    readonly operationId: string;
    readonly reward: number;
    readonly caught: boolean;
    /** The longest that a catch shows. */
    readonly totalAtMs: number;
    readonly nativeBulletType: number;
    readonly captures: readonly WonEntry[];
    readonly impacts: readonly (Point & { atMs: number })[];
    readonly aimX: number;
    readonly aimY: number;
  };
}

/** One amount: a capture, or a stage of one. */
export interface WonEntry extends PymCapture {
  /** When it appears after the impact. */
  readonly atMs: number;
  /** It waits until the catch gives it free. */
  readonly waitForView?: boolean;
}

export const operationOf = ({ sessionId, shotSeq, roomSeq }: ImpactBody): string =>
  `${sessionId}:${shotSeq}:${roomSeq}`;

const sumOf = (captures: readonly PymCapture[]): number => captures.reduce((sum, { reward }) => sum + reward, 0);

export function shotEvent(
  body: ImpactBody,
  userId: string,
  captures: readonly WonEntry[],
  totalAtMs: number,
): ShotEvent {
  const { combat } = body;
  const { seat, impacts, mechanic } = combat;
  const [aim = { x: 0, y: 0 }] = impacts;
  return {
    userId,
    seat,
    shot: {
      operationId: operationOf(body),
      reward: sumOf(captures),
      caught: captures.length > 0,
      totalAtMs,
      nativeBulletType: mechanic.dragon7001?.type ?? 0,
      captures,
      impacts: impacts.map((impact) => ({ ...impact, atMs: 0 })),
      aimX: aim.x,
      aimY: aim.y,
    },
  };
}

/** The amounts of captures that nothing else has shown fly without their fish. */
export function bareEvent(event: ShotEvent, captures: readonly PymCapture[]): ShotEvent {
  const operationId = `${event.shot.operationId}:peer-bonus`;
  return { ...event, shot: { ...event.shot, operationId, reward: sumOf(captures), caught: true, captures: [] } };
}
