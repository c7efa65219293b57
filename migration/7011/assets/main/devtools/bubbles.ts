import type { Node } from '../../../../../hosted/engine';
import { BubbleEffectEvent, BubbleEffectManager, type BubbleEffectConfig } from '../effects/sea/bubbles';

/** Looks seldom, and shows few. */
export const createDebugBubbleManager = (): BubbleEffectManager =>
  new BubbleEffectManager({ debugMode: true, watcherCheckInterval: 200, maxConcurrentEffects: 10 });

const QUICK = { debugMode: true, maxConcurrentEffects: 30, defaultLoopDelay: 1, watcherCheckInterval: 50 };

/** Lets the bubbles of a background rise below a node, until the manager's `stopBubbleLoops` or `destroy`. */
export function quickStartBubbleEffect(
  parent: Node,
  places: Node | null,
  effects: Node | null,
  backgroundId: number,
  config: Partial<BubbleEffectConfig> = QUICK,
): BubbleEffectManager {
  const manager = new BubbleEffectManager(config);
  manager.getEventEmitter().on(BubbleEffectEvent.ERROR_OCCURRED, ({ data }) => console.error('發生錯誤:', data));
  manager.init(parent);
  manager.setPosRoot(places);
  manager.setEffectRoot(effects);
  manager.setTableID(backgroundId);
  manager.startBubbleLoops();
  return manager;
}
