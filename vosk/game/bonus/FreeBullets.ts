import type { Node } from '../../../hosted/engine';
import { HEIGHT, Layers, turned } from '../room/Layers';
import { addNode } from '../../../hosted/kit/nodes';
import { cannonAt } from '../shots/shot';

export const FREE_MS = 120_000;
const SEATS = [0, 1, 2, 3];
const BAR = { width: 220, height: 22, ahead: 230 };

/** A bar at each seat that runs down while it has free bullets. */
export class FreeBullets {
  /** Active while a seat has some. */
  readonly bars: readonly Node[];
  /** By seat, since when and for how long, in milliseconds of the page's clock. */
  readonly startTime: Record<number, number> = {};
  readonly CD_TIME: Record<number, number> = {};
  private readonly fills: readonly Node[];

  constructor() {
    const { seats } = Layers.getInstance();
    this.bars = SEATS.map((seat) => {
      const { x, y } = turned(cannonAt(seat));
      const bar = addNode(seats, `free ${seat}`, { x, y: y + (y > HEIGHT / 2 ? -BAR.ahead : BAR.ahead) });
      const { width, height } = BAR;
      bar.view.draw.roundRect(-width / 2 - 4, -height / 2 - 4, width + 8, height + 8, 12, { fill: '#04121fc0' });
      bar.active = false;
      return bar;
    });
    this.fills = this.bars.map((bar) => {
      const fill = addNode(bar, 'fill', { x: -BAR.width / 2, y: 0 });
      fill.view.draw.roundRect(0, -BAR.height / 2, BAR.width, BAR.height, 9, { fill: '#ffd23c' });
      return fill;
    });
  }

  begin(seat: number, now: number): void {
    this.startTime[seat] = now;
    this.CD_TIME[seat] = FREE_MS;
    this.bars[seat]!.active = true;
    this.setWidth(1, seat);
  }

  end(seat: number): void {
    this.bars[seat]!.active = false;
  }

  /** A share of the whole bar. */
  setWidth(share: number, seat: number): void {
    this.fills[seat]!.setScale(Math.max(0, share), 1);
  }

  tick(now: number): void {
    for (const seat of SEATS) {
      if (!this.bars[seat]!.active) continue;
      const left = (this.CD_TIME[seat] ?? 0) - (now - (this.startTime[seat] ?? now));
      if (left <= 0) this.end(seat);
      else this.setWidth(left / FREE_MS, seat);
    }
  }
}
