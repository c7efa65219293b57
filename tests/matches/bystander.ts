/*
 * Takes part in a match by firing at random points, and passes the room's states through RoomNews
 * to the family's own room. The gateway must already have a room when he is made.
 */
import { between, oneOf, type Random } from '../../authority/random';
import type { FamilyRoom } from '../../v2/client/keel/gateway/family-room';
import type { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { RoomNews } from '../../v2/client/keel/gateway/RoomNews';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import type { MatchGateway, MatchPlayer } from './match';

const LOOK_MS = 5000;

/** Fires, looks away every now and then, and takes in whatever the room tells. */
export class Bystander implements MatchPlayer {
  /**
   * Room time in stretches of five seconds, with every second one true: 7,000 gives 1 and true,
   * 12,000 gives 2 and false.
   */
  private readonly news = new RoomNews(() => Math.floor(this.gateway.room!.at / LOOK_MS) % 2 === 1);
  private readonly family: FamilyRoom;

  constructor(
    readonly gateway: MatchGateway,
    protected readonly random: Random,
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
    // With an even random source about three calls in ten fire.
    if (random() > 0.3) return undefined;
    const betUnits = String(oneOf(random, gateway.selected.powers));
    return gateway.fire({ betUnits, aimX: between(random, 0, 1280), aimY: between(random, 0, 720) });
  }
}
