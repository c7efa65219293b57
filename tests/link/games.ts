/*
 * Turns a product id into a table with three steps, enter, fire and leave, so that tests can play
 * any product without knowing its protocol. The room's own fields choose which of three protocols
 * is spoken. A table keeps its counters in its closure while the session stays in the gateway's
 * scope, so enter has to be answered before the other steps.
 */
import { corvoGeometryVersion } from '../../v2/src/mirror-corvo/geometry';
import type { MirrorMarlReply } from '../../v2/src/mirror-marl/records';
import type { Fields } from '../../v2/src/primitives';
import { inRoom } from '../../v2/src/records/commands/room';
import type { HallRoom } from '../../v2/src/records/hall';
import type { LinkedClient } from './client';

/**
 * Just these two members are needed, so a ScriptedClient can sit at a table as well as a
 * LinkedClient.
 */
type Client = Pick<LinkedClient, 'gateway' | 'api'>;

/** How a presentation of one family asks for the common steps of play. */
export interface Table {
  enter(): Promise<unknown>;
  fire(): Promise<unknown>;
  leave(): Promise<unknown>;
}

const AIM = { aimX: 640, aimY: 300 };

function battleTable({ gateway }: Client, { productId, roomTypeId, powers }: HallRoom, cannonId = '1'): Table {
  let seq = 0;
  return {
    enter: () => gateway.request('room.enter', { productId, roomTypeId }),
    // The scope is read anew at each shot. The counter rises before it is used, so the first shot
    // of a new table has seq 1.
    fire: () =>
      gateway.request('room.fire', inRoom(gateway.scope!, { seq: ++seq, cannonId, power: powers[0]!, ...AIM })),
    leave: () => gateway.answer('room.leave', gateway.scope),
  };
}

const instance = (prefix: string) => `${prefix}_${crypto.randomUUID().replaceAll('-', '')}`;

function corvoTable({ gateway }: Client, { releaseId: templateId, powers }: HallRoom): Table {
  const page = instance('corvo');
  let serial = 0;
  const ask = (command: string, body: Fields = {}, kind: 'login' | 'extension' = 'extension') => {
    const operationId = `${page}_${++serial}`;
    const request = { templateId, operationId, kind, command, body, scope: gateway.scope };
    return gateway.request('room.mirrorCorvo.request', request);
  };
  return {
    async enter() {
      await ask('login', { geometryVersion: corvoGeometryVersion }, 'login');
      await ask('EV_GS_JOIN_FISHING', { roomIndex: 0 });
    },
    // The bullet's id is built before ask raises the counter: after the two requests of enter, the
    // first shot is n2 while its operationId ends in _3.
    fire: () => ask('EV_GS_FIRE', { bulletID: `n${serial}`, bulletType: '1', totalBet: powers[0], fortAngle: 0 }),
    leave: () => ask('EV_GS_LOGOUT'),
  };
}

function marlTable({ gateway }: Client, { releaseId: templateId, powers }: HallRoom): Table {
  const page = instance('marl');
  let serial = 0;
  let clientWorld: MirrorMarlReply['world'];
  const ask = async (service: number, cmd: number, body: Fields = {}) => {
    const operationId = `${page}_${++serial}`;
    const request = { templateId, operationId, service, cmd, body, clientWorld, scope: gateway.scope };
    return gateway.request('room.mirrorMarl.request', request);
  };
  return {
    async enter() {
      // The first request goes out without a world. The one in its reply is kept and sent with
      // each later request of this table.
      clientWorld = (await ask(1, 0)).world;
      await ask(21, 0, { type: 1 });
    },
    fire: () => ask(21, 8, { multi: powers[0], angel: 0, bulletid: String(serial), fishid: '0' }),
    leave: () => ask(21, 12),
  };
}

/** The first room of a product, as the presentation of its family plays it. */
export function tableOf(client: Client, productId: string): Table {
  // A product without a room fails on the next line, since nothing is found to read from.
  const room = client.api.rooms.find((row) => row.productId === productId)!;
  if (room.mirrorCorvo) return corvoTable(client, room);
  return room.mirrorMarl ? marlTable(client, room) : battleTable(client, room);
}
