/*
 * Declares one bundle through which its holders reach the same connection, chosen room and newest
 * state. `readonly` fixes the references only: what one holder changes inside them, the others
 * see.
 */
import type { RoomPacket } from '../../../src/records/room-packet';
import type { KeelConnection } from '../KeelConnection';
import type { KeelPlayerApi } from '../KeelPlayerApi';
import type { RoomOperations } from './RoomOperations';
import type { RoomSelection } from './RoomSelection';
import type { RoomStates } from './RoomStates';

/** What the two directions of the gateway share. */
export interface GatewayParts {
  readonly connection: KeelConnection;
  readonly api: KeelPlayerApi;
  readonly selection: RoomSelection;
  readonly operations: RoomOperations;
  readonly states: RoomStates;
  deliver(packet: RoomPacket): void;
}
