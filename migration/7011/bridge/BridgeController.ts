import {
  Mirror7011EventGate,
  mirror7011Intent,
  validateMirror7011Authority,
  validateMirror7011Init,
  type Mirror7011AuthorityEvent,
  type Mirror7011BridgeIntent,
} from '../../../v2/src/mirror7011/bridge';
import { requireValue, type Fields } from '../../../v2/src/primitives';

export interface BridgeTransport {
  emit(message: Fields | Mirror7011BridgeIntent): void;
  dispatch(event: Mirror7011AuthorityEvent): void;
  /** Whether an event can be taken now. One that can't mustn't count as seen. */
  hasRoom(): boolean;
}

/** The game's requests on their way out, and the authority's events on their way in: each checked, numbered, and once. */
export class Mirror7011BridgeController {
  private readonly init;
  private readonly gate = new Mirror7011EventGate();
  private requests = 0;
  private closed = false;

  constructor(
    init: unknown,
    private readonly transport: BridgeTransport,
  ) {
    this.init = validateMirror7011Init(init);
  }

  /** A refused request has used up its number, too. */
  request(command: string, fields: Fields): Mirror7011BridgeIntent {
    requireValue(!this.closed, 'MIRROR7011_BRIDGE_CLOSED');
    const intent = mirror7011Intent(this.init, ++this.requests, command, fields);
    this.transport.emit(intent);
    return intent;
  }

  /** False for a repeat. */
  receive(value: unknown): boolean {
    requireValue(!this.closed, 'MIRROR7011_BRIDGE_CLOSED');
    const event = validateMirror7011Authority(this.init, value);
    requireValue(this.transport.hasRoom(), 'MIRROR7011_BOOT_QUEUE_LIMIT');
    if (!this.gate.accept(event)) return false;
    this.transport.dispatch(event);
    return true;
  }

  dispose(): void {
    this.closed = true;
  }
}
