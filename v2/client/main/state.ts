import type { RoomScope } from '../../src/records/authority';
import type { Point } from '../../src/records/geometry';
import type { HallRoom, HallWallet } from '../../src/records/hall';

export type ScreenState = 'login' | 'hall' | 'entering' | 'battle' | 'leaving';

/** A player at the table, as snapshots and pose packets deliver it. Families add fields of their own. */
export interface RoomMember {
  sessionId: string;
  userId: string;
  nickname: string;
  seat: number;
  balance: string | number;
  power?: number;
  [familyField: string]: unknown;
}

export interface RoomRecord {
  roomId: string;
  epoch: number;
  members: RoomMember[];
  [familyField: string]: unknown;
}

/**
 * What every screen of the web client shares: one record per page, read and written by the files of this folder.
 * State that only the battle, or only one bridge, needs lives with them.
 */
export interface ClientState {
  screen: ScreenState;
  /** Bearer token; kept in memory only. */
  token: string;
  /** User id of the logged-in player. */
  me: string;
  route: RoomScope | undefined;
  room: RoomRecord | undefined;
  currentType: HallRoom | undefined;
  hallData: HallWallet | undefined;
  /** Server time minus the local wall clock, in milliseconds. */
  clockOffset: number;
  /** Sequence number of the last accepted own shot. */
  seq: number;
  /** The player holds the fire control. */
  held: boolean;
  /** Cannon of the first-generation rooms. */
  weapon: number;
  /** The chosen bet. */
  power: number;
  aim: Point;
  stroke: Point;
}

export const initialState = (): ClientState => ({
  screen: 'login',
  token: '',
  me: '',
  route: undefined,
  room: undefined,
  currentType: undefined,
  hallData: undefined,
  clockOffset: 0,
  seq: 0,
  held: false,
  weapon: 6,
  power: 1,
  aim: { x: 640, y: 300 },
  stroke: { x: 500, y: 300 },
});

export const state: ClientState = initialState();
