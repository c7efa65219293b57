/*
 * Connects notifications to SymbolProxy, which does the work of adding, moving, hitting and
 * removing targets. Announcing a coming target is left to the billboard function instead.
 */
import type { Node } from '../../../../../../hosted/engine';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { ProtocolEvent } from '../../protocol/events';
import type { SCSyncProtocolData } from '../../protocol/sync';
import { SceneEvent } from '../../scene/events';
import { whileInBattle } from '../BattleProxy';
import { announce } from './billboards';
import { SymbolEvent } from './events';
import type { SymbolData } from './SymbolData';
import { SymbolProxy } from './SymbolProxy';

export class SymbolMediator extends RootMediator {
  static override readonly NAME = 'SymbolMediator';

  override registerNotification(): EventMap {
    // A function rather than an instance, so the handlers below ask for the proxy when a
    // notification arrives, not while the map is built.
    const symbols = () => SymbolProxy.getInstance();
    return {
      ...whileInBattle(symbols),
      // Entries written after the spread replace one of the same event name in it.
      [SceneEvent.ENTER_BATTLE_FRAME]: (seconds: number) => symbols().update(seconds),
      [ProtocolEvent.ON_SET_SC_SYNC_DONE]: (sync: SCSyncProtocolData) => symbols().onSCSyncDone(sync),
      [SymbolEvent.PLAY]: (data: SymbolData) => symbols().play(data),
      [SymbolEvent.ON_PLAY_DONE]: (node: Node) => symbols().playDone(node),
      [SymbolEvent.MODIFY_READY_GO_IN_SYMBOL]: announce,
      [SymbolEvent.CLEAN_ALL]: () => symbols().cleanAll(),
    };
  }
}
