/*
 * Plays the show of a firecracker that jumps across the sea and pays its win in stages. A command
 * takes the place of the target that was hit, starts the show there and hides the target. The
 * landings are chosen before the first jump; after that, events in the clips start the flights and
 * the payments. Landings and the end of the show share one count of paid stages, so no stage is
 * paid twice and none is left over.
 */
import { tween } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { commandOf, notify } from '../../framework/mvc';
import { getTargetSN, type SCSyncProtocolData } from '../../protocol/sync';
import type { Symbol103ConfigTableData } from '../../tables/records/targets';
import { tables } from '../../tables/TableProxy';
import { spreadCoins } from '../coins';
import type { Place } from '../events';
import { playFirecrackerCoins, playFirecrackerScore } from '../steps';
import { hideTarget, showCommand, StagedShow } from './StagedShow';

/** Beyond it the sea is far away. */
const FAR = -500;
const PLACES = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] as const;

type Spots = readonly (readonly [x: number, y: number, z: number])[];

/**
 * The columns movePosi1 to movePosi10 must all be filled, since chooseLandings takes each one
 * apart into x, y and z.
 */
const spotsOf = (row: Symbol103ConfigTableData): Spots =>
  PLACES.map((place) => row[`movePosi${place}`] as unknown as Spots[number]);

/** Where a firecracker lands four times: first far from where it is, then near, and never twice in one place. */
export function chooseLandings(spots: Spots, z: number, random = Math.random): Place[] {
  const places = spots.map(([x, y, depth]) => ({ x, y, z: depth }));
  const far = places.filter((place) => place.z < FAR);
  const near = places.filter((place) => place.z >= FAR);
  const order = z > FAR ? [far, near, near, near] : [near, far, near, near];
  // Splicing takes the chosen place out of its list, which is what prevents a repeat. If there are
  // no far places, a near one is taken instead. Once the near ones run out too, a landing is left
  // out, so the result can be shorter than four.
  return order.flatMap((list) => {
    const from = list.length ? list : near;
    return from.splice(Math.floor(random() * from.length), 1);
  });
}

/** How many stages have been paid after so many of all landings: each pays one, unless there are more. */
export const stagesUntil = (landing: number, landings: number, stages: number): number =>
  landing >= landings ? stages : Math.min(stages, Math.ceil((stages * landing) / landings));

/**
 * Landings that pay in the Jump clip, and the additional one in Jump4 when the result has its
 * multiplier flag.
 */
const [JUMPS, MORE] = [3, 1];

/** Jumps across the sea, and pays where it lands. */
export class FirecrackerPerformance3DComponent extends StagedShow {
  protected readonly sfType = 'SF_51';
  private selectedPositions: Place[] = [];
  private landings = 0;
  private playedCoinScoreCount = 0;

  protected playFX(): void {
    const { prefabNode, position } = this;
    this.landings = this.playedCoinScoreCount = 0;
    if (!prefabNode) return this.finish();
    prefabNode.active = true;
    prefabNode.setWorldPosition(position);
    // The z used here is the node's own after it was moved, so it decides whether the first
    // landing is far or near.
    this.selectedPositions = chooseLandings(spotsOf(tables().getSymbol103ConfigTableData()), prefabNode.position.z);
    this.hear(prefabNode, {
      JumpEvent: (jump: number) => this.tweenToNext(Number(jump)),
      CoinEvent: () => this.showCoinScore(),
      criticalEvent: () => this.showFubag(prefabNode.worldPosition.clone()),
      soundEvent: (id: number) => this.playSound(id),
    });
    this.follow(prefabNode, 'Jump', () =>
      this.sf.multiplierFlag ? this.follow(prefabNode, 'Jump4', () => this.leave()) : this.leave(),
    );
  }

  private tweenToNext(jump: number): void {
    // Jumps are counted from 1 in the clip. One without a chosen place moves nothing.
    const place = this.selectedPositions[jump - 1];
    const { jumpSec } = tables().getSymbol103ConfigTableData();
    if (place)
      tween(this.prefabNode!)
        .to(jumpSec, { worldPosition: { ...place } })
        .start();
  }

  private showCoinScore(): void {
    this.landings++;
    const { fishWin = [], multiplierFlag } = this.sf;
    this.pay(stagesUntil(this.landings, JUMPS + (multiplierFlag ? MORE : 0), fishWin.length));
  }

  /** All stages up to this one. */
  private pay(until: number): void {
    const { fishWin = [], fishOdds = [] } = this.sf;
    const point = this.prefabNode?.worldPosition.clone() ?? this.position;
    const from = this.playedCoinScoreCount;
    // Raised before anything is paid, and never lowered. With 5 stages over 3 landings, the second
    // landing goes from 2 to 4: coins for stages 2 and 3, then one score for both.
    this.playedCoinScoreCount = Math.max(from, until);
    for (let stage = from; stage < until; stage++) playFirecrackerCoins(this.sf, this.syncData, point, stage);
    if (until > from)
      playFirecrackerScore(this.syncData, point, {
        fishOdds: fishOdds.slice(from, until),
        fishWin: fishWin.slice(from, until),
      });
  }

  private leave(): void {
    this.follow(this.prefabNode, 'Out', () => this.finish());
  }

  /** Whatever the clips have left out is paid now. */
  private finish(): void {
    // This has to come before the node is switched off and the show is collected. Without a
    // prefab, it pays the whole win at the start position.
    this.pay(this.sf.fishWin?.length ?? 0);
    if (this.prefabNode) this.prefabNode.active = false;
    this.collect();
  }
}

const ShowCommand = showCommand('FirecrackerFXPerformance3DCommand', 'SF_51');

export const FIRECRACKER_COMMANDS = [
  ShowCommand,
  commandOf('FirecrackerFXCoin3DCommand', spreadCoins),
  /** Told to targets of a hit that has this feature. */
  commandOf('SF51SCSyncSymbolCommand', (syncData: SCSyncProtocolData) => {
    const node = SymbolProxy.getInstance().getObjectBySN(getTargetSN(syncData));
    if (!node) return;
    notify(ShowCommand.NAME, { syncData, position: node.worldPosition.clone() });
    hideTarget(getTargetSN(syncData));
  }),
];

script('Firecracker', { FirecrackerPerformance3DComponent });
