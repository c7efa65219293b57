import { VOSK_CANNONS } from '../../../src/vosk/cannons';
import type { VoskSourceId } from '../../../src/vosk/products';
import type { VoskBridgeInit } from '../../../src/vosk/records';
import { weaponLevels } from '../../../src/vosk/weapons';
import { voskWorldStamp } from '../../../src/vosk/world-stamp';
import type { CatalogGame } from '../../../src/records/hall';
import { FakeGateway } from '../../keel/testing/FakeGateway';
import { FakeRoom } from '../../keel/testing/FakeRoom';
import { KeelVoskAdapter } from '../../keel/vosk';

/** What the catalogue says of a first-family game, as far as its pages need it. */
export const voskGame = (sourceId: VoskSourceId): Pick<CatalogGame, 'fish' | 'presentation'> => ({
  fish: Array.from({ length: 32 }, (_, symbolId) => ({ symbolId, multiple: 2 })),
  presentation: {
    family: 'vosk',
    amountScale: 10000,
    world: { ...voskWorldStamp() },
    settings: {
      weapons: weaponLevels(sourceId).map((level) => ({ level, speed: 1000, catchNum: 1 })),
      allowedPathIds: [100_000],
      cannonPositions: VOSK_CANNONS[sourceId],
      sourceSpeeds: Array(24).fill(1),
    },
  },
});

export const VOSK_BETS = [1000, 2000, 3000, 4000, 5000];

/** The record that a room's page starts from, as the room's projection makes it for the player in seat 0. */
export function voskInit(sourceId: VoskSourceId): VoskBridgeInit {
  const room = new FakeRoom();
  const { fish, presentation } = voskGame(sourceId);
  const gateway = new FakeGateway(sourceId, presentation, room.scope);
  gateway.game.fish = fish;
  gateway.selected.powers = VOSK_BETS;
  return new KeelVoskAdapter(gateway).init(room.next());
}
