/*
 * Draws what the whole table sees of bonus games: panels and scratch cards of the other seats, and
 * boards for criticals and free grants that have ended, the player's own among them. `special`
 * sorts each change by seat, kind and phase. Critical and magazine boards are handed to
 * `prizes.animate` and not kept here; panels and cards are kept by special id, and `tick` drives
 * them until they are over.
 */
import { moneyText } from '../../../../src/numeric/money';
import { MIRROR7011_CRITICAL_SIZE } from '../../../../src/mirror7011/reward-effects';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { list } from '../../../../src/packages/model/records';
import {
  isM7011OtherPanel,
  M7011OtherPanel,
  mountM7011OtherScratch,
  mountM7011TableCritical,
  mountM7011TableMagazine,
} from '../../art';
import type { Prizes } from '../catches/Prizes';
import { SCENE } from '../M7011Layers';
import type { M7011Part } from '../M7011Part';
import type { M7011Table } from '../M7011Table';
import { paysCash } from '../sea/Ombrel';
import { placeOf } from './place-of';

type Scratch = ReturnType<typeof mountM7011OtherScratch>;

/**
 * Where a critical is shown if its result holds no valid position.
 */
const SOMEWHERE = { x: 480, y: 100, z: -400 };
const MAGAZINE_Y = 445;
const SCRATCH_MS = 5000;

/** Boards that all at the table see: what was won at once, and what the other players' bonus games do. */
export class TableBoards implements M7011Part {
  private readonly panels = new Map<string, M7011OtherPanel>();
  /**
   * `until` is undefined while the card is undecided, and then holds the time at which it goes
   * away.
   */
  private readonly cards = new Map<string, { readonly card: Scratch; until: number | undefined }>();

  constructor(
    private readonly table: M7011Table,
    private readonly prizes: Prizes,
    private readonly across: readonly number[],
  ) {}

  special({ value }: Mirror7011SpecialChange): void {
    const isOwn = value.ownerSeat === this.table.ownSeat;
    // The player's own cards and panels are skipped, as `ScratchCards` and `OwnPanels` show them.
    // A critical that pays cash gets no board here either.
    if (!isOwn && value.kind === 'scratch') this.showCard(value);
    else if (!isOwn && isM7011OtherPanel(value.kind)) this.showPanel(value, value.kind);
    else if (value.phase === 'ended' && value.kind === 'critical' && !paysCash(value)) this.showCritical(value, isOwn);
    else if (value.phase === 'ended' && value.kind === 'free-grant') this.showMagazine(value, isOwn);
  }

  private seatX(seat: number): number {
    // A seat without an entry gets the middle of the scene.
    return this.across[seat] ?? SCENE.width / 2;
  }

  private showCritical({ sourceResult, totalReward }: Mirror7011Special, isOwn: boolean): void {
    const { art, layers, boards } = this.table;
    const point = art.camera.project(placeOf(sourceResult.position) ?? SOMEWHERE);
    // A place that the camera can't project gets no board.
    if (!point) return;
    // The board is mounted at the point that the callback receives, which need not be the
    // projected one. Own and other boards ask for different sizes.
    const board = boards.put(point, MIRROR7011_CRITICAL_SIZE[isOwn ? 'own' : 'other'], ({ x, y }) =>
      mountM7011TableCritical(layers.effect, art, moneyText(totalReward), x, y, isOwn),
    );
    this.play(board);
  }

  private showMagazine({ sourceResult, ownerSeat }: Mirror7011Special, isOwn: boolean): void {
    const { art, layers } = this.table;
    const { grantedCount } = sourceResult;
    // A count that isn't a whole number leaves the board without words, instead of writing
    // "undefined" on it.
    const words = Number.isSafeInteger(grantedCount) ? String(grantedCount as number) : '';
    const [x, y] = isOwn ? [SCENE.width / 2, SCENE.height / 2] : [this.seatX(ownerSeat), MAGAZINE_Y];
    this.play(mountM7011TableMagazine(layers.effect, art, words, x, y, isOwn));
  }

  private play({ node, duration, update }: ReturnType<typeof mountM7011TableCritical>): void {
    // Sets the first pose before the animation takes over, so the board isn't seen unposed.
    update(0);
    this.prizes.animate(node, duration, update);
  }

  private showPanel(special: Mirror7011Special, kind: Parameters<typeof isM7011OtherPanel>[0]): void {
    const { art, layers, host } = this.table;
    const known = this.panels.get(special.id);
    // Later changes go to the panel that is there already. A second one for the same id would lie
    // on top of it.
    if (known) known.observe(special);
    else if (isM7011OtherPanel(kind)) {
      const x = this.seatX(special.ownerSeat);
      const panel = new M7011OtherPanel(layers.effect, art, kind, special, x, host.time.now(), 10_000);
      this.panels.set(special.id, panel);
    }
  }

  private showCard(special: Mirror7011Special): void {
    const { art, layers, host } = this.table;
    const { id, phase, stages, sourceResult, ownerSeat } = special;
    let row = this.cards.get(id);
    if (!row) {
      const type = Number(sourceResult.cardType);
      row = { card: mountM7011OtherScratch(layers.effect, art, type, this.seatX(ownerSeat)), until: undefined };
      this.cards.set(id, row);
    }
    // The result is shown once. Another change after the end would otherwise show it again and
    // push `until` further out.
    if (phase !== 'ended' || row.until !== undefined) return;
    // A list in the result goes first, less what isn't a whole number: 2, "x", 5 gives 2 and 5.
    // Without a list each stage gives its choice, or its default if none was made.
    const won = Array.isArray(sourceResult.awardIndex)
      ? list(sourceResult.awardIndex).filter((cell) => Number.isInteger(cell))
      : stages.map(({ choice, defaultChoice }) => choice ?? defaultChoice);
    row.card.show(won as number[], special, 10_000);
    row.until = host.time.now() + SCRATCH_MS;
  }

  tick(frame: number): void {
    const { specials } = this.table;
    for (const [id, panel] of this.panels) {
      panel.tick(frame, specials.get(id) !== undefined);
      // Deleting the current entry while walking a Map doesn't make the loop miss the others.
      if (panel.node.destroyed) this.panels.delete(id);
    }
    for (const [id, { card, until }] of this.cards) {
      // An undecided card goes when its special leaves the table. A decided one stays its full
      // time even if the special is gone: shown at 12000, it goes at 17000.
      const isOver = until === undefined ? !specials.get(id) : frame >= until;
      if (isOver) {
        card.dispose();
        this.cards.delete(id);
      } else card.update(frame);
    }
  }
}
