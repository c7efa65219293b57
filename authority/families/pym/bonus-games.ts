/*
 * Turns the capture of certain fish into a bonus game whose amount is already fixed. A hit's prize
 * is drawn first, and its win callback then opens a session that carries the same units as its
 * reward. The player moves that session on by requests, and it is closed when he leaves. The
 * capture, the requests and the state listing share one store of sessions, and all three pass
 * their states through the same view.
 */
import { codeOf, DomainError } from '../../../v2/src/primitives';
import { SourceBonusSessions, type SourceBonusRequest } from '../../../v2/src/pym/bonus/SourceBonusSessions';
import type { SourceBonusState } from '../../../v2/src/records/pym-bonus';
import { ofSeat, tell } from '../../rooms/events';
import type { Feature, Hit, Prize, Room, Seat } from '../../rooms/room';
import type { FeatureRequests } from '../../rooms/requests';
import { drawFor, gameOf, type BonusPlan } from './bonus-plans';

type OpenedGame = BonusPlan & Pick<SourceBonusState, 'id' | 'reward' | 'multiple'>;

/** On the wire every view lists its picks, also a game with a single choice. */
const viewOf = (state: SourceBonusState): SourceBonusState => ({ choices: [], ...state });

/** Games in which the player chooses how his prize is shown. It is paid at the capture; his steps decide nothing. */
export class BonusGames implements Feature {
  private readonly games = new SourceBonusSessions();
  /**
   * Counts up for as long as this object lives, so that each opened game gets an id of its own:
   * pym_feature_1, then pym_feature_2.
   */
  private lastGame = 0;

  constructor(
    private readonly room: Room,
    private readonly pack: 7003 | 7004,
  ) {}

  readonly requests = {
    'pym-feature': (seat, command, now) => {
      const { state, replayed } = this.advance(seat, command, now);
      const view = viewOf(state);
      // A replayed request gets its answer again, but the event isn't sent a second time.
      if (!replayed) tell(this.room, { kind: 'pym-view', ...ofSeat(seat), at: now, pymViewState: view });
      return { state: view };
    },
  } satisfies FeatureRequests;

  /**
   * Error codes that end in _TOO_EARLY become one code that clients know; any other error passes
   * through unchanged.
   */
  private advance(seat: Seat, request: SourceBonusRequest, now: number) {
    try {
      return this.games.advance(seat.sessionId, request, now);
    } catch (error) {
      // Clients ask for a step anew only after this refusal.
      throw codeOf(error)?.endsWith('_TOO_EARLY') ? new DomainError('PYM_VIEW_TOO_EARLY') : error;
    }
  }

  prize(hit: Hit): Prize | undefined {
    const { fish, shot } = hit;
    const game = gameOf(this.pack, fish.species);
    if (!game) return undefined;
    const { random } = this.room;
    // A draw of 3 bets times 7 at power 1000 makes a multiple of 21 and 21,000 units.
    const draw = drawFor(hit, game, random);
    const multiple = draw.bets * draw.times;
    const units = multiple * shot.weapon.power;
    // Kept for win: until that is called, no id is used up, no plan is laid out and no session
    // exists.
    const open = () => {
      const id = `pym_feature_${++this.lastGame}`;
      return this.open(hit, { id, reward: units, multiple, ...game.plan(hit, draw, id, random) });
    };
    return { parts: [{ fish, units }], multiple, win: () => ({ pymViewState: open() }) };
  }

  state() {
    return { pymViewStates: this.games.list().map(viewOf) };
  }

  leave({ sessionId }: Seat): void {
    this.games.close(sessionId);
  }

  private open({ fish, shot, at }: Hit, game: OpenedGame): SourceBonusState {
    const state = { fishId: fish.id, stage: -1, revision: 1, done: false, at };
    return viewOf(this.games.open({ packId: this.pack, ...game, ...ofSeat(shot.seat), ...state }));
  }
}
