/*
 * Puts a board with name, bet and cash on the screen for each taken seat. Boards are made when a
 * battle begins or somebody sits down, and are found by seat number. FortProxy says where the
 * seat's cannon stands, so boards need its layer but not the cannons themselves. Later events only
 * rewrite the bet and the cash, with the seat data as the source.
 */
import { Label, UIOpacity, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import type { SCFireProtocolData } from '../../protocol/ProtocolProxy';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { getBetString, getCreditString } from '../../util/numbers';
import { TolmoUtil } from '../../util/TolmoUtil';
import { whileInBattle } from '../BattleProxy';
import { layerOf, LayeredProxy } from '../LayeredProxy';
import { SeatEvent } from '../seats/events';
import type { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { FortProxy } from './FortProxy';

const ART = 'PlayerInfo';
/** On the screen, below all cannons. */
const Y = -286;
const SEE_THROUGH = 150;

/** Who sits at each cannon, his bet, and what he has. */
export class PlayerInfoProxy extends LayeredProxy {
  static override readonly NAME = 'PlayerInfoProxy';
  private readonly boards = new Map<number, Node>();

  protected override begin(): void {
    const { playerCountInRoom } = tables().getConfigTableData();
    for (let seatId = 0; seatId < playerCountInRoom; seatId++) {
      const seat = SeatProxy.getInstance().getSeatDataBySeatId(seatId);
      if (seat) this.add(seat);
    }
  }

  protected override end(): void {
    // Works on a copy of the keys, as each step deletes one from the map.
    for (const seatId of Array.from(this.boards.keys())) this.remove(seatId);
  }

  add(seat: SeatData): void {
    // Comes before all checks, so a repeated add never leaves two boards for one seat.
    this.remove(seat.seatId);
    const place = FortProxy.getInstance().getPlace(seat.seatId);
    // Outside a battle, or without a place for the seat, no board is made.
    const board = this.activity && place && TolmoUtil.createPrefabNode(ART, this.layer!.layer);
    if (!board) return;
    board.active = true;
    // Only x follows the cannon, converted from the sea to the screen; the height is the same for
    // all boards.
    board.setPosition(CanvasUtil.getVecPosition(place).x, Y);
    this.layer!.addChild(board);
    this.boards.set(seat.seatId, board);
    this.write(board, 'Name', seat.playerName);
    const { betIsAlphaByOther, cashIsAlphaByOther } = tables().getCashInfoConfigTableData();
    // Table settings can make the bet and the cash of others fainter, each on its own. The
    // player's own board stays as it is.
    if (!seat.isSelf && betIsAlphaByOther) this.fade(board, 'BetBoard');
    if (!seat.isSelf && cashIsAlphaByOther) this.fade(board, 'CashBoard');
    // The board must already be in the map, because refresh looks it up there to fill in the
    // numbers.
    this.refresh(seat.seatId);
  }

  private write(board: Node, name: string, text: string): void {
    // A board without such a label is left as it is.
    const label = board.findByName(name)?.getComponent(Label);
    if (label) label.string = text;
  }

  private fade(board: Node, name: string): void {
    const node = board.findByName(name);
    // Adds a new component each time, which suits a board that add has just created.
    if (node) node.addComponent(UIOpacity).opacity = SEE_THROUGH;
  }

  refresh(seatId: number | undefined): void {
    // An unknown player has no seat number: -1 then finds no board, and nothing is written.
    const board = this.boards.get(seatId ?? -1);
    const seat = SeatProxy.getInstance().getSeatDataBySeatId(seatId ?? -1);
    if (!board || !seat) return;
    this.write(board, 'Bet', getBetString(seat.bet));
    // Shows the credit that the client reckons with, which has an event of its own for its
    // changes.
    this.write(board, 'Cash', getCreditString(seat.getClientCreditCent()));
  }

  remove(seatId: number): void {
    // Does nothing for a seat without a board, so add can call it every time.
    this.boards.get(seatId)?.destroy();
    this.boards.delete(seatId);
  }
}

export class PlayerInfoMediator extends RootMediator {
  static override readonly NAME = 'PlayerInfoMediator';

  override registerNotification(): EventMap {
    const info = () => PlayerInfoProxy.getInstance();
    // Takes just the number from the seat data, and refresh reads the current values again.
    const refresh = ({ seatId }: SeatData) => info().refresh(seatId);
    return {
      ...whileInBattle(info),
      [SeatEvent.ADD_OTHER_SEAT_DATA_DONE]: (seat: SeatData) => info().add(seat),
      [SeatEvent.DELETE_OTHER_SEAT_DATA_DONE]: ({ seatId }: SeatData) => info().remove(seatId),
      // This event brings the bare seat number, unlike the bet events with their whole seat.
      [SeatEvent.ON_CLIENT_CREDIT_CHANGED]: (seatId: number) => info().refresh(seatId),
      [SeatEvent.ON_BET_CHANGED]: refresh,
      [SeatEvent.ON_BET_DIRECT_CHANGED]: refresh,
      // Others' bets are told by their shots.
      [ProtocolEvent.ON_SET_SC_FIRE_DONE]: ({ iPlayerID }: SCFireProtocolData) =>
        info().refresh(SeatProxy.getInstance().getSeatIdByPlayerId(iPlayerID)),
    };
  }
}

export class PlayerInfoLayerComponent extends layerOf(() => PlayerInfoProxy.getInstance()) {}

script('PlayerInfo', { PlayerInfoLayerComponent });
