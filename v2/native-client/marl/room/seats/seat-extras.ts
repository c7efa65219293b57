/*
 * Builds what two games add to the common seat. Each async function loads its art once and returns
 * a factory; a call of the factory makes one seat's extras, so seats share the loaded art while
 * cannon, wallet and counter stay their own. The hooks come to life in mount: before it has run
 * they do nothing or are absent.
 */
import { FREE_BULLETS } from '../../../../src/mirror-marl/art/modes';
import { BALANCE_DIGITS_5009, LEVEL_DIGITS_5009 } from '../../../../src/mirror-marl/art/seats';
import type { ServerMs } from '../../../../src/records/authority';
import { prepareMarl5004CannonArt } from '../../features/laser/cannon-skins';
import type { Marl5009ModeHud } from '../../features/modes/mode-hud';
import { MarlCoinParticles, type WalletArrival } from '../../particles/coins';
import type { MarlVexaArt } from '../../art/MarlVexaArt';
import { findNode, needNode } from '../find-node';
import type { StationParts } from './Station';

/** What only some games' seats have. */
export interface SeatExtras {
  mount?(parts: StationParts): void | Promise<void>;
  /** Somebody else sits here now. */
  reset?(): void;
  turn?(rotation: number): void;
  setPower?(units: number): void;
  writeBalance?(text: string): void;
  writeLevel?(text: string): void;
  /** The free bullets that are left. */
  writeFreeShots?(count: number): void;
  /** Coins reach the purse. */
  arrive?(at: ServerMs): void;
  draw?(at: ServerMs): void;
}

const MISSING = 'MARL5009_NATIVE_BATTERY_ART_MISSING';
const SIZES = { balance: 30, level: 16 };

/** The cannon of game 5004 looks the stronger, the more it bets. */
export async function cannons5004(art: MarlVexaArt): Promise<() => SeatExtras> {
  const skins = await prepareMarl5004CannonArt(art);
  return () => {
    // Does nothing until mount has found a cannon, so a bet that arrives earlier, or at a seat
    // without one, is dropped and not kept for later.
    let dress = (_: number): void => {};
    return {
      mount({ gun, flash, betGround }) {
        const cannon = skins.mount(gun, flash!, betGround!);
        if (cannon) dress = (units) => cannon.setPower(units);
      },
      setPower: (units) => dress(units),
    };
  };
}

/** Game 5009 writes in digits of its own, and lets coins spray from the purses. */
export async function seats5009(art: MarlVexaArt, modes?: Marl5009ModeHud): Promise<() => SeatExtras> {
  // Awaited before the rest because the wallet art is prepared with these particles; without them
  // it is prepared with a falsy value instead.
  const coins = await art.coinParticles();
  const [balance, level, arrival] = await Promise.all([
    art.prepareLabelAtlas(BALANCE_DIGITS_5009),
    art.prepareLabelAtlas(LEVEL_DIGITS_5009),
    art.prepareWalletArrival5009(coins && new MarlCoinParticles(coins)),
  ]);
  return () => {
    let wallet: WalletArrival | undefined;
    let counter: { update(count: number): void } | undefined;
    const extras: SeatExtras = {
      async mount(parts) {
        const { bank, balanceSlot, mount } = parts;
        parts.balance.visible = false;
        wallet = arrival(needNode(bank, 'goldicon1', MISSING));
        // The writer is made at mount because it needs this seat's slot, and the digits are fitted
        // to that slot's width. A second mount would start with a fresh memory of what is shown.
        extras.writeBalance = writer((text) => balance(balanceSlot, text, SIZES.balance, balanceSlot.width));
        const plate = needNode(bank, 'level', MISSING);
        extras.writeLevel = writer((text) => level(plate, text, SIZES.level, plate.width));
        // The prefab's own counter is only a pattern.
        const pattern = findNode(mount, FREE_BULLETS.counter);
        if (pattern) pattern.visible = false;
        // Balance and level can already be written while this loads. Until it is there, free shots
        // are ignored and turn stays absent; without a mode HUD that remains so.
        const count = await modes?.count();
        if (!count) return;
        counter = count;
        mount.add(count.node);
        extras.turn = (rotation) => void (count.node.rotation = rotation);
      },
      reset: () => wallet?.reset(),
      writeFreeShots: (count) => counter?.update(count),
      arrive: (at) => wallet?.trigger(at),
      draw: (at) => wallet?.draw(at),
    };
    return extras;
  };
}

/** Digits are only drawn anew when they say something else. */
function writer(write: (text: string) => void): (text: string) => void {
  // Starts empty, so a first empty text draws nothing. Writing "120", "120", "95" draws twice.
  let shown = '';
  return (text) => {
    if (text === shown) return;
    shown = text;
    write(text);
  };
}
