import type { Point } from '../../engine/index';
import { driver } from '../../v2/client/battle-driver/driver';
import { ownMember } from '../../v2/client/battle-driver/room/own';
import type { CorvoNativeRoom } from '../../v2/native-client/corvo/room/CorvoNativeRoom';
import type { M7011Room } from '../../v2/native-client/m7011/room/M7011Room';
import type { MarlNativeBattle } from '../../v2/native-client/marl/room/MarlNativeBattle';
import type { VoskNativeRoom } from '../../v2/native-client/vosk/room/VoskNativeRoom';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import type { Family } from '../../v2/src/primitives/sources';

/** What a player sees of a room. */
export interface View {
  /** Where fish swim on the screen. */
  fish(): Point[];
  /** His balance in units. */
  units(): number;
}

const HERE = { x: 0, y: 0 };

export const VIEWS: Readonly<Record<Family, (family: unknown) => View>> = {
  vosk(family) {
    const battle = (family as VoskNativeRoom).battle!;
    return {
      fish: () => [...battle.shoal.actors.values()].map(({ node }) => node.toStage(HERE)),
      units: () => Math.round(Number(battle.purse.shown) * AMOUNT_SCALE),
    };
  },
  marl(family) {
    const { world, seats, layers } = (family as MarlNativeBattle).table;
    return {
      fish() {
        const fish = world.randomVisibleFish();
        const at = fish && world.fishScreen(fish.id);
        return at ? [layers.touch.toStage(at)] : [];
      },
      units: () => Number(seats.own.player!.balanceUnits),
    };
  },
  corvo(family) {
    const battle = (family as CorvoNativeRoom).battle!;
    const { pond, seats } = battle;
    return {
      fish: () =>
        [...battle['shoal']['actors'].values()].flatMap(({ center }) =>
          center ? [pond.layers.world.toStage(center)] : [],
        ),
      units: () => seats.own!.balance - seats.own!.held,
    };
  },
  m7011(family) {
    const room = family as M7011Room;
    const { table } = room;
    const targets = room['gunner']['targets'];
    return {
      fish: () =>
        [...table.model.fish.values()].flatMap((fish) => {
          const point = targets.lockPoint(fish);
          const at = point && table.art.camera.project(point);
          return at ? [table.layers.scene.toStage(at)] : [];
        }),
      units: () => Number(table.model.players.find(({ seat }) => seat === table.ownSeat)!.walletCredit),
    };
  },
  pym: () => ({
    fish: () => [...driver.fish.values()].filter(({ node }) => node.visible).map(({ node }) => node.toStage(HERE)),
    units: () => Number(ownMember()!.balance) - driver.keptBack,
  }),
};
