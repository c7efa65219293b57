/*
 * Reads the fish, their places and the balance out of the client's own battle. Table picks a
 * reader from VIEWS by family each time the player sits down, unless a page takes its place.
 * Readers hold on to parts of the battle found at that moment, so a view serves one stay in a
 * room. Places are in stage coordinates, as the screen's finger takes them.
 */
import type { Point, SceneNode } from '../../engine/index';
import { driver } from '../../v2/client/battle-driver/driver';
import { ownMember } from '../../v2/client/battle-driver/room/own';
import type { CorvoNativeRoom } from '../../v2/native-client/corvo/room/CorvoNativeRoom';
import type { M7011Room } from '../../v2/native-client/m7011/room/M7011Room';
import type { MarlNativeBattle } from '../../v2/native-client/marl/room/MarlNativeBattle';
import type { VoskNativeRoom } from '../../v2/native-client/vosk/room/VoskNativeRoom';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import type { Family } from '../../v2/src/primitives/sources';
import { fishIdOf } from '../../v2/src/vosk/page/fish-key';
import { screen } from './screen';

/** A fish on the screen, by the authority's name. */
export interface Swimmer extends Point {
  readonly id: string;
  /** Half its length, where that is known. */
  readonly radius?: number;
  /** Its belly is up. */
  readonly isOnBack?: boolean;
  /** To be asked once it isn't listed any more, too. */
  readonly hasFaded?: () => boolean;
}

/** What a player sees of a room. */
export interface View {
  fish(): Swimmer[];
  /** Where one of them swims. */
  place(id: string): Point | undefined;
  /** His balance in units. */
  units(): number;
  /** How far the coins of his wins stand from where their row begins at his seat, where they stand there at all. */
  coins?(): number;
}

const HERE = { x: 0, y: 0 };
const ABOVE = { x: 0, y: -1 };
/** Fish that climb or dive steeply are still upright. */
const LEAST_DOWN = 0.35;
const LEAST_ALPHA = 0.3;

/**
 * A fish without a place gives an empty list, which flatMap drops.
 */
const listed = (id: string, at: Point | undefined): Swimmer[] => (at ? [{ id, ...at }] : []);

function swimmer(id: string, node: SceneNode): Swimmer {
  const [at, back] = [node.toStage(HERE), node.toStage(ABOVE)];
  // Stage y grows downwards. Divided by the distance between the two points, whatever the fish's
  // size, the drop is -1 for an upright fish and 1 for one on its back. One that climbs straight
  // up gives 0 and counts as upright.
  const isOnBack = back.y - at.y > LEAST_DOWN * Math.hypot(back.x - at.x, back.y - at.y);
  // The node is kept, so fading can be asked about after the fish has left the list. The place and
  // isOnBack stay those of this moment.
  return { id, ...at, isOnBack, hasFaded: () => node.alpha < LEAST_ALPHA };
}

export const VIEWS: Readonly<Record<Family, (family: unknown) => View>> = {
  vosk(family) {
    const battle = (family as VoskNativeRoom).battle!;
    return {
      fish: () => [...battle.shoal.actors].map(([key, { node }]) => swimmer(fishIdOf(key), node)),
      // The actors go by another key, so each key is turned into the authority's id until one
      // fits.
      place: (id) => [...battle.shoal.actors].find(([key]) => fishIdOf(key) === id)?.[1].node.toStage(HERE),
      units: () => Math.round(Number(battle.purse.shown) * AMOUNT_SCALE),
    };
  },
  marl(family) {
    const { world, seats, layers } = (family as MarlNativeBattle).table;
    const place = (id: string) => {
      const at = world.fishScreen(id);
      return at && layers.touch.toStage(at);
    };
    // Sought only once, so the row must be in the scene when the view is made.
    const row = [...screen.root.walk()].find(({ name }) => name === 'coin-stacks')!;
    return {
      fish: () =>
        [...world['actors']].flatMap(([id, { visual }]) => (visual.node.visible ? swimmer(id, visual.node) : [])),
      place,
      units: () => Number(seats.own.player!.balanceUnits),
      coins() {
        const start = row.toStage(HERE);
        // A row that begins at 500 with stacks at 520 and 470 gives 30, the farthest on either
        // side. One without stacks gives 0.
        return Math.max(0, ...row.children.map((stack) => Math.abs(stack.toStage(HERE).x - start.x)));
      },
    };
  },
  corvo(family) {
    const battle = (family as CorvoNativeRoom).battle!;
    const { pond, seats } = battle;
    const { actors } = battle['shoal'];
    const place = (id: string) => {
      const center = actors.get(id)?.center;
      return center && pond.layers.world.toStage(center);
    };
    return {
      fish: () => [...actors.keys()].flatMap((id) => listed(id, place(id))),
      place,
      // A balance of 1000 with 30 held gives 970.
      units: () => seats.own!.balance - seats.own!.held,
    };
  },
  m7011(family) {
    const room = family as M7011Room;
    const { table } = room;
    const targets = room['gunner']['targets'];
    const { fish } = table.model;
    const place = (id: string) => {
      const shown = fish.get(id);
      // If any step of this chain yields nothing, the fish has no place and isn't listed.
      const point = shown && targets.lockPoint(shown);
      const at = point && table.art.camera.project(point);
      return at && table.layers.scene.toStage(at);
    };
    return {
      fish: () => [...fish.keys()].flatMap((id) => listed(id, place(id))),
      place,
      units: () => Number(table.model.players.find(({ seat }) => seat === table.ownSeat)!.walletCredit),
    };
  },
  // Takes no argument: this battle is read from the driver module, and Table has no room to hand
  // over.
  pym: () => ({
    // Hidden fish aren't listed, but place still answers for them.
    fish: () => [...driver.fish].flatMap(([id, { node }]) => listed(id, node.visible ? node.toStage(HERE) : undefined)),
    place: (id) => driver.fish.get(id)?.node.toStage(HERE),
    units: () => Number(ownMember()!.balance) - driver.keptBack,
  }),
};
