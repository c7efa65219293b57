import { between, oneOf } from '../../authority/random';
import type { Point } from '../../engine/index';
import { appScreen } from '../../v2/native-client/page/app-screen';
import { stopFiring } from '../../v2/src/hand/hand';
import { familyOf } from '../../v2/src/primitives/sources';
import { PYM_DRILL } from '../../v2/src/pym/weapons';
import { shownFish } from './neighbours';
import { screen } from './screen';
import type { Table } from './table';
import { UnseenWins } from './UnseenWins';
import { trueTime } from './true-time';

/** He waits so long before he looks why his cannon is silent. */
const PATIENCE_MS = 1500;
/** The first family's pages fire while he presses. */
const PRESS_MS = 400;
/** A game that he has won may end his fire until then. */
const LONGEST_GAME_MS = 30_000;

/** No buttons lie there. */
const isFree = ({ x, y }: Point): boolean => x > 150 && x < 1100 && y > 80 && y < 560;

/** Plays as people do, and notices what takes his cannon out of his hands. */
export class Player {
  readonly noticed = new Set<string>();
  readonly wins;
  /** How far the coins of his wins have stood from their place. */
  farthestCoins = 0;
  /** The buttons of the room itself. Others belong to games that he has won. */
  private readonly usual = new Set(appScreen().buttons.map(({ caption }) => caption));
  private lastEvent = 0;
  private prey = '';
  private wonAt = -Infinity;
  private wasFiring = false;
  private pressedAt = -Infinity;
  private readonly drill;

  constructor(private readonly table: Table) {
    this.wins = new UnseenWins(8 * table.played.bets[0]!);
    this.drill = familyOf(table.options.sourceId) === 'pym' ? PYM_DRILL : undefined;
  }

  /** Taps on fish several times a second, and takes part in whatever he wins. */
  async tap(ms: number): Promise<void> {
    const { random } = this.table;
    for (const end = trueTime() + ms; trueTime() < end;) {
      await this.press((random() < 0.2 && this.offer()) || this.fish());
      await this.wait(between(random, 0, 100));
    }
  }

  /** Lets his cannon fire by itself, and touches nothing before it is silent. `starts`: the buttons for that, in their order. */
  async watch(ms: number, starts: readonly string[]): Promise<void> {
    const { table } = this;
    starts.forEach((caption) => this.usual.add(caption));
    let [shot, since] = [0, -Infinity];
    for (const end = trueTime() + ms; trueTime() < end; await this.wait()) {
      await this.chase();
      const { lastSeq } = table.seat;
      if (lastSeq !== shot) [shot, since] = [lastSeq, trueTime()];
      if (trueTime() < since + PATIENCE_MS) continue;
      since = trueTime();
      const offer = this.offer();
      if (offer) await this.press(offer);
      if (!this.isFiring) for (const caption of starts) await this.pressButton(caption);
      await this.press(this.fish());
    }
  }

  /** Fires no more, and ends the games that he has won. */
  async rest(): Promise<void> {
    stopFiring(this.table.hand);
    this.wasFiring = false;
    const offer = this.offer();
    if (offer) await this.press(offer);
    await this.wait(1000);
  }

  async pressButton(caption: string): Promise<void> {
    const button = appScreen().buttons.find((each) => each.caption === caption);
    if (button) await this.press(button);
    await this.wait(300);
  }

  private offer(): Point | undefined {
    const offers = appScreen().buttons.filter(({ caption }) => !this.usual.has(caption));
    return offers.length > 0 ? oneOf(this.table.random, offers) : undefined;
  }

  /** Locks the fish that the room shows, as soon as he sees it. */
  private async chase(): Promise<void> {
    const { hand, played, view } = this.table;
    const prey = hand.isLocking ? shownFish(played) : undefined;
    const at = prey && prey.id !== this.prey ? view.place(prey.id) : undefined;
    if (!at || !isFree(at)) return;
    this.prey = prey!.id;
    await this.press(at);
  }

  /** Where one swims, as far as no buttons lie there. */
  private fish(): Point {
    const { random, view } = this.table;
    const free = view.fish().filter(isFree);
    return free.length > 0 ? oneOf(random, free) : { x: between(random, 200, 1000), y: between(random, 100, 500) };
  }

  private async press(at: Point): Promise<void> {
    this.pressedAt = trueTime();
    screen.down(at);
    await this.wait(this.table.options.page && PRESS_MS);
    screen.up(at);
    // What he has ended himself isn't worth a word.
    this.wasFiring = false;
  }

  private async wait(ms = 0): Promise<void> {
    const end = trueTime() + ms;
    do {
      await this.table.frame();
      this.look();
    } while (trueTime() < end);
  }

  /** Automatic fire is on, or a lock that goes on from fish to fish. */
  private get isFiring(): boolean {
    const { isAutomatic, isLocking, rules, last } = this.table.hand;
    return isAutomatic || (isLocking && rules.lockGoesOn && last !== undefined);
  }

  private look(): void {
    const { table, isFiring } = this;
    this.wins.look(table.seat.purse, table.view.units());
    this.farthestCoins = Math.max(this.farthestCoins, table.view.coins?.() ?? 0);
    this.followCatches();
    const isPlain = trueTime() > this.wonAt + LONGEST_GAME_MS;
    if (this.wasFiring && !isFiring && isPlain) this.noticed.add('a plain catch has ended his fire');
    this.wasFiring = isFiring;
    const isGone = [...table.played.shots].some(({ weapon, launchedAt }) => {
      const isWon = weapon.grantId !== undefined && weapon.type === this.drill;
      return isWon && launchedAt > this.wonAt && this.wonAt > this.pressedAt;
    });
    if (isGone) this.noticed.add('a drill that he was to aim has gone off by itself');
  }

  private followCatches(): void {
    const { played, seat } = this.table;
    for (const { eventSeq, captured, sessionId, symbolId, grant, sourceFeature } of played.events) {
      if (eventSeq <= this.lastEvent) continue;
      this.lastEvent = eventSeq;
      if (!captured || sessionId !== seat.sessionId) continue;
      const species = played.rules.species.find((each) => each.symbolId === symbolId);
      if (grant || sourceFeature || species?.shows) this.wonAt = trueTime();
    }
  }
}
