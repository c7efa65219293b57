import { checkMirrorMarlWorldDescriptor } from '../../../src/mirror-marl/bridge';
import type { MirrorMarlMessage, MirrorMarlReply, MirrorMarlRequest } from '../../../src/mirror-marl/records';
import { isMarlSource } from '../../../src/mirror-marl/sources';
import { MARL_TRAITS } from '../../../src/mirror-marl/traits';
import { isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { AuthorityRoomState } from '../../../src/records/authority';
import { NewsFaults } from '../gateway/NewsFaults';
import type { ProjectionGateway } from '../gateway/projection-port';
import { MarlLaser5004Projection } from './laser/MarlLaser5004Projection';
import { emptyMemory } from './memory';
import { messagesOf } from './news/receive';
import type { MarlProjection } from './projection';
import { answerCommand } from './requests/commands';
import type { MarlRoomState } from './room-state';
import { MarlStage2Projection } from './stage2/MarlStage2Projection';
import { MarlWeaponProjection } from './weapons/MarlWeaponProjection';

/**
 * The projection of the fourth family. Its games speak to a server of their own in numbered messages; this takes that
 * server's place and says what the authority has decided. It lives as long as the room's selection.
 */
export class KeelMarlAdapter {
  private readonly projection: MarlProjection;
  private readonly templateId: string;

  constructor(gateway: ProjectionGateway) {
    const { selected, game } = gateway;
    const sourceId = selected.keel?.sourceId;
    const { family, amountScale, world } = game.presentation;
    const isOwn = isMarlSource(sourceId) && family === 'marl' && amountScale === 10_000;
    requireValue(isOwn, 'KEEL_MARL_PRESENTATION_UNAVAILABLE');
    this.templateId = selected.releaseId;
    const faults = new NewsFaults(gateway);
    this.projection = {
      gateway,
      faults,
      sourceId,
      game,
      world: checkMirrorMarlWorldDescriptor(world),
      weapons: new MarlWeaponProjection(sourceId, faults),
      stage2: new MarlStage2Projection(sourceId, game, faults),
      laser5004: new MarlLaser5004Projection(sourceId, game, faults),
      ownedTanabata: MARL_TRAITS[sourceId].festival ? festivalRules(game) : undefined,
      memory: emptyMemory(),
    };
  }

  /** Answers one "room.mirrorMarl.request". */
  async request(request: MirrorMarlRequest): Promise<MirrorMarlReply> {
    requireValue(request.templateId === this.templateId, 'MIRROR_MARL_TEMPLATE_CHANGED');
    return answerCommand(this.projection, request);
  }

  receive(state: AuthorityRoomState): MirrorMarlMessage[] {
    return messagesOf(this.projection, state as MarlRoomState);
  }
}

/** Version of the rules by which each player collects for a festival fish of his own. */
function festivalRules({ marlTanabataRules: rules }: Fields): string | undefined {
  return isRecord(rules) ? String(rules.ruleVersion) : undefined;
}
