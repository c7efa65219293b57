import { Component, find, UITransform, type Node } from '../../../../../hosted/engine';
import { Logger } from './Logger';
import { NumberUtil } from './numbers';

/** A component by whose timers somebody waits. */
type Waiting = Component & { scheduleMap?: Record<string, (() => void) | undefined> };

export const GameUtil = {
  clone<Value>(value: Value): Value {
    try {
      return JSON.parse(JSON.stringify(value)) as Value;
    } catch {
      Logger.w('GameUtil::clone error.');
      return value;
    }
  },

  /** Waits by the game's own time. Under its key it can be called off, and then never ends. */
  wait(seconds = 0, component: Waiting | null = find('Canvas')?.getComponent(Component) ?? null, key?: string) {
    return new Promise<void>((resolve) => {
      if (!component) return resolve();
      const done = () => {
        if (key !== undefined && component.scheduleMap) component.scheduleMap[key] = undefined;
        resolve();
      };
      component.scheduleOnce(done, seconds);
      if (key === undefined) return undefined;
      component.scheduleMap ??= {};
      component.scheduleMap[key] = () => component.unschedule(done);
      return undefined;
    });
  },

  /** How much smaller a node has to be for its width to fit. */
  adjustLimitWidth(node: Node, limit: number, apply = true): number {
    const width = node.getComponent(UITransform)?.width ?? 0;
    const scale = limit <= 0 || width < limit ? 1 : Math.round(NumberUtil.division(limit, width) * 1000) / 1000;
    if (apply) node.setScale(scale, scale, 1);
    return scale;
  },

  isUndefinedOrNull: (value: unknown): value is undefined | null => value === undefined || value === null,
};
