import type { MirrorMarlWorldDescriptor } from '../../../src/mirror-marl/records';
import type { MarlSourceId } from '../../../src/mirror-marl/sources';
import { readUnits } from '../../../src/mirror-marl/values';
import { fail } from '../../../src/primitives';
import { visualSymbol } from '../../../src/projection/fish-row';
import type { AuthorityPlayer, UnitText } from '../../../src/records/authority';
import type { CatalogGame } from '../../../src/records/hall';
import type { NewsFaults } from '../gateway/NewsFaults';
import type { ProjectionGateway } from '../gateway/projection-port';
import type { MarlLaser5004Projection } from './laser/MarlLaser5004Projection';
import type { MarlMemory } from './memory';
import type { MarlRoomState } from './room-state';
import type { MarlStage2Projection } from './stage2/MarlStage2Projection';
import type { MarlWeaponProjection } from './weapons/MarlWeaponProjection';

/** All that the parts of one projection share. */
export interface MarlProjection {
  readonly gateway: ProjectionGateway;
  readonly faults: NewsFaults;
  readonly sourceId: MarlSourceId;
  readonly game: CatalogGame;
  readonly world: MirrorMarlWorldDescriptor;
  readonly weapons: MarlWeaponProjection;
  readonly stage2: MarlStage2Projection;
  readonly laser5004: MarlLaser5004Projection;
  /** Version of the rules by which each player has a festival of his own; none where it is shared or absent. */
  readonly ownedTanabata: string | undefined;
  memory: MarlMemory;
}

export const roomOf = ({ gateway }: MarlProjection): MarlRoomState =>
  (gateway.room as MarlRoomState | undefined) ?? fail('NOT_IN_ROOM');

export function ownPlayer({ gateway }: MarlProjection): AuthorityPlayer | undefined {
  const { userId } = gateway.identity;
  return gateway.room?.players.find((player) => player.userId === userId);
}

export const ownSession = (projection: MarlProjection): string | undefined =>
  projection.gateway.scope?.sessionId ?? projection.memory.admission ?? ownPlayer(projection)?.sessionId;

export const walletUnits = ({ gateway }: MarlProjection): UnitText => readUnits(gateway.walletUnits());

/** The epoch that second-stage and laser records are stamped with. */
export const epochOf = ({ gateway }: MarlProjection, room: MarlRoomState): number => gateway.scope?.epoch ?? room.epoch;

/** The symbol that the game draws for a fish. */
export const visual = ({ game }: Pick<MarlProjection, 'game'>, fish: Parameters<typeof visualSymbol>[0]): number =>
  visualSymbol(fish, game.presentation.specialVisuals, 'KEEL_MARL_SYMBOL_UNBOUND');
