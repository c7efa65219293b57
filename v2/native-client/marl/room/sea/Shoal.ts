/*
 * Narrows the fish of each room state to those that pass the visibility check for this session,
 * turns them into motions and hands them to the world as one list. The world removes whatever a
 * new list lacks, so `follow` must pass all fish that still swim, not only the changed ones.
 */
import { marlOwnedTanabataFishVisible, tanabataOwner } from '../../../../src/mirror-marl/owned-tanabata';
import type { AuthorityFish, AuthorityRoomState } from '../../../../src/records/authority';
import type { MarlPart } from '../MarlPart';
import type { MarlSea } from '../MarlSea';
import { FishLooks, fishRow } from './fish-looks';
import type { MarlFishMotion } from './MarlVexaWorld';

/** Hands the fish of each state to the sea. */
export class Shoal implements MarlPart {
  private readonly looks: FishLooks;

  constructor(private readonly room: MarlSea) {
    this.looks = new FishLooks(room.art, room.game.fish, (error) => room.host.tell(error));
  }

  follow({ fish }: AuthorityRoomState): void {
    const { world, sourceId, link, host } = this.room;
    const session = link.scope?.sessionId;
    const own = fish.filter((each) => marlOwnedTanabataFishVisible(sourceId, each, session));
    // A fish without a look becomes an empty list here and drops out, while the others still go to
    // the world.
    host.run(world.setFish(own.flatMap((each) => this.motion(each, session) ?? [])));
  }

  /** Nothing for a fish that the game can't draw. */
  private motion(fish: AuthorityFish, session: unknown): MarlFishMotion | undefined {
    const { art, game } = this.room;
    const { id, generation, pathId, bornAt, expiresAt, freezeSpans = [], radius } = fish;
    const symbolId = this.room.symbolOf(fish);
    const look = this.looks.of(symbolId, fish);
    if (!look) return undefined;
    const owner = tanabataOwner(fish);
    // With no owner and no session both are undefined, and equal: the first check keeps such a
    // fish from counting as owned.
    return {
      id,
      generation,
      pathId,
      bornAt,
      expiresAt,
      freezeSpans,
      look,
      symbolId,
      radius,
      scale: game.fish.scale,
      layer: Number(fishRow(art, symbolId).Layer) || 1,
      owned: owner !== undefined && owner === session,
    };
  }
}
