/*
 * Sends the targets out of the old sea, in the way that a table row picks by class name. The
 * classes are registered when the module loads, so that emptySea can find one by that name and use
 * a single instance for all nodes. A target in view gets a tween on its body and ON_PLAY_DONE when
 * the time is up.
 */
import { tween, type Node } from '../../../../../../hosted/engine';
import { SymbolEvent } from '../../battle/targets/events';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { partsOf } from '../../battle/targets/swimming';
import { JsUtil, notify, registerClasses } from '../../framework/mvc';
import { SymbolTableEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';

/** How targets leave when the sea changes. */
interface Leaving {
  leave(body: Node, seconds: number): void;
}

const EASING = { easing: 'quadIn' } as const;
const swept = (way: { readonly x?: number; readonly z?: number }) =>
  class implements Leaving {
    leave(body: Node, seconds: number): void {
      // Adds to where each body is, so one at x 500 ends at -1400 and the targets keep their
      // distances.
      tween(body).by(seconds, { worldPosition: way }, EASING).start();
    }
  };

class DispearSymbolWave implements Leaving {
  leave(body: Node, seconds: number): void {
    tween(body)
      .to(seconds, { scale: { x: 0, y: 0, z: 0 } }, EASING)
      .start();
  }
}

registerClasses({
  RightToLeftSymbolWave: swept({ x: -1900 }),
  DownToUpSymbolWave: swept({ z: -1500 }),
  DispearSymbolWave,
});

const SECONDS = 1.8;

/** The old sea takes along all that swims in it. Nothing moves the boss. */
export function emptySea(): void {
  const way = tables().getSymbolWaveTableData(tables().getSymbolWaveConfigTableData().symbolStrategy);
  const Way = way && JsUtil.getClassByName<Leaving>(way.className);
  // Without a row or a class of that name, all targets stay as they are.
  if (!Way) return;
  const leaving = new Way();
  // Goes over a copy, so that listeners may change the map meanwhile.
  for (const node of Array.from(SymbolProxy.getInstance().getSymbolMap().values())) {
    const { symbol, feature } = partsOf(node);
    const { id, enumName } = symbol.getSymbolTableData();
    const body = node.getChildByName(enumName);
    if (id === SymbolTableEnum.Symbol_100 || symbol.isDeath()) continue;
    // Those who haven't come yet won't.
    if (!body || !node.active) notify(SymbolEvent.ON_PLAY_DONE, node);
    else {
      leaving.leave(body, SECONDS);
      // A target may die within these 1.8 seconds, so it is asked again.
      feature.scheduleOnce(() => !symbol.isDeath() && notify(SymbolEvent.ON_PLAY_DONE, node), SECONDS);
    }
  }
}
