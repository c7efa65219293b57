/*
 * Takes one room from admission to disposal and fixes the order in which the table, its parts and
 * the gun are called. Admission loads the parts, binds the viewport, takes the seat through the
 * port and then hooks up touch. From then on packets reach the parts through `present`, while
 * `frame` moves the sea, draws the parts and fires. Both work on the table, which holds the own
 * seat, the frame's time and the state shown last.
 */
import { perfBegin, perfEnd } from '../../../../client/src/shared/Perf';
import { onViewport, type ViewportGeometry } from '../../../../client/src/ui/ViewportLayout';
import { fail } from '../../../src/primitives';
import type { MirrorMarlMessage } from '../../../src/mirror-marl/records';
import type { AuthorityRoomState, ServerMs } from '../../../src/records/authority';
import type { RoomPacket } from '../../../src/records/room-packet';
import type { FamilyRoom, Room } from '../../room/Room';
import type { MarlVexaArt } from '../art/MarlVexaArt';
import { REFUSALS } from '../texts';
import { joinParts } from './join-parts';
import { followFinger } from './fire/touch';
import { MarlTable } from './MarlTable';
import { speedsOf } from './sea/routes';

/** A room of the fourth family: how its player gets in and out, and in which order its parts follow what comes. */
export class MarlNativeBattle implements FamilyRoom {
  readonly frameLabel = 'marl.frame';
  readonly occupiedCode = 'MARL_NATIVE_ROOM_BINDING';
  readonly texts = REFUSALS;
  readonly table: MarlTable;
  /**
   * Undefined until the viewport has reported once. Until then `layout` returns at once, so a
   * change of seat may ask for it at any time.
   */
  private screen: Pick<ViewportGeometry, 'full' | 'safe'> | undefined;
  /**
   * Does nothing until `admit` has bound the viewport, so `dispose` may call it even when loading
   * failed.
   */
  private unbindViewport = (): void => {};

  constructor(
    private readonly room: Room,
    art: MarlVexaArt,
  ) {
    this.table = new MarlTable(room, art);
  }

  async admit(): Promise<void> {
    const { table, room } = this;
    // Before the seat is taken: a picture that is missing must not cost the player anything.
    await table.art.lossless(() => joinParts(table));
    // Loading takes time, and the room may have been disposed meanwhile. Going on would bind the
    // viewport and ask for a seat on behalf of a closed room.
    if (table.isClosed) fail('MARL_NATIVE_ROOM_CLOSED');
    this.unbindViewport = onViewport(table.layers.scene, (screen) => {
      this.screen = screen;
      this.layout();
    });
    try {
      await table.port.join();
    } catch (error) {
      // Whoever has got a seat gives it back.
      if (room.options.gateway.scope) await table.port.leave();
      throw error;
    }
    table.world.routes.speeds = speedsOf(room.options.gateway.game);
    followFinger(table, table.gun);
  }

  start(): void {
    this.table.sounds.start();
  }

  follow({ event, body }: RoomPacket): void {
    if (event !== 'mirrorMarl') return;
    const { messages, at } = body as { messages: readonly MirrorMarlMessage[]; at?: ServerMs };
    const state = this.room.options.gateway.room;
    // Answers don't say when they were given.
    if (state) this.present(messages, at ?? state.at, state);
  }

  /**
   * Newness is judged by identity: an answer that arrives with the state object already shown runs
   * its messages, but neither `meet` nor `follow`.
   */
  private present(messages: readonly MirrorMarlMessage[], at: ServerMs, state: AuthorityRoomState): void {
    const { table, room } = this;
    const { parts, link } = table;
    const own = state.players.find(({ sessionId }) => sessionId === link.scope?.sessionId);
    if (!own) return;
    room.time.observe(at);
    table.uid = own.displayId;
    // Compared before the seat is overwritten. The world is laid out from the own seat, so a move
    // needs a new layout before the messages are shown.
    const hasMoved = own.seat !== table.ownSeat;
    table.ownSeat = own.seat;
    if (hasMoved) this.layout();
    const isNew = state !== table.state;
    if (isNew) parts.each((part) => part.meet?.(state));
    for (const message of messages) {
      const { body } = message;
      const player = table.playerOf(body.uid, state);
      table.tell({ message, body, at, player, isOwn: player === own, state });
    }
    // An answer may come without a new state.
    if (!isNew) return;
    // Replaced only after the messages, because a catch looks its fish up in `table.state` and the
    // new state may no longer have it.
    table.state = state;
    parts.each((part) => part.follow?.(state));
  }

  private layout(): void {
    if (!this.screen) return;
    const { full, safe } = this.screen;
    const { world, layers, ownSeat, game, parts } = this.table;
    // With a full height of 720 from 0 and a safe area 680 high from 20, both insets are 20.
    const insets = { top: safe.y - full.y, bottom: full.y + full.height - safe.y - safe.height };
    world.layout(full, ownSeat, game.seaKeepsSafe ? insets : {});
    layers.scene.hitArea = layers.touch.hitArea = full;
    parts.each((part) => part.layout?.(safe, full));
  }

  frame(now: number): void {
    const { table, room } = this;
    const { animation } = room.time;
    if (!animation.ready) return;
    const begin = perfBegin();
    // Set before anything draws, since the table's timed pictures read it as their clock.
    table.at = animation.at;
    table.world.draw(table.at, now, animation.delta);
    table.parts.each((part) => part.draw?.(table.at));
    perfEnd('marl.battle.draw', begin);
    table.gun.fire();
  }

  stop(): void {
    this.table.gun.stop();
  }

  async leave(): Promise<void> {
    await this.table.port.leave();
  }

  dispose(): void {
    const { table } = this;
    // Unbound first, so that no change of the viewport lays out parts that are already disposed.
    this.unbindViewport();
    table.parts.each((part) => part.dispose?.());
    table.sounds.stop();
    table.world.dispose();
  }
}
