/*
 * Writes the authority's balances into the game's model and has the seat's display updated. The
 * constructor keeps the model's own setter and clearer and then puts empty functions in place of
 * the writers, so `show` and `empty` go through the kept ones. In game 14003 the own credit also
 * goes to the player info and out as an event.
 */
import { fail } from '../../../../src/primitives';
import type { VoskMember } from '../../../../src/vosk/records';
import { displayBalance } from '../../../../src/vosk/bridge';
import { replaceMember } from '../../../vosk-page/replace';
import type { HostedRoom } from '../room/HostedRoom';

const WRITERS = ['addPureCreditByseat', 'setPureCreditByseat', 'clearPureCreditBySeat', 'clearAllPureCredit'] as const;

interface CreditNews {
  readonly instance: { notify(event: string, value: number): void };
}

/**
 * What the seats own. The game counts along with every shot and award. Here its counting is off, so that nothing but the
 * authority's balances is ever shown.
 */
export class Balances {
  private readonly write: (seat: number, credit: number) => void;
  private readonly clear?: (seat: number) => void;

  constructor(private readonly room: HostedRoom) {
    const { model } = room;
    // Must be read before the loop below, or the empty replacement would be kept and no balance
    // would show. A missing setter fails here, a missing clearer only when a seat is emptied.
    this.write = model.setPureCreditByseat ?? fail('VOSK_MODEL_BALANCE_SETTER');
    this.clear = model.clearPureCreditBySeat;
    for (const name of WRITERS) {
      if (typeof model[name] === 'function') room.undos.add(replaceMember(model, name, () => {}));
    }
  }

  show({ seat, balance }: VoskMember): void {
    const { room } = this;
    const credit = displayBalance(balance);
    // The method was taken off the model, so it needs the model back as its `this`.
    this.write.call(room.model, seat, credit);
    room.main.playerInfoUI.updatePureCreditBySeat(seat);
    if (room.game !== 14003 || !room.isOwn(seat)) return;
    room.info.credit = credit;
    const { UPDATE_PLAYER_CREDIT } = room.script<{ UPDATE_PLAYER_CREDIT: string }>('NetworkEvent', 'GameEvent');
    room.script<CreditNews>('GameEventDispatcher').instance.notify(UPDATE_PLAYER_CREDIT, credit);
  }

  /** The seat's player has left. */
  empty(seat: number): void {
    const clear = this.clear ?? fail('VOSK_MODEL_BALANCE_CLEAR');
    clear.call(this.room.model, seat);
    this.room.main.playerInfoUI.updatePureCreditBySeat(seat);
  }
}
