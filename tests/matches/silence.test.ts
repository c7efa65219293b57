import { expect, test } from 'vitest';
import { between, oneOf, type Random } from '../../authority/random';
import type { FamilyRoom } from '../../v2/client/keel/gateway/family-room';
import { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { RoomNews } from '../../v2/client/keel/gateway/RoomNews';
import { SOURCES } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { playMatch, type MatchGateway, type MatchPlayer } from './match';

const LOOK_MS = 5000;

/** Fires, looks away every now and then, and takes in whatever the room tells. */
class Bystander implements MatchPlayer {
  private readonly news = new RoomNews(() => Math.floor(this.gateway.room!.at / LOOK_MS) % 2 === 1);
  private readonly family: FamilyRoom;

  constructor(
    private readonly gateway: MatchGateway,
    private readonly random: Random,
    project: Awaited<ReturnType<typeof fetchProjection>>,
  ) {
    this.family = project(gateway, () => {});
    this.family.admission?.(gateway.room!);
  }

  receive(state: AuthorityRoomState): void {
    for (const each of this.news.take(state, this.gateway.scope)) this.family.receive(each, each);
  }

  async act(): Promise<unknown> {
    const { gateway, random } = this;
    if (random() > 0.3) return undefined;
    const betUnits = String(oneOf(random, gateway.selected.powers));
    return gateway.fire({ betUnits, aimX: between(random, 0, 1280), aimY: between(random, 0, 720) });
  }
}

test.each(Object.values(SOURCES))('whoever misses some seconds of %i, or doesn’t look, plays on', async (sourceId) => {
  const project = await fetchProjection(sourceId);
  const join = (gateway: MatchGateway, random: Random) => new Bystander(gateway, random, project);
  const match = await playMatch({ sourceId, seed: sourceId, minutes: 1.5, silences: true, join });
  expect(match.players.length).toBeGreaterThan(1);
});
