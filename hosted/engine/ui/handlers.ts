import type { Node } from '../node/node';

/** A script's method that a click or another event calls, as packages name it. */
export interface ClickHandler {
  node: Node | null;
  /** The script's class name. */
  script: string;
  method: string;
  data?: unknown;
}

/** The method gets what the event tells, then the handler's own data. An error in one is reported and stops no other. */
export function callHandlers(handlers: readonly ClickHandler[], ...told: readonly unknown[]): void {
  for (const { node, script, method, data } of handlers.slice()) {
    const found = node?.getComponent(script) as Record<string, unknown> | null | undefined;
    const call = found?.[method];
    if (typeof call !== 'function') continue;
    try {
      call.call(found, ...told, data);
    } catch (error) {
      reportError(error);
    }
  }
}
