/*
 * Shows large prizes on cards and keeps a queue for each seat, so that one seat's cards follow
 * each other while other seats show theirs meanwhile. `show` queues the work, and the end of each
 * card starts the next.
 */
import type { Node } from '../../../hosted/engine';
import { addNode } from '../../../hosted/kit/nodes';
import { nodeOf } from '../art';
import { coinText } from '../../game/room/amounts';
import { PictureNumber } from '../hud/PictureNumber';
import { play } from '../room/sounds';
import type { Stage } from '../room/Stage';
import type { Cannons } from '../seats/Cannons';

const SECONDS = 2.6;
/** From the cannon towards the middle of the screen. */
const AHEAD = 280;

/** Great prizes on a card before the winner's cannon, one after the other. */
export class Awards {
  private readonly waiting = new Map<number, (() => void)[]>();

  constructor(
    private readonly stage: Stage,
    private readonly cannons: Cannons,
    private readonly later: (seconds: number, work: () => void) => void,
  ) {}

  show(seat: number, amount: number, isOwn: boolean): void {
    const queue = this.waiting.get(seat) ?? [];
    this.waiting.set(seat, queue);
    // The work on show stays at the head of its queue until its time is up. So a length of 1 after
    // the push means that the seat was idle; three prizes at once appear at 0, 2.6 and 5.2
    // seconds.
    queue.push(() => {
      const card = this.card(seat, amount);
      play('award');
      if (isOwn) play(Math.random() < 0.5 ? 'greatCatch1' : 'greatCatch2');
      this.later(SECONDS, () => {
        card.destroy();
        // Must come before the next is read, or the same card would start again.
        queue.shift();
        queue[0]?.();
      });
    });
    if (queue.length === 1) queue[0]!();
  }

  private card(seat: number, amount: number): Node {
    const { x, y } = this.cannons.pivot(seat);
    // Moves towards y = 0 from either side: a pivot at -300 gives -20, one at 300 gives 20.
    const holder = addNode(this.stage.effects, 'award', { x, y: y - Math.sign(y) * AHEAD });
    const card = nodeOf('award');
    if (card) holder.addChild(card);
    card?.setPosition(0, 0);
    new PictureNumber(card?.findByName('coinBg') ?? holder, { x: 0, y: 0 }, 'award', 390, 0.8).text = coinText(amount);
    return holder;
  }
}
