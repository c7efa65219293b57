/*
 * Shows the states of a match to two views, one fed with the fullest wording and one with the
 * leanest, and expects the same from both. The first player to join carries the comparison; later
 * ones just play. Each View has its own gateway and family room, so that neither view changes what
 * the other or the player works with.
 */
import { expect, test } from 'vitest';
import type { Random } from '../../authority/random';
import type { FamilyRoom } from '../../v2/client/keel/gateway/family-room';
import { fetchProjection, type ProjectRoom } from '../../v2/client/keel/gateway/projections';
import { readState } from '../../v2/client/keel/gateway/read-state';
import { familyOf, SOURCES } from '../../v2/src/primitives/sources';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { playMatch, type MatchGateway, type MatchPlayer } from './match';
import { PLAYERS } from './players';
import { Wording } from './untold';

/** Names that each view of a room gives anew. */
const OWN_NAMES = /circle_\d+|marls2_\d+_\d+|laser-view-\d+-\d+|(?<="(?:epoch|deliverySequence)":)\d+/g;

/** The room as it looks by one authority's words. */
class View {
  private readonly gateway: MatchGateway;
  private readonly family: FamilyRoom;

  constructor(
    gateway: MatchGateway,
    project: ProjectRoom,
    private readonly reword: Wording['most'],
  ) {
    const room = this.read(gateway.room!);
    // Inherits from the player's gateway but has a room of its own, so what show writes there
    // leaves the real gateway's room alone.
    this.gateway = Object.create(gateway, { room: { value: room, writable: true } }) as MatchGateway;
    this.family = project(this.gateway, () => {});
    this.family.admission?.(room);
  }

  show(state: AuthorityRoomState): string {
    const room = this.read(state);
    this.gateway.room = room;
    return JSON.stringify(this.family.receive(room, room)).replace(OWN_NAMES, '0');
  }

  /**
   * The clone keeps the two views from sharing records with each other or with the player.
   */
  private read = (state: AuthorityRoomState) =>
    readState({ ...this.reword(structuredClone(state)) }, state.mySessionId);
}

test.each(Object.values(SOURCES))(
  '%i shows the same, whether its authority tells all or no more than it must',
  async (sourceId) => {
    const project = await fetchProjection(sourceId);
    let compare: ((state: AuthorityRoomState) => void) | undefined;
    const join = (gateway: MatchGateway, random: Random): MatchPlayer => {
      const player = PLAYERS[familyOf(sourceId)!](gateway, random);
      if (compare) return player;
      // Both are arrow functions, so they still work when taken off their Wording.
      const { most, least } = new Wording(gateway.game);
      const [full, lean] = [most, least].map((reword) => new View(gateway, project, reword));
      compare = (state) => {
        const [expected, shown] = [full!.show(state), lean!.show(state)];
        // While the strings are equal, nothing needs parsing. When they differ, the parsed values
        // give a readable difference, and a mere change in the order of keys passes.
        if (shown !== expected) expect(JSON.parse(shown)).toEqual(JSON.parse(expected));
      };
      return {
        act: (now) => player.act(now),
        receive(state) {
          player.receive(state);
          compare!(state);
        },
      };
    };
    await playMatch({ sourceId, seed: 4, minutes: 1, join });
  },
);
