import type { ServerMs } from '../../../../src/records/authority';
import type { Stage2Scene } from './MarlStage2Native';
import type { MarlStage2Notice, Stage2Scope } from './Stage2Scope';

/** A wheel turns; a wheel has been played out; so has a heart of pearls. */
type Command = 52 | 45 | 57;

interface Receipt {
  readonly notice: MarlStage2Notice;
  readonly command: Command;
  /** The authority has answered, or can't. */
  readonly tried: () => void;
  isAsking: boolean;
  hasFailed: boolean;
  nextAt: ServerMs;
}

const AGAIN_MS = 3000;

/**
 * Tells the authority what the player has played out, for only then it pays. It pays wheels in their order, so that one word
 * that got lost would hold up all later ones: it is said again until it is heard.
 */
export class Receipts {
  private readonly open = new Map<string, Receipt>();

  constructor(
    private readonly scene: Stage2Scene,
    private readonly scope: Stage2Scope,
  ) {}

  /** Once: the authority also pays a wheel that it never saw turn. */
  start(notice: MarlStage2Notice): void {
    if (this.scope.isCurrent(notice)) this.send(notice, 52).catch((error: unknown) => this.scene.status(error));
  }

  finish(notice: MarlStage2Notice, tried = () => {}): void {
    const command = notice.kind === 'pearl' ? 57 : 45;
    this.open.set(notice.id, { notice, command, tried, isAsking: false, hasFailed: false, nextAt: -Infinity });
  }

  get hasWheel(): boolean {
    return Array.from(this.open.values()).some(({ command }) => command === 45);
  }

  /** It has been paid. */
  forget(id: string): void {
    this.open.delete(id);
  }

  clear(): void {
    this.open.clear();
  }

  draw(at: ServerMs): void {
    for (const receipt of this.open.values()) if (!receipt.isAsking && at >= receipt.nextAt) void this.ask(receipt, at);
  }

  private async ask(receipt: Receipt, at: ServerMs): Promise<void> {
    const { notice, command, tried } = receipt;
    receipt.isAsking = true;
    try {
      if (this.scope.isCurrent(notice)) await this.send(notice, command);
      if (this.open.get(notice.id) === receipt) this.open.delete(notice.id);
    } catch (error) {
      if (!receipt.hasFailed) this.scene.status(error);
      receipt.hasFailed = true;
      receipt.nextAt = at + AGAIN_MS;
    }
    receipt.isAsking = false;
    tried();
  }

  private async send({ epoch, scopeId, id, orderId }: MarlStage2Notice, command: Command): Promise<void> {
    const receipt = { version: 1, epoch, scopeId, id, command };
    await this.scene.action(command, { ...(orderId !== undefined && { id: orderId }), _marlStage2Receipt: receipt });
  }
}
