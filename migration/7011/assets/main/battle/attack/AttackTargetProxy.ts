/*
 * Remembers a target node per seat and passes changes on to the lock sign. SET_SYMBOL_TARGET ends
 * in setTarget(), where an aim without a node clears the seat's entry. The map is emptied when the
 * battle part ends.
 */
import type { Node } from '../../../../../../hosted/engine';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { BattleProxy, whileInBattle } from '../BattleProxy';
import { AttackLockSignEvent, AttackTargetEvent, type AttackTargetObj } from './events';

/** Which target each seat aims at. */
export class AttackTargetProxy extends BattleProxy {
  static override readonly NAME = 'AttackTargetProxy';

  private readonly targets = new Map<number, Node>();

  protected override end(): void {
    this.targets.clear();
  }

  getTarget(seatId: number): Node | undefined {
    return this.targets.get(seatId);
  }

  setTarget(aim: AttackTargetObj): void {
    const { seatId, node } = aim;
    // The map changes before the notice goes out, so a listener that calls getTarget() finds the
    // new state. Aims of all seats are passed on; the lock sign picks out the player's own.
    if (node) this.targets.set(seatId, node);
    else this.targets.delete(seatId);
    if (node) notify(AttackLockSignEvent.SET_TARGET, aim);
    else notify(AttackLockSignEvent.DELETE_TARGET, seatId);
  }
}

export class AttackTargetMediator extends RootMediator {
  static override readonly NAME = 'AttackTargetMediator';

  override registerNotification(): EventMap {
    const targets = () => AttackTargetProxy.getInstance();
    return {
      ...whileInBattle(targets),
      [AttackTargetEvent.SET_SYMBOL_TARGET]: (aim: AttackTargetObj) => targets().setTarget(aim),
    };
  }
}
