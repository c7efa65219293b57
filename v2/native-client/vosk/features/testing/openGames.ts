import { hitTest } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import type { AuthorityFish } from '../../../../src/records/authority';
import { readRoomCommand } from '../../../../src/records/commands/room';
import type { VoskSourceId } from '../../../../src/vosk/products';
import type { VoskRoomArt } from '../../art/room/VoskRoomArt';
import { Hand } from '../../hud/testing/hand';
import { enterRoom, type PlayedRoom } from '../../room/testing/openRoom';
import type { VoskBattle } from '../../room/VoskBattle';

/** A room with all its bonus games. Their steps go to a real projection, and what follows comes back at once. */
export class PlayedGames {
  private readonly hand = new Hand();
  private shots = 0;

  constructor(readonly played: PlayedRoom) {
    const { gateway, table, room } = played;
    const { request } = gateway;
    gateway.request = async (method, body) => {
      const reply = await request(method, body);
      if (method !== 'room.vosk.action') return reply;
      const answer = await table.adapter.action(readRoomCommand('room.vosk.action', body!));
      for (const packet of table.adapter.presentation()) room.receive(packet);
      return answer;
    };
  }

  get battle(): VoskBattle {
    return this.played.battle;
  }

  /** Time passes in steps of a frame, and answers arrive. */
  async pass(ms: number, step = 50): Promise<void> {
    for (let passed = 0; passed < ms; passed += step) {
      this.played.pass(step);
      await this.played.settle();
    }
  }

  /** A capture worth ten coins. */
  async capture(fish: AuthorityFish, fields: object = {}): Promise<void> {
    await this.pass(50);
    this.played.table.capture((this.shots += 1), fish, fields);
    await this.pass(50);
  }

  /** The steps that were taken in bonus games. */
  get steps(): string[] {
    const { asked } = this.played;
    return asked
      .filter(({ method }) => method === 'room.vosk.action')
      .map(({ body }) => [body.op, body.choice].filter((part) => part !== undefined).join(' '));
  }

  /** What can be read over the pond. */
  get texts(): string[] {
    const { panels, fx } = this.battle.layers;
    return [panels, fx].flatMap((layer) => this.hand.texts(layer));
  }

  /** Presses what lies at that place of the stage, y downwards. */
  async press(x: number, y: number): Promise<void> {
    const { frame, scene } = this.battle.layers;
    const at = scene.toStage({ x, y });
    const target = hitTest(frame, frame.fromStage(at)) ?? frame;
    for (const type of ['down', 'up', 'click'] as const) bubble(target, type, at);
    await this.played.settle();
  }
}

export const playGames = async (sourceId: VoskSourceId, art?: Partial<VoskRoomArt>): Promise<PlayedGames> =>
  new PlayedGames(await enterRoom(sourceId, art));
