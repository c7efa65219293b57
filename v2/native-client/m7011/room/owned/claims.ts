import { BOWL_TRIES, bowlOfferKey, hasBowlOfferChanged } from '../../../../src/mirror7011/bowl-offer';
import type { Mirror7011SourceState } from '../../../../src/mirror7011/source-state';
import { RecentMap } from '../../../../src/projection/recent';
import type { M7011Table } from '../M7011Table';
import type { Choices } from '../specials/Choices';

/** The player's bowls, in the order in which he may choose them. */
export const BOWLS = ['fa', 'cai'] as const;
const MOST_CLAIMS = 512;
const LOOK_MS = 100;

type Offer = Pick<
  Mirror7011SourceState,
  'claimId' | 'claimRevision' | 'claimRoute' | 'faBudgetUnits' | 'caiBudgetUnits'
>;

/** Whether the authority offers a bowl. */
export function isOffered(state: Offer | undefined, bowl: number): boolean {
  const name = BOWLS[bowl];
  if (!state?.claimId || state.claimRevision === undefined || !name) return false;
  return (state.claimRoute === 'dual' || state.claimRoute === name) && state[`${name}BudgetUnits`] !== '0';
}

/** What the player may take from his bowls, and what he has taken. */
export class Claims {
  private readonly taken = new RecentMap<string, true>(MOST_CLAIMS);
  /** The authority has refused it: it may be tried again, but holds up nothing. */
  private refused = '';

  constructor(
    private readonly table: M7011Table,
    private readonly choices: Choices,
  ) {}

  canTake(bowl: number): boolean {
    const { owned } = this.table;
    return isOffered(owned, bowl) && !this.taken.has(bowlOfferKey(owned!));
  }

  /** Both bowls are full, and he gets one. */
  get mustChoose(): boolean {
    const { owned } = this.table;
    const isDual = owned?.claimRoute === 'dual' && bowlOfferKey(owned) !== this.refused;
    return isDual && (this.canTake(0) || this.canTake(1));
  }

  readonly take = (bowl: number): void => {
    const { owned, canClaim, host } = this.table;
    if (owned && canClaim && this.canTake(bowl)) host.run(this.claim(owned, bowl));
  };

  private async claim(pressed: Mirror7011SourceState, choice: number, tries = 1): Promise<void> {
    const { choices, table, taken } = this;
    // A shot is on its way.
    await table.host.link.settled();
    const { owned } = table;
    // The other bowl has got full as well: now he is asked which one he wants.
    if (!owned || owned.claimRoute !== pressed.claimRoute || !this.canTake(choice)) return;
    const { claimId: specialId = '', claimRevision: expectedRevision = 0 } = owned;
    try {
      const isTaken = await choices.send({ specialId, expectedRevision, choice, operationId: choices.nextId() });
      if (isTaken) taken.set(bowlOfferKey(owned), true);
    } catch (error) {
      this.refused = bowlOfferKey(owned);
      if (tries < BOWL_TRIES && (await this.hasChanged(owned))) return this.claim(pressed, choice, tries + 1);
      throw error;
    }
  }

  private async hasChanged(offer: Mirror7011SourceState): Promise<boolean> {
    const { table } = this;
    const refused = { offer, at: table.model.stateAt };
    for (;;) {
      const isChanged = hasBowlOfferChanged(refused, { offer: table.owned, at: table.model.stateAt });
      if (isChanged !== undefined) return isChanged;
      await new Promise<void>((look) => table.job(LOOK_MS, look));
    }
  }
}
