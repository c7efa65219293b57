/*
 * Takes the server's packets into a battle model and a model of the bonus games, and passes on to
 * the room's parts what came of them. Admission must come first: it binds the scope and builds
 * both models, which packets and frames then read. A packet goes to the battle model before
 * anything else, and if that refuses it, neither the clock nor the parts hear of it. Changes of
 * bonus games reach the parts through one method, whether they come from a snapshot, an event or
 * the joined parts.
 */
import { mountM7011LayerDiagnostic, m7011DepthFailure } from '../../../../client/src/depth';
import { publicEvent, publicPlayers, publicSnapshot } from '../../../src/mirror7011';
import type { Mirror7011BattleEvent, Mirror7011BattleSnapshot } from '../../../src/mirror7011/records';
import { Mirror7011RoomModel } from '../../../src/mirror7011/room';
import {
  Mirror7011SpecialModel,
  type Mirror7011SpecialChange,
} from '../../../src/mirror7011/specials/Mirror7011SpecialModel';
import { fail, isInteger, requireValue } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { FamilyRoom, Room } from '../../room/Room';
import type { M7011Art } from '../art';
import { ROOM_TEXTS } from '../texts';
import type { Gunner } from './fire/Gunner';
import { joinParts } from './join-parts';
import type { ImpactShot } from './M7011Part';
import { M7011Table } from './M7011Table';

interface Admission extends RoomScope {
  readonly mirror7011: Mirror7011BattleSnapshot;
}

/** A room of game 7011: how its player gets in, and in which order its parts follow what comes. */
export class M7011Room implements FamilyRoom {
  readonly frameLabel = 'm11.tick';
  readonly occupiedCode = 'M7011_ROOM_ACTIVE';
  readonly texts = ROOM_TEXTS;
  readonly table: M7011Table;
  private readonly gunner: Gunner;
  private isAwake = true;

  constructor(
    private readonly room: Room,
    art: M7011Art,
    private readonly restoreShaders: () => void,
  ) {
    this.table = new M7011Table(room, art);
    this.gunner = joinParts(this.table, (change) => this.present(change));
    const { layers, depth } = this.table;
    const { effect, world, backdrop, hud, reward, overlay, ownerOverlay } = layers;
    const shown = { world, backdrop, effect, hud, reward, overlay, ownerOverlay };
    mountM7011LayerDiagnostic(layers.scene, shown, () => depth?.available ?? false, m7011DepthFailure);
  }

  async admit(): Promise<void> {
    const { room, table } = this;
    const { gateway, room: chosen } = room.options;
    const { productId, roomTypeId, powers } = chosen;
    const reply = (await room.link.ask(gateway.request('room.enter', { productId, roomTypeId }))) as Admission;
    // Binding precedes reading, because a state is refused as long as the link has no scope.
    room.bind(reply, 'M7011_SCOPE');
    const { snapshot, players } = this.read(reply.mirror7011);
    const { userId } = gateway.identity;
    const own = players.find((player) => player.userId === userId);
    // Taken from the reply's own members. It becomes the gunner's seq below, so the count goes on
    // from what the server holds instead of starting over.
    const shots = reply.mirror7011.room.members.find((member) => member.userId === userId)?.shots;
    if (!own || !isInteger(shots)) return fail('M7011_SELF_SEAT');
    table.model = new Mirror7011RoomModel({
      roomId: reply.roomId,
      epoch: reply.epoch,
      selfUserId: userId,
      selfSeat: own.seat,
      betCredits: [...powers],
      fireIntervalMs: snapshot.fireIntervalMs,
      snapshot,
      players,
      walletCredit: own.walletCredit,
      amountScale: 10_000,
    });
    table.specials = new Mirror7011SpecialModel(reply.roomId, reply.epoch, own.seat);
    this.gunner.seq = shots;
    // The model already began with this state, but it still takes the usual path, which is what
    // brings its bonus games and the parts' follow hooks into play.
    this.follow({ event: 'snapshot', body: reply.mirror7011 });
  }

  /**
   * Packets of other kinds are passed over.
   */
  follow({ event, body }: RoomPacket): void {
    if (event === 'snapshot') this.takeSnapshot(body as Mirror7011BattleSnapshot);
    else if (event === 'mirror7011.event') this.takeEvent(publicEvent(body as Mirror7011BattleEvent));
  }

