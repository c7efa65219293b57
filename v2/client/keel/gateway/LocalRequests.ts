/*
 * Routes the presentation's requests by method name to the gateway or to the family of the
 * selected room. Entering a room first finds its row and projection, then selects it, and only
 * then joins. The native pages have no such step: the first command of a page instance selects the
 * room, and later ones go through the same `NativePage`, which remembers its replies. Apart from
 * entering and those page commands, requests that concern a room are checked against the gateway's
 * scope.
 */
import { fail, isRecord, requireValue, type Fields } from '../../../src/primitives';
import {
  isRoomCommand,
  readRoomCommand,
  type RoomCommand,
  type RoomCommandName,
  type RoomReply,
} from '../../../src/records/commands/room';
import type { HallRoom } from '../../../src/records/hall';
import type { AuthorityReply } from '../../../src/records/room-packet';
import { sameRoom } from '../scope';
import { commonSnapshot } from './common-snapshot';
import { departure } from './departure';
import type { NativeMethod, NativeSender } from './family-room';
import { readNativeCommand } from './native-instance';
import { NativePage } from './NativePage';
import type { GatewayParts } from './parts';
import type { ProjectionGateway } from './projection-port';
import type { ProjectRoom } from './projections';

/** Room methods that only some families answer, and what the others say. */
const FAMILY_METHODS: { readonly [Name in RoomCommandName]?: string } = {
  'room.fire': 'KEEL_SOURCE_ADAPTER_PENDING',
  'room.feature': 'KEEL_SOURCE_ADAPTER_PENDING',
  'room.accumulator': 'SOURCE_ACCUMULATOR_DISABLED',
  'room.mirror7011.special': 'KEEL_SOURCE_MISMATCH',
};

/** Answers what a presentation asks: it chooses, enters and leaves rooms, and its family answers the rest. */
export class LocalRequests {
  /**
   * One page is kept at a time. A command from another instance replaces it, and the remembered
   * replies go with it.
   */
  private page: NativePage | undefined;

  constructor(
    private readonly parts: GatewayParts,
    private readonly gateway: ProjectionGateway,
  ) {}

  async answer(method: string, body: unknown): Promise<unknown> {
    const { gateway } = this;
    // A body that is no record counts as empty, so it is the readers and scope checks below that
    // refuse it.
    const fields = isRecord(body) ? body : {};
    requireValue(isRoomCommand(method), 'KEEL_SOURCE_ADAPTER_PENDING');
    switch (method) {
      case 'auth':
        return gateway.identity;
      case 'room.enter':
        return this.enter(readRoomCommand(method, fields));
      case 'room.leave':
        // A room that couldn't be shown has been left without the presentation's asking.
        if (gateway.scope) this.requireScope(fields);
        return gateway.leave();
      case 'room.snapshot':
        this.requireScope(fields);
        return this.snapshot();
      case 'room.mirrorCorvo.request':
        return this.nativeRequest(method, readRoomCommand(method, fields));
      case 'room.mirrorMarl.request':
        return this.nativeRequest(method, readRoomCommand(method, fields));
      default:
        return this.askFamily(method, fields);
    }
  }

  private async askFamily<Name extends RoomCommandName>(method: Name, fields: Fields): Promise<RoomReply<Name>> {
    const answer = this.parts.selection.family?.methods[method];
    const refusal = FAMILY_METHODS[method];
    // A method that neither the family nor the table knows fails before the scope is looked at.
    // One that the table refuses still needs the right scope first, so a stale request hears
    // `STALE_ROUTE`.
    if (!answer && !refusal) fail('KEEL_SOURCE_ADAPTER_PENDING');
    this.requireScope(fields);
    return answer ? answer(readRoomCommand(method, fields)) : fail(refusal!);
  }

  private requireScope(input: Fields): void {
    requireValue(sameRoom(input, this.gateway.scope), 'STALE_ROUTE');
  }

  private async enter({ productId, roomTypeId }: RoomCommand<'room.enter'>): Promise<AuthorityReply> {
    const { gateway } = this;
    const { api, selection, operations } = this.parts;
    const room = api.rooms.find((row) => row.productId === productId && row.roomTypeId === roomTypeId);
    const project = await selection.projectionOf(room);
    if (!room || !project) fail('ROOM_CLOSED');
    // Selecting drops the state of the former room, so this check has to pass before anything is
    // changed.
    operations.requireSettled();
    this.select(room, project);
    // The fourth family joins with a command of its page.
    if (selection.family?.methods['room.mirrorMarl.request']) fail('KEEL_SOURCE_ADAPTER_PENDING');
    // The order matters: the room is selected before the join, and the snapshot taken after it
    // feeds the family's `admission`. Those fields are spread last, so they win over equal names
    // from the join.
    const admission = await gateway.join();
    const state = await gateway.snapshot();
    return operations.orLeave(async () => ({
      ...admission,
      template: gateway.selected,
      ...selection.family?.admission?.(state),
    }));
  }

  private select(room: HallRoom, project: ProjectRoom): void {
    const { selection, operations, states, deliver } = this.parts;
    operations.restartShots();
    // `newest` belongs to the room before. It is cleared ahead of the new choice, so that it isn't
    // taken for a state of the new room.
    states.newest = undefined;
    selection.choose(room, () => project(this.gateway, deliver));
  }

  private async snapshot(): Promise<unknown> {
    const { api, selection } = this.parts;
    const state = await this.gateway.snapshot();
    if (selection.family?.snapshot) return selection.family.snapshot(state);
    // A product without a row in `games` passes on an undefined shot interval.
    const current = api.games.find(({ gameId }) => gameId === selection.room.productId);
    return commonSnapshot(state, selection.room, current?.shotIntervalMs);
  }

  /** Answers a command of a third- or fourth-family page. The first one of a page chooses its room. */
  private async nativeRequest<Name extends NativeMethod>(
    method: Name,
    body: RoomCommand<Name> & NativeSender,
  ): Promise<RoomReply<Name>> {
    const { api, selection, operations } = this.parts;
    const command = readNativeCommand(body.operationId, method);
    const { templateId } = body;
    const room = api.rooms.find(({ releaseId }) => releaseId === templateId);
    // This await comes before the page is compared. From there until the page is replaced nothing
    // waits, so two first commands of one instance can't both select the room.
    const project = await selection.projectionOf(room);
    if (this.page?.instance !== command.instance) {
      operations.requireSettled();
      // Asked for a new page alone: a page that is already open goes on even when its room is no
      // longer listed.
      if (!room || !project) fail('KEEL_TEMPLATE_NOT_PUBLISHED');
      this.select(room, project);
      this.page = new NativePage(command.instance, templateId);
    }
    return this.page.answer(command, body, () => this.runNative(method, body));
  }

  private async runNative<Name extends NativeMethod>(method: Name, body: RoomCommand<Name>): Promise<RoomReply<Name>> {
    // Taken before the command runs, because a command that leaves the room clears the gateway's
    // scope, and the departure must still name the old one. The `finally` below announces it even
    // when the command fails.
    const { scope } = this.gateway;
    const answer = this.parts.selection.family?.methods[method];
    if (!answer) return fail('KEEL_SOURCE_MISMATCH');
    try {
      return await answer(body);
    } finally {
      // Asked for, or since the room couldn't be shown any more.
      if (scope && !this.gateway.scope) this.parts.deliver(departure('room.left', scope));
    }
  }
}
