import type { Point } from '../../engine/index';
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

/** What a player sees of a room. */
export interface View {
  /** Where fish swim on the screen. */
  fish(): Point[];
  /** Where one of them swims. */
  place(id: string): Point | undefined;
  /** His balance in units. */
  units(): number;
  /** How far the coins of his wins stand from where their row begins at his seat, where they stand there at all. */
  coins?(): number;
}

const HERE = { x: 0, y: 0 };

export const VIEWS: Readonly<Record<Family, (family: unknown) => View>> = {
  vosk(family) {
    const battle = (family as VoskNativeRoom).battle!;
    return {
      fish: () => [...battle.shoal.actors.values()].map(({ node }) => node.toStage(HERE)),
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
    const row = [...screen.root.walk()].find(({ name }) => name === 'coin-stacks')!;
    return {
      fish() {
        const fish = world.randomVisibleFish();
        const at = fish && place(fish.id);
        return at ? [at] : [];
      },
      place,
      units: () => Number(seats.own.player!.balanceUnits),
      coins() {
        const start = row.toStage(HERE);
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
      fish: () => [...actors.keys()].flatMap((id) => place(id) ?? []),
      place,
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
      const point = shown && targets.lockPoint(shown);
      const at = point && table.art.camera.project(point);
      return at && table.layers.scene.toStage(at);
    };
    return {
      fish: () => [...fish.keys()].flatMap((id) => place(id) ?? []),
      place,
      units: () => Number(table.model.players.find(({ seat }) => seat === table.ownSeat)!.walletCredit),
    };
  },
  pym: () => ({
    fish: () => [...driver.fish.values()].filter(({ node }) => node.visible).map(({ node }) => node.toStage(HERE)),
    place: (id) => driver.fish.get(id)?.node.toStage(HERE),
    units: () => Number(ownMember()!.balance) - driver.keptBack,
  }),
};
