import type { HostedRoom } from '../room/HostedRoom';

/** How many paid hits the player still has before him until the lucky treasure. */
export function showLuckyProgress(room: HostedRoom, seat: number, progress: number, threshold: number): void {
  const { game, main } = room;
  if (game === 38002 || !room.isOwn(seat)) return;
  main.luckyBonusShootTotal = threshold;
  main.luckyBonusShootCnt = progress;
  const treasure = main.playerInfoUI.fishTreasure;
  treasure?.setTotalNum(threshold);
  treasure?.setTreasureBarTimes(progress);
}
