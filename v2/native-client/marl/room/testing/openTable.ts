/*
 * Opens a real room and battle for tests, with blank art and a fake table in the server's place. A
 * request of the room is noted in asked, may be refused, and else goes to the table. Nothing comes
 * back by itself: pass moves the time, hands the table's messages to the room and draws a frame,
 * and settle lets pending promises finish. Tests must have vitest's fake timers on.
 */
import { vi } from 'vitest';
import { frames, SceneNode } from '../../../../../engine/index';
import { bubble } from '../../../../../engine/node/events';
import { MarlTable as FakeTable } from '../../../../client/keel/marl/testing/MarlTable';
import { marlFish } from '../../../../src/mirror-marl/fish';
import type { MarlSourceId } from '../../../../src/mirror-marl/sources';
import { marlWorld } from '../../../../src/mirror-marl/world/contract';
import type { Fields } from '../../../../src/primitives';
import { Room } from '../../../room/Room';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { blankMarlArt } from '../../features/testing/blank-marl-art';
import { MarlNativeBattle } from '../MarlNativeBattle';
import { roomOptions } from './room-options';

/** What the room looks for in a cannon and a purse. */
const PARTS = ['BatterySprite', 'textChips', 'textMoneys', 'textUserName', 'menuBtn', 'exitBtnNode'];
const MENU = ['helpBtnNode', 'setBtnNode', 'reportBtnNode', 'IceDing', 'iceBG'];

/**
 * Each call makes a new tree, so two pieces of art never share a node. All names hang directly
 * under it, whichever prefab was asked for, and have a size so that layout has something to
 * measure.
 */
async function node(): Promise<SceneNode> {
  const made = new SceneNode('node').size(100, 100);
  for (const name of [...PARTS, ...MENU]) made.add(new SceneNode(name)).size(40, 20);
  return made;
}

/**
 * Gives the fish rows the shape of the art's own table, with the radius as a pair in text: 30
 * becomes "30,30".
 */
const fishRows = (sourceId: MarlSourceId) =>
  new Map(
    marlFish(sourceId).map(({ id, speed, radius }) => [id, { Fish: { Speed: speed, Radius: `${radius},${radius}` } }]),
  );

/** Art that can't be seen. */
const blankRoomArt = (sourceId: MarlSourceId): MarlVexaArt =>
  blankMarlArt(sourceId, {
    world: marlWorld(sourceId),
    fish: fishRows(sourceId),
    sound: () => undefined,
    battleNode: node,
    battleSubtree: node,
    prefabNode: node,
    background: async () => ({ node: await node(), draw() {} }),
    // Four separate nodes, one for each seat; node ignores the index that map passes.
    waitingSeats: () => Promise.all([0, 1, 2, 3].map(node)),
    coinParticles: async () => undefined,
    deathParticles: async () => new Map(),
    ambientParticles: async () => [],
  }).art;

/** A room of the app before a table whose authority is the test. */
export class PlayedRoom {
  readonly table: FakeTable;
  readonly room: Room;
  readonly battle: MarlNativeBattle;
  /** What the room has asked for, as "service/command". */
  readonly asked: { readonly command: string; readonly body: Fields }[] = [];
  /** What the app has heard. */
  readonly told: string[] = [];
  /** What a command is refused with. */
  readonly refusals: Record<string, string> = {};

  constructor(sourceId: MarlSourceId, art = blankRoomArt(sourceId)) {
    const table = new FakeTable(sourceId, { marlRules: undefined });
    this.table = table;
    const options = roomOptions(table, undefined, {
      // Noted before the refusal is looked up, so a refused command still appears in asked. What
      // is thrown here rejects the room's request before the table sees it.
      asked: (command, body) => {
        this.asked.push({ command, body });
        const refusal = this.refusals[command];
        if (refusal) throw new Error(refusal);
      },
      told: (words) => this.told.push(words),
    });
    // Room must call the factory within its own constructor, since battle is read straight after
    // it.
    let battle!: MarlNativeBattle;
    this.room = new Room(options, (room) => (battle = new MarlNativeBattle(room, art)));
    this.battle = battle;
  }

  /** Time passes at the table; the room hears of it and draws. */
  pass(ms = 50): void {
    // The order matters: timers run first, then the table tells what happened in the same span,
    // then the clock reaches the room ahead of the battle's messages, and the frame comes last so
    // that it draws the new state.
    vi.advanceTimersByTime(ms);
    const messages = this.table.told(ms);
    const { at, scope } = this.table;
    this.room.receive({ event: 'source.clock', body: { at, paused: false }, scope });
    this.room.receive({ event: 'mirrorMarl', body: { at, messages }, scope });
    frames.run(performance.now());
  }

  /** Touches the screen, in the app's design space. */
  touch(type: 'down' | 'move' | 'up', x: number, y: number): void {
    bubble(this.battle.table.layers.touch, type, { x, y, pointerId: 1 });
  }

  /** Lets answers arrive. */
  async settle(): Promise<void> {
    // Moves no time, but runs the timers already due and the promise callbacks waiting behind
    // them.
    await vi.advanceTimersByTimeAsync(0);
  }

  /**
   * In the order of asking, refused ones included; empty if the command was never asked.
   */
  bodies(command: string): Fields[] {
    return this.asked.filter((each) => each.command === command).map(({ body }) => body);
  }
}

/**
 * Returns after one pass of 50 ms, so the room has had its first clock and messages and has drawn
 * once.
 */
export async function enterTable(sourceId: MarlSourceId, art?: MarlVexaArt): Promise<PlayedRoom> {
  const played = new PlayedRoom(sourceId, art);
  await played.room.enter();
  played.pass();
  return played;
}
