/*
 * Turns hauls and player news into badges, lucky coins and signs of extra pay. A paid fish goes to
 * the lucky coin first, and its badge follows either at once or when the coin calls back. The
 * settlement can ask for a pulse by setting pulseAt, which draw later reads to zoom the whole
 * scene. News about players reaches both the lucky coin and the profit display, and each room
 * state drops the displays of players who have left.
 */
import type { Point, Rect } from '../../../../../engine/index';
import { fieldsOf, list } from '../../../../src/packages/model/records';
import type { AuthorityRoomState, ServerMs } from '../../../../src/records/authority';
import { prepareMarl5009ProfitAdd, type Marl5009ProfitAdd } from '../../features/modes/Marl5009ProfitAdd';
import { prepareMarl5009LuckyCoin, type Marl5009LuckyCoin } from '../../features/rewards/Marl5009LuckyCoin';
import {
  marl5009SettlementPulse,
  prepareMarl5009Settlement,
  type Marl5009Settlement,
  type SeatPlace,
} from '../../features/rewards/Marl5009Settlement';
import type { Coins } from '../catches/Coins';
import { needNode } from '../find-node';
import type { Haul, MarlPart, News } from '../MarlPart';
import type { MarlTable } from '../MarlTable';
import { WORLD_CENTRE } from '../sea/WorldView';
import { isUpperSeat } from '../seats/docks';

/** Of these, all that are caught together make one badge. */
const GROUPS = { first: 37, last: 46 };
const PULSE_MS = 400;
const BADGE_SCALE = 2 / 3;

/** What game 5009 tells of payments beside the coins: badges at the cannons, lucky coins, and times that pay more. */
export class Payouts implements MarlPart {
  /**
   * The server time at which the scene's pulse starts, possibly still ahead; undefined while none
   * is due.
   */
  private pulseAt: ServerMs | undefined;
  readonly settlement: Marl5009Settlement;
  private readonly luckyCoin: Marl5009LuckyCoin;

  private constructor(
    private readonly room: MarlTable,
    private readonly profit: Marl5009ProfitAdd,
    settlement: Awaited<ReturnType<typeof prepareBadges>>,
  ) {
    const { layers, world, sounds } = room;
    const scene = { seat: (uid: string) => this.seatOf(uid), scale: () => world.scale * BADGE_SCALE };
    const [badges, coin] = settlement;
    this.settlement = badges.mount(layers.payouts, { ...scene, pulse: (at) => (this.pulseAt = at) });
    this.luckyCoin = coin.mount(layers.effects, {
      ...scene,
      center: () => world.toScreen(WORLD_CENTRE),
      sound: (name) => sounds.effect(name),
    });
  }

  static async build(room: MarlTable, coins: Coins): Promise<Payouts> {
    // One status node for each station, in the order of the stations.
    const status = room.seats.stations.map(({ bank }) =>
      needNode(bank, 'playerStatus', 'MARL5009_PROFIT_ADD_SEAT_STATUS'),
    );
    const [profit, badges] = await Promise.all([
      prepareMarl5009ProfitAdd(room.art, room.layers.hud, status),
      prepareBadges(room),
    ]);
    // The coins are built earlier and get their access to the profit display here.
    coins.profitLogo = (uid, at) => profit.logo(uid, at);
    return new Payouts(room, profit, badges);
  }

  /**
   * Looked up anew at each call, so badges follow a cannon that moves. A player who has left, or a
   * seat without a cannon, gives undefined.
   */
  private seatOf(uid: string): SeatPlace | undefined {
    const { room } = this;
    const player = room.playerOf(uid, room.host.options.gateway.room);
    const point: Point | undefined = player && room.seats.cannon(player.seat);
    if (!player || !point) return undefined;
    const index = room.world.displaySeat(player.seat);
    return { point, upper: isUpperSeat(index), own: player.seat === room.ownSeat, index };
  }

  readonly messages = {
    players: ({ message, body, at, state }: News) => {
      this.luckyCoin.receive(message);
      for (const role of list(body.role).map(fieldsOf)) {
        const player = this.room.playerOf(role.uid, state);
        if (player) this.profit.update(role, player.displayId, player.seat, at);
      }
    },
    additionEnd: ({ message, body, player, at }: News) => {
      this.luckyCoin.receive(message);
      // The zero stands after the spread so that it overrides any addition the message still
      // carries.
      if (player) this.profit.update({ ...body, addition: 0 }, player.displayId, player.seat, at);
    },
    additionStart: ({ message, body, player, at }: News) => {
      this.luckyCoin.receive(message);
      if (player) this.profit.update(body, player.displayId, player.seat, at);
    },
  } satisfies MarlPart['messages'];

  caught({ fish, body, message, at, captured, paysLater }: Haul): void {
    const { settlement, luckyCoin } = this;
    if (!captured || paysLater || message.service !== 21) return;
    const [first] = fish;
    // If the first fish is a leader of types 37 to 46 with index 0, it alone makes the badge. A
    // leader of type 40 caught with five others gives one badge, while six ordinary fish with
    // amounts give six.
    const isGroup = first!.index === 0 && first!.symbolId >= GROUPS.first && first!.symbolId <= GROUPS.last;
    for (const { symbolId: type, units, forceMulti } of isGroup ? fish.slice(0, 1) : fish) {
      if (Number(units) <= 0) continue;
      const entry = { uid: String(body.uid), type, units, at, forceMulti };
      const show = (from: ServerMs) => void settlement.show({ ...entry, at: from });
      // The coin returns whether it takes the entry. If it does, it can call show with a later
      // time; if not, the badge starts at the time of the haul.
      if (!luckyCoin.show(entry, show)) show(at);
    }
  }

  follow({ players }: AuthorityRoomState): void {
    this.profit.retain(new Set(players.map(({ displayId }) => displayId)));
  }

  layout(safe: Rect): void {
    this.profit.layout(safe);
  }

  draw(at: ServerMs): void {
    this.luckyCoin.draw(at);
    this.profit.draw(at, this.room.uid);
    this.settlement.draw(at);
    if (this.pulseAt === undefined || at < this.pulseAt) return;
    const age = at - this.pulseAt;
    const size = marl5009SettlementPulse(age);
    const { x, y } = WORLD_CENTRE;
    // The shift keeps the world's centre in place while the scene grows or shrinks around it. At
    // size 1.1 the scene moves back by a tenth of the centre's coordinates, which is just what the
    // scale adds there.
    this.room.layers.scene.at(x * (1 - size), y * (1 - size)).scale(size);
    // Cleared only after the scene has been placed, so the step that reaches 400 ms is still
    // drawn.
    if (age >= PULSE_MS) this.pulseAt = undefined;
  }

  dispose(): void {
    for (const part of [this.luckyCoin, this.profit, this.settlement]) part.dispose();
  }
}

const prepareBadges = ({ art }: MarlTable) =>
  Promise.all([prepareMarl5009Settlement(art), prepareMarl5009LuckyCoin(art)]);
