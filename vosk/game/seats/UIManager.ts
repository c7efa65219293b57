/*
 * Passes on that a player has left: his seat is set to no player, which shows it as free.
 */
import type { UIManager as HostedUI } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import { Manager } from '../room/Manager';
import { PlayerInfoUI } from './PlayerInfoUI';

export class UIManager extends Manager implements HostedUI {
  /** A player has left. */
  hidePlayerBySeat(seat: number): void {
    PlayerInfoUI.getInstance().setPlayer(seat, undefined);
  }
}