  /** What the player may know of a state of this very room. */
  private read({ room, mirror7011 }: Mirror7011BattleSnapshot) {
    const { scope } = this.room.link;
    // The id alone is not enough: a state with the same room id but another epoch is refused too.
    const isOurs = scope && room?.roomId === scope.roomId && room.epoch === scope.epoch && mirror7011;
    requireValue(isOurs, 'M7011_SNAPSHOT_SCOPE');
    return { snapshot: publicSnapshot(mirror7011), players: publicPlayers(room.members) };
  }

  private takeSnapshot(body: Mirror7011BattleSnapshot): void {
    const { table, room } = this;
    const { model, specials } = table;
    const { snapshot, players } = this.read(body);
    const own = players.find(({ userId }) => userId === model.init.selfUserId);
    if (own?.seat !== table.ownSeat) fail('M7011_SELF_SEAT');
    if (!model.snapshot(snapshot, players, own!.walletCredit)) return;
    room.time.observe(snapshot.at);
    // The changes are worked out here but presented only after the parts have followed the whole
    // state, so a part hears of a bonus game when it is already up to date.
    const changes = specials.snapshot(snapshot.specials ?? [], snapshot.at);
    table.parts.each((part) => part.follow?.());
    for (const change of changes) this.present(change);
  }

  private takeEvent(event: Mirror7011BattleEvent): void {
    const { table, room } = this;
    const { model, specials } = table;
    const shot = this.shotOf(event);
    // Compared before the model takes the event and may move its time: with the model at 5000, an
    // event of 4900 is late.
    const isLate = event.at < model.at;
    if (!model.event(event)) return;
    room.time.observe(event.at);
    const news = { event, isLate, isOwn: event.seat === table.ownSeat, shot };
    table.parts.each((part) => part.meet?.(news));
    for (const special of event.specials ?? []) {
      // While the table's clock still stands at 0, the event's own time is used.
      const change = specials.observe(special, table.now || event.at);
      if (change) this.present(change);
    }
  }

  /** Asked for before the model forgets what has hit. */
  private shotOf({ removedProjectileIds = [], impactShot, range }: Mirror7011BattleEvent): ImpactShot | undefined {
    // Only the first removed projectile is looked up. The event's own account of the impact
    // overrides what the projectile carried; a projectile without a type counts as type 0; an
    // event with only a range gets type 9; and with none of these there is no shot.
    const flown = this.table.model.projectiles.get(removedProjectileIds[0] ?? '');
    if (impactShot) return { ...flown, ...impactShot };
    if (flown) return { ...flown, bulletType: flown.bulletType ?? 0 };
    return range && { bulletType: 9 };
  }

  private present(change: Mirror7011SpecialChange): void {
    const { table, room } = this;
    const { phase, ownerSeat } = change.value;
    // Only the player's own choice stops the room, and it does so before the parts are told;
    // another seat's choice leaves play running.
    if (phase === 'choice' && ownerSeat === table.ownSeat) room.stop();
    table.parts.each((part) => part.special?.(change));
  }

  frame(now: number, isAwake: boolean): void {
    const { table } = this;
    if (isAwake !== this.isAwake) this.rouse(isAwake);
    // By what was told last: after a hidden app is seen again, the end of a game may be yet to come.
    table.specials.expire(table.model.at);
    // The parts move before the depth pass paints, so the picture shows this frame's places and
    // not the last one's. The gunner comes last, after every part has ticked.
    table.pictures.tick(now);
    table.parts.each((part) => part.tick?.(now));
    table.depth?.paint(now);
    this.gunner.fire();
  }

  /** Nobody can choose in a room that rests, and what waits for a choice must not keep the player from leaving. */
  private rouse(isAwake: boolean): void {
    const { overlay, ownerOverlay } = this.table.layers;
    this.isAwake = overlay.visible = ownerOverlay.visible = isAwake;
  }

  start(): void {
    this.table.sounds.refresh();
  }

  stop(): void {
    this.table?.parts.each((part) => part.stop?.());
  }

  dispose(): void {
    // The table goes first, so the shaders are put back only when the room has finished with them.
    this.table.dispose();
    this.restoreShaders();
  }
}
