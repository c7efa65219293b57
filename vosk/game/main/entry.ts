/*
 * Takes in what arrives about the room and its seats: the player's own seat, the cannons with
 * their costs, the fish settings and the records of seats. The values go into the shared model,
 * which shots and prizes read later, and from there or directly to the seat displays. enterRoom
 * reads the spec and the first level that setUpGame has put into the model, so it can only run
 * after that.
 */
import { assetManager } from '../../../hosted/engine';
import { hintOwnSeat } from '../seats/hint';
import { coinText } from '../room/amounts';
import { AudioController } from '../room/AudioController';
import { model } from '../room/GameModel';
import { Layers } from '../room/Layers';
import type { GameMain } from './GameMain';

/** The player has his seat. */
export function enterRoom(main: GameMain, { sn: seat }: { sn: number }): void {
  const { playerInfoUI, cannonUI, infoBar } = main;
  model.customSeatID = seat;
  const layers = Layers.getInstance();
  layers.turnPond();
  playerInfoUI.arrange();
  cannonUI.place(layers.controls);
  const { account, credit } = model.spec.info;
  // The seat number serves as the player's id until a seat record brings another one through
  // updateSeat.
  playerInfoUI.setPlayer(seat, { playerId: seat, name: account, weaponLevel: model.firstLevel, state: 0 });
  model.setPureCreditByseat(seat, credit);
  infoBar.show(account, coinText(model.costOf(model.firstLevel)));
  main.inBonusGameType = 0;
  hintOwnSeat();
  AudioController.instance.playMusic('seaMusic');
  // Not awaited, so the player doesn't wait for these images to enter.
  void assetManager.loadLateImages();
}

interface WeaponScores {
  /** Hits until the lucky treasure opens; none where it is negative. */
  readonly l: number;
  readonly s: readonly { readonly s: number; readonly sp: number; readonly fc: number }[];
}

export function takeWeaponScore(main: GameMain, { l: total, s: scores }: WeaponScores): void {
  // The weapons carry no level number of their own, so the order of the message is kept.
  model.weapons = scores.map(({ s, sp, fc }) => ({ cost: s, speed: sp, catchCount: fc }));
  main.luckyBonusShootTotal = total;
  const { fishTreasure } = main.playerInfoUI;
  fishTreasure.setTreasureActive(total >= 0);
  // A total of -1 switches the treasure off and leaves count and bar alone, and showLuckyBonus
  // then does nothing either. A total of 0 still counts as active.
  if (total < 0) return;
  main.luckyBonusShootCnt = 0;
  fishTreasure.setTotalNum(total);
}

export function takeFishSetting({ t: kinds, sp: speeds }: { t: readonly number[]; sp: readonly number[] }): void {
  // Both lists hold plain numbers, so mind the order: speeds go first.
  model.setFish(speeds, kinds);
}

export interface SeatRecord {
  readonly s: number;
  readonly p: unknown;
  readonly n: string;
  readonly po: number;
  readonly w: number;
  readonly r: number;
  readonly b: number;
}

/** With `full`, the record also says where the cannon points and which bonus game is played. */
export function updateSeat({ playerInfoUI }: GameMain, record: SeatRecord, full = false): void {
  const { s: seat, p: playerId, n: name, po: credit, w: weaponLevel } = record;
  // Sets the balance outright, where shots and prizes add to it.
  model.setPureCreditByseat(seat, credit);
  // A short record must not end a bonus game in progress, so the known state is kept; a seat not
  // known yet gets 0.
  const state = full ? record.b : (model.getPlayerData(seat)?.state ?? 0);
  playerInfoUI.setPlayer(seat, { playerId, name, weaponLevel, state });
  playerInfoUI.seat(seat).cannon.setRotation(90);
}
