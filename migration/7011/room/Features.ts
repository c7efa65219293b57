/*
 * Passes the room's snapshots, events and results on to the views of special games, bowls and
 * range attacks. The specials are taken from the message itself, while the bowls' view is given
 * the source states of the model as it stands at that moment. Both views join the blockers of the
 * controls, so either can hold back the player's fire.
 */
import type { Mirror7011BattleEvent } from '../../../v2/src/mirror7011/records';
import { MIRROR7011_OWNED_RULES } from '../../../v2/src/mirror7011';
import { isRecord, type Fields } from '../../../v2/src/primitives';
import type { Controls } from './Controls';
import { Mirror7011OwnedView } from './owned/OwnedView';
import type { RoomParts } from './parts';
import { Mirror7011RangeView } from './RangeView';
import { Mirror7011SpecialView } from './specials/SpecialView';

/** What the room has besides fish and shots: bonus games, bowls and jackpots, and the circle of a range attack. */
export class Features {
  readonly specials: Mirror7011SpecialView;
  readonly range: Mirror7011RangeView;
  /** Only under the rules that have bowls. */
  readonly owned: Mirror7011OwnedView | undefined;
  /** What is older has been played already. */
  private readonly since: number;

  constructor(
    private readonly parts: RoomParts,
    controls: Controls,
  ) {
    const { model } = parts;
    const { hand, blockers } = controls;
    // Fixed at this moment and never moved on: takeEvent measures each event against it.
    this.since = model.at;
    this.range = new Mirror7011RangeView(parts);
    this.specials = new Mirror7011SpecialView(parts, { stopFire: hand.stop, panelStart: controls.closeMenus });
    blockers.add(this.specials);
    // Without such a state owned stays undefined, which is why the later calls to it are optional.
    if (!model.sourceStates.some(({ ruleVersion }) => ruleVersion === MIRROR7011_OWNED_RULES)) return;
    const owned: Mirror7011OwnedView = new Mirror7011OwnedView(parts, {
      // It names itself as the one that asks, so its own blocking doesn't forbid the choice it
      // offers.
      allowChoice: () => controls.isFree(owned),
      stopFire: hand.stop,
      observe: (specials) => this.specials.observe(specials),
    });
    this.owned = owned;
    blockers.add(owned);
  }

  begin(): void {
    const { model } = this.parts;
    this.specials.snapshot(model.init.snapshot.specials ?? []);
    this.owned?.receive(model.sourceStates);
  }

  async loadLate(): Promise<void> {
    await this.parts.reports.optional('MIRROR7011_OWNED_ART', async () => this.owned?.load());
  }

  takeState(specials: unknown): void {
    this.specials.snapshot(specials ?? []);
    this.owned?.receive(this.parts.model.sourceStates);
  }

  takeEvent({ at, specials = [], range, ownedPayment, seat }: Mirror7011BattleEvent): void {
    const isPast = at <= this.since;
    // Of what is past, only the end of symbol 100 is left out. With since at 5000, such an end at
    // 5000 is dropped and one at 5001 passes; other symbols and phases pass at either time.
    this.specials.observe(specials.filter(({ symbolId, phase }) => !(isPast && symbolId === 100 && phase === 'ended')));
    if (range) this.range.show(range);
    if (ownedPayment && seat === this.parts.selfSeat) this.owned?.payment(ownedPayment);
    this.owned?.receive(this.parts.model.sourceStates);
  }

  /** The answer to a choice. */
  takeResult({ operationId, result, error }: Fields): void {
    if (error !== undefined && error !== null) this.parts.reports.add(`SPECIAL:${String(error)}`);
    // The bowls' view looks first, and only what it doesn't claim goes on to the specials.
    if (this.owned?.result(operationId, result, error)) return;
    this.specials.result(String(operationId), error);
    if (isRecord(result) && result.state) this.specials.observe([result.state]);
  }

  tick(): void {
    const { reports } = this.parts;
    // Each in its own attempt, so that one view's failure leaves the others their frame.
    reports.attempt('MIRROR7011_SPECIAL_FRAME', () => this.specials.tick());
    reports.attempt('MIRROR7011_OWNED_FRAME', () => this.owned?.tick());
    reports.attempt('MIRROR7011_RANGE_FRAME', () => this.range.tick());
  }

  dispose(): void {
    this.specials.dispose();
  }
}
