/*
 * Checks that a room model kept beside the player, fed with nothing but public records, follows
 * the room through a match. Each state is read by a second adapter; its events go into the model
 * one by one, the fish and projectiles left there are compared by id with the closing snapshot,
 * and only then is that snapshot applied.
 */
import { expect, test } from 'vitest';
import type { Random } from '../../authority/random';
import { Keel7011Adapter } from '../../v2/client/keel/m7011';
import { publicEvent, publicPlayers, publicSnapshot } from '../../v2/src/mirror7011';
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot } from '../../v2/src/mirror7011/records';
import { Mirror7011RoomModel } from '../../v2/src/mirror7011/room';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { M7011Player } from './m7011-player';
import { playMatch, type MatchGateway } from './match';

/** A player whose room is shown on a page of its own, which gets only what may cross to it. */
class PagePlayer extends M7011Player {
  events = 0;
  private readonly page: Keel7011Adapter;
  private readonly model: Mirror7011RoomModel;

  constructor(gateway: MatchGateway, random: Random) {
    super(gateway, random, new Set());
    this.page = new Keel7011Adapter(gateway);
    const [snapshot, players, walletCredit] = this.tell(this.page.snapshot(gateway.room!));
    this.model = new Mirror7011RoomModel({
      roomId: gateway.scope.roomId,
      epoch: gateway.scope.epoch,
      selfUserId: gateway.identity.userId,
      selfSeat: gateway.seat.number,
      betCredits: gateway.selected.powers,
      fireIntervalMs: snapshot.fireIntervalMs,
      snapshot,
      players,
      walletCredit,
      amountScale: 10000,
    });
  }

  override receive(state: AuthorityRoomState): void {
    super.receive(state);
    const packets = this.page.receive(state);
    const [snapshot, ...table] = this.tell(packets.at(-1)!.body as Mirror7011BattleSnapshot);
    const { model } = this;
    for (const { body } of packets.slice(0, -1)) {
      expect(model.event(publicEvent(body as Mirror7011BattleEvent))).toBe(true);
      this.events += 1;
    }
    // The events alone lead to the state that follows them; fish whose time is up leave without one.
    const alive = [...model.fish.values()].filter(({ expiresAt }) => expiresAt > snapshot.at);
    // These comparisons must come before `model.snapshot`, which is handed the room's state itself
    // and could hide an event that went missing.
    expect(idsOf(alive)).toEqual(idsOf(snapshot.fish));
    expect(idsOf([...model.projectiles.values()])).toEqual(idsOf(snapshot.projectiles));
    expect(model.snapshot(snapshot, ...table)).toBe(true);
  }

  private tell({ room, mirror7011 }: Mirror7011BattleSnapshot) {
    const players = publicPlayers(room.members);
    const own = players.find(({ userId }) => userId === this.gateway.identity.userId)!;
    return [publicSnapshot(mirror7011), players, own.walletCredit] as const;
  }
}

/**
 * Sorting a copy makes the order irrelevant, while an id that only one side holds twice still
 * makes the lists differ.
 */
const idsOf = (rows: readonly { id: string }[]) => rows.map(({ id }) => id).toSorted();

test("a long match of 7011 reaches the room's page whole", async () => {
  // Shows change every 12 seconds, so five of them fill the minute. The clock starts at 1,000,000
  // ms, 83.3 periods in, and 83 % 5 is 3: the match opens with 'bowl' and comes back to it for the
  // last seconds.
  const { players } = await playMatch({
    sourceId: 7011,
    seed: 7012,
    minutes: 1,
    shows: ['boss', 'gold', 'free-shots', 'bowl', 'jackpot'],
    join: (gateway, random) => new PagePlayer(gateway, random),
  });
  // Only players who stayed to the end are counted.
  expect(players.reduce((sum, { events }) => sum + events, 0)).toBeGreaterThan(1000);
});
