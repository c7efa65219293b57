import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import type { Mirror7011SpecialCommand } from '../../../../src/mirror7011/specials/Mirror7011SpecialSessions';
import type { Mirror7011SpecialChange } from '../../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { codeOf } from '../../../../src/primitives';
import { operationIds } from '../../../room/operation-ids';
import type { M7011Table } from '../M7011Table';

/** Sends what the player chooses in his bonus games. */
export class Choices {
  readonly nextId = operationIds('m7011s', 12);
  /** The authority hasn't answered yet. */
  isUnderWay = false;

  constructor(
    private readonly table: M7011Table,
    private readonly present: (change: Mirror7011SpecialChange) => void,
  ) {}

  readonly choose = (special: Pick<Mirror7011Special, 'id' | 'revision'>, choice: number): void => {
    this.table.host.run(this.makeChoice(special, choice));
  };

  private async makeChoice(
    { id, revision }: Pick<Mirror7011Special, 'id' | 'revision'>,
    choice: number,
  ): Promise<void> {
    const { table } = this;
    const { link } = table.host;
    // A shot is on its way: the choice counts if the game still waits for it then.
    if (link.isBusy && !this.isUnderWay) await link.settled();
    const now = table.specials.get(id);
    if (!link.isCurrent || this.isUnderWay || now?.revision !== revision || now.phase !== 'choice') return;
    // The authority has chosen for him.
    if (now.expiresAt <= table.now) return;
    const command = table.specials.choose(id, choice, this.nextId());
    if (!command) return;
    try {
      await this.send(command);
    } catch (error) {
      // Meanwhile it has, too.
      if (codeOf(error) !== 'MIRROR_SPECIAL_REVISION') throw error;
    }
  }

  /** True when the authority has taken it. */
  async send(command: Mirror7011SpecialCommand): Promise<boolean> {
    const { table } = this;
    const { link } = table.host;
    if (!link.isCurrent || link.isBusy) return false;
    table.host.stop();
    this.isUnderWay = true;
    try {
      const { state } = await link.request('room.mirror7011.special', command);
      if (!link.isBound) return false;
      table.specials.result(command.operationId);
      const change = state === undefined ? undefined : table.specials.observe(state, table.now);
      if (change) this.present(change);
      return state !== undefined;
    } catch (error) {
      table.specials.result(command.operationId, error);
      throw error;
    } finally {
      this.isUnderWay = false;
    }
  }
}
