/*
 * Keeps one cannon view for each taken seat and finds it by seat or by player. A battle's begin
 * builds the views from the seat data, and afterwards the mediator turns seat events into add,
 * remove and change. The scene's layer component reports itself on load and supplies the places,
 * whose order on the screen depends on the player's own seat. Views hang below those places, so
 * nothing can be added without a layer.
 */
import { Component, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { CSProtocolEvent } from '../../protocol/events';
import { whileInBattle } from '../BattleProxy';
import { LayeredProxy } from '../LayeredProxy';
import { SeatEvent } from '../seats/events';
import { SeatPosUtil } from '../seats/positions';
import type { SeatData } from '../seats/SeatData';
import { SeatProxy } from '../seats/SeatProxy';
import { FortEvent } from './events';
import { FortViewObject } from './FortViewObject';

/** Holds a node for each place where a cannon may stand, from left to right. */
export class FortLayerComponent extends Component {
  override onLoad(): void {
    FortProxy.getInstance().setLayer(this);
  }

  override onDestroy(): void {
    FortProxy.getInstance().onLayerDestroy(this);
  }

  getRoot(): Node {
    return this.node;
  }

  getFortArray(): readonly Node[] {
    return this.node.children;
  }
}

/** The cannons of all who sit in the room. */
export class FortProxy extends LayeredProxy<FortLayerComponent> {
  static override readonly NAME = 'FortProxy';

  private readonly views = new Map<number, FortViewObject>();

  protected override begin(): void {
    // The indexes of the places serve as seat numbers here, so there are as many seats to ask for
    // as places. Empty seats are skipped.
    for (const seatId of this.layer!.getFortArray().keys()) {
      const seat = SeatProxy.getInstance().getSeatDataBySeatId(seatId);
      if (seat) this.add(seat);
    }
  }

  protected override end(): void {
    // The keys are copied first, because remove takes entries out of the map.
    for (const seatId of Array.from(this.views.keys())) this.remove(seatId);
  }

  getSelfSeatID(): number {
    // -1 stands for no own seat yet, and the lookup by seat then finds no view.
    return SeatProxy.getInstance().selfSeatID ?? -1;
  }

  /** Nothing for a seat where nobody sits. */
  getViewObject(seatId: number): FortViewObject | undefined {
    return this.views.get(seatId);
  }

  getViewObjByPlayerID(playerId: number): FortViewObject | undefined {
    return this.views.get(SeatProxy.getInstance().getSeatIdByPlayerId(playerId) ?? -1);
  }

  /** The player's own cannon is being changed. */
  isChangingFort(): boolean {
    return this.getViewObject(this.getSelfSeatID())?.isChangingFort ?? false;
  }

  /** The place of a seat, also of an empty one. */
  getPlace(seatId: number): Node | undefined {
    // A seat number isn't an index into the places: it is first converted with the own seat as
    // reference.
    return this.layer?.getFortArray()[SeatPosUtil.getUIPosition(this.getSelfSeatID(), seatId)];
  }

  add(seat: SeatData): void {
    const root = this.getPlace(seat.seatId);
    if (!this.activity || !root) return;
    // A seat that is added again loses its former cannon first, or the old nodes would stay at the
    // place.
    this.remove(seat.seatId);
    const view = new FortViewObject(seat, root);
    this.views.set(seat.seatId, view);
    // Sent after the view is in the map, so listeners can already find it by its seat.
    if (seat.isSelf) notify(FortEvent.SET_SELF_VIEW_OBJECT, view);
  }

  remove(seatId: number): void {
    this.views.get(seatId)?.disable();
    this.views.delete(seatId);
  }
}

export class FortMediator extends RootMediator {
  static override readonly NAME = 'FortMediator';

  override registerNotification(): EventMap {
    const forts = () => FortProxy.getInstance();
    return {
      ...whileInBattle(forts),
      [SeatEvent.ADD_OTHER_SEAT_DATA_DONE]: (seat: SeatData) => forts().add(seat),
      [SeatEvent.DELETE_OTHER_SEAT_DATA_DONE]: ({ seatId }: SeatData) => forts().remove(seatId),
      // The event brings just the seat number: the view reads the new cannon's id from the seat
      // data it holds.
      [SeatEvent.ON_FORT_ID_CHANGED]: (seatId: number) => forts().getViewObject(seatId)?.change(),
      // The own one turns at once: its shot follows when the server has heard of it.
      [CSProtocolEvent.FIRE]: (rotation: number) => forts().getViewObject(forts().getSelfSeatID())?.turn(rotation),
    };
  }
}

script('FortProxy', { FortLayerComponent });
