/*
 * Lists the room's bets and seats for registration; the bets have no mediator, as the seats'
 * mediator serves both.
 */
import type { Installations, Registrations } from '../../framework/modules';
import { RoomBetProxy } from './RoomBetProxy';
import { SeatMediator, SeatProxy } from './SeatProxy';

export const REGISTRATIONS: Registrations = {
  RegisterRoomBetCommand: { proxy: RoomBetProxy },
  RegisterSeatCommand: { proxy: SeatProxy, mediator: SeatMediator },
};

export const INSTALLATIONS: Installations = {};
