import type { Rect } from '../../../engine/index';

/** A part of a room that others don't have to know. Each hook is optional. */
export interface RoomPart {
  /** The safe area and the whole screen have changed, as the room's own stage counts them. */
  layout?(safe: Rect, full: Rect): void;
  /** Once in a frame, on the device's steady clock. */
  tick?(now: number): void;
  /** Play stops: panels close, nothing fires by itself. */
  stop?(): void;
  /** The room ends. Nodes on its layer and its timers go by themselves. */
  dispose?(): void;
}

/** Reports each fault once: a frame loop would tell it sixty times a second. */
export class Faults {
  private readonly told = new Set<string>();

  report(error: unknown): void {
    const words = String(error);
    if (this.told.has(words)) return;
    this.told.add(words);
    reportError(error);
  }

  /** For steps after which others have to follow, whatever happens. */
  guard(step: () => void): void {
    try {
      step();
    } catch (error) {
      this.report(error);
    }
  }
}

/** Parts that work one after the other. One that fails costs its own picture, and no other. */
export class RoomParts<Part extends object = RoomPart> {
  private readonly list: Part[] = [];
  private readonly faults = new Faults();

  add(...parts: readonly Part[]): void {
    this.list.push(...parts);
  }

  each(step: (part: Part) => void): void {
    for (const part of this.list) {
      try {
        step(part);
      } catch (error) {
        this.faults.report(error);
      }
    }
  }
}
