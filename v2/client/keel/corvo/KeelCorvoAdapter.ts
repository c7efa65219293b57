import type { MirrorCorvoMessage, MirrorCorvoReply, MirrorCorvoRequest } from '../../../src/mirror-corvo/records';
import type { CorvoRoomState } from '../../../src/mirror-corvo/room-state';
import { requireValue } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';
import { NewsFaults } from '../gateway/NewsFaults';
import type { ProjectionGateway } from '../gateway/projection-port';
import { emptyMemory } from './memory';
import { messagesOf } from './news/receive';
import type { CorvoProjection } from './projection';
import { answerCommand } from './requests/commands';

/**
 * The projection of the third family. Its game speaks to a server of its own in named commands; this takes that server's
 * place and says what the authority has decided. It lives as long as the room's selection.
 */
export class KeelCorvoAdapter {
  private readonly projection: CorvoProjection;
  private readonly templateId: string;

  constructor(gateway: ProjectionGateway) {
    this.templateId = gateway.selected.releaseId;
    this.projection = { gateway, faults: new NewsFaults(gateway), memory: emptyMemory() };
  }

  /** Answers one "room.mirrorCorvo.request". */
  async request(request: MirrorCorvoRequest): Promise<MirrorCorvoReply> {
    requireValue(request.templateId === this.templateId, 'MIRROR_CORVO_TEMPLATE_CHANGED');
    return answerCommand(this.projection, request);
  }

  receive(state: AuthorityRoomState): MirrorCorvoMessage[] {
    return messagesOf(this.projection, state as CorvoRoomState);
  }
}
