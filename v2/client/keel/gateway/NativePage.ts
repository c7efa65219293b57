import { requireValue } from '../../../src/primitives';
import { KeelNativeReceipts } from '../receipts';
import type { NativeSender } from './family-room';
import type { NativeCommand } from './native-instance';

/** One page of a third- or fourth-family game. It stays in the room that its first command named. */
export class NativePage {
  private readonly receipts = new KeelNativeReceipts();

  constructor(
    readonly instance: string,
    private readonly templateId: unknown,
  ) {}

  /** Each command runs once; a repeat gets the first reply. */
  answer<Reply>({ serial }: NativeCommand, body: NativeSender, run: () => Promise<Reply>): Promise<Reply> {
    requireValue(this.templateId === body.templateId, 'KEEL_TEMPLATE_CHANGED');
    return this.receipts.execute(serial, JSON.stringify(body), run);
  }
}
