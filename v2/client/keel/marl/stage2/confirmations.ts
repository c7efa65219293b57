import { requireValue } from '../../../../src/primitives';
import type { FeatureCommand } from '../../../../src/records/room-packet';
import { isVariant, kindOf, type Stage2Slot, type Stage2Slots } from './slots';

/** The game's confirmations: a feature has been shown, a circle begins to turn, three pearls are open. */
const COMPLETE = 45;
const START = 52;
const COMPLETE_PEARLS = 57;

export type Confirmation = FeatureCommand<'marl-variant-start' | 'marl-variant-complete'>;

/** What the game confirms of the features, as authority operations; a second press of a button sends nothing. */
export class Confirmations {
  private readonly forwarded = new Set<string>();

  constructor(private readonly slots: Stage2Slots) {}

  command(slot: Stage2Slot, cmd: number, operationId: string): Confirmation | undefined {
    this.requireTurn(slot, cmd);
    const key = `${slot.id}:${cmd}`;
    if (this.forwarded.has(key)) return undefined;
    this.forwarded.add(key);
    const { grantId, ruleVersion } = slot.grant;
    const kind = cmd === START ? 'marl-variant-start' : 'marl-variant-complete';
    return { kind, grantId, ruleVersion, operationId };
  }

  /** A confirmation didn't get through: the next one is sent again. */
  retry({ kind, grantId }: Confirmation): void {
    const slot = this.slots.byGrant(grantId);
    if (!slot) return;
    const complete = kindOf(slot) === 'pearl' ? COMPLETE_PEARLS : COMPLETE;
    this.forwarded.delete(`${slot.id}:${kind === 'marl-variant-start' ? START : complete}`);
  }

  forget({ id }: Stage2Slot): void {
    for (const cmd of [COMPLETE, START, COMPLETE_PEARLS]) this.forwarded.delete(`${id}:${cmd}`);
  }

  clear(): void {
    this.forwarded.clear();
  }

  /** A player plays his circles first to last, and three pearls whenever he likes. */
  private requireTurn(slot: Stage2Slot, cmd: number): void {
    const { grant } = slot;
    if (cmd !== COMPLETE && cmd !== START) {
      const isOrder = kindOf(slot) === 'pearl' && isVariant(grant) && grant.mode === 'special';
      requireValue(isOrder, 'MARL_STAGE2_PEARL_KIND');
      return;
    }
    const first = this.slots.circles().find((circle) => circle.grant.sessionId === grant.sessionId);
    requireValue(first === slot || slot.isUnlisted, 'MARL_STAGE2_CIRCLE_FIFO');
    requireValue(cmd === COMPLETE || kindOf(slot) === 'variant', 'MARL_STAGE2_START_KIND');
  }
}
