/*
 * Coins spring out of what has paid and fly to the winner's cannon. A hit asks a command for all its coins, and that plays them
 * one by one.
 */
import { tween, Vec3, type Tween, type Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { mirror7011CoinArc, mirror7011CoinLanding } from '../../../../../v2/src/mirror7011/reward-effects';
import { FortProxy } from '../battle/forts/FortProxy';
import { commandOf, notify, type CommandClass } from '../framework/mvc';
import { getTargetId, getTargetSN, type SCSyncProtocolData } from '../protocol/sync';
import { tables } from '../tables/TableProxy';
import { AnimationNode } from '../util/AnimationNode';
import { CanvasUtil } from '../util/CanvasUtil';
import { NumberUtil } from '../util/numbers';
import {
  Coin3DEvent,
  CoinEvent,
  type Coin3DConfig,
  type Coin3DData,
  type Coin3DExtraData,
  type CoinBurst,
  type CoinData,
  type Place,
} from './events';
import { PlayMedalCoinCommand } from './medals';
import { opacityOf, PresentationComponent } from './presentation';
import { followExtras } from './sea/extras';
import { HIT_CODES, paidEntries, resultCommands } from './selections';
import { SoundEvent } from './sound/events';

const { getRandomValueByRangeAndPositiveAndNegative: eitherWay } = NumberUtil;
const SPREAD = { place: 50, degrees: 10 };

/** Plays all coins of a hit. */
export function playBurst(burst: CoinBurst, extraOf = (): Coin3DExtraData => burst.extra): void {
  const { tableEntityID, playerId, isSelf, point, playFirstSound = true, extra } = burst;
  const fort = FortProxy.getInstance().getViewObjByPlayerID(playerId);
  if (!fort) return;
  const endPoint = fort.getRecycleNode().worldPosition.clone();
  const { config } = extra;
  const { count } = config;
  const group = { left: count };
  for (let index = 1; index <= count; index++) {
    const playSound = playFirstSound && isSelf && index === 1;
    const coin = {
      tableEntityID,
      playerId,
      isSelf,
      beginPoint: point,
      endPoint,
      index,
      count,
      config,
      group,
      playSound,
    };
    notify(Coin3DEvent.PLAY, { ...coin, extra: extraOf() } satisfies Coin3DData);
  }
  notify(Coin3DEvent.BATCH_COMPLETE, burst);
}

/** Each from a place of its own around the hit's. */
export const spreadCoins = (burst: CoinBurst): void =>
  playBurst(burst, () => ({
    ...burst.extra,
    targetSN: burst.extra.targetSN ?? 0,
    startOffset: new Vec3(eitherWay(0, SPREAD.place), 0, eitherWay(0, SPREAD.place)),
    angleOffset: eitherWay(0, SPREAD.degrees),
  }));

/** Asks the entry's own command for its coins. Those of the treasure bowls come from the bowls. */
export function burstCoins(sync: CoinBurst['extra']['syncData'], config: Coin3DConfig, point: Place): void {
  if (config.isJuBaoPen) return;
  const { ts, isSelf, playerId } = sync;
  notify(`${config.strategy}FXCoin3DCommand`, {
    tableEntityID: config.id,
    ts,
    isSelf,
    playerId,
    elapsedTime: config.elapsedTime,
    point,
    extra: { syncData: sync, config, targetSN: getTargetSN(sync) },
  } satisfies CoinBurst);
}

const burstCell = (sync: SCSyncProtocolData, cell: string | undefined) => {
  for (const { entry, point } of paidEntries<Coin3DConfig>(sync, cell)) burstCoins(sync, entry, point);
};

/** Flies over the screen, in front of the sea. */
interface FlatCoinConfig {
  readonly id: number;
  readonly odds?: string;
  readonly count: number;
  /** Seconds. */
  readonly recycleTime: number;
  /** The medal that it brings to the winner. */
  readonly medalID?: number;
}

export const FLAT_COIN_COMMANDS = resultCommands('Coin', ['MN_056', 'MN_058'], (sync, code) => {
  const { playerId, isSelf } = sync;
  const end = FortProxy.getInstance().getViewObjByPlayerID(playerId)?.getRecycleNode();
  if (!end) return;
  const cell = tables().getCoinSetTableData(getTargetId(sync))?.[code];
  for (const { entry, point } of paidEntries<FlatCoinConfig>(sync, cell)) {
    const { id: tableEntityID, count, recycleTime, medalID } = entry;
    const [beginPoint, endPoint] = [CanvasUtil.getPointPosition(point), CanvasUtil.getVecPosition(end)];
    const coin = { tableEntityID, playerId, isSelf, beginPoint, endPoint, count, syncData: sync, config: entry };
    for (let index = 1; index <= count; index++) {
      // The last one brings the medal.
      const extra = { recycleTime, scSync: sync, medalID: index === count ? medalID : undefined };
      notify(CoinEvent.PLAY, { ...coin, index, extra } satisfies CoinData);
    }
  }
});

export const COIN_COMMANDS: readonly CommandClass[] = [
  ...resultCommands('Coin3D', HIT_CODES, (sync, code) =>
    burstCell(sync, tables().getCoin3DSetTableData(getTargetId(sync))?.[code]),
  ),
  // One of several hits of a bullet that goes on.
  ...resultCommands('Coin3D', ['MN_050'], (sync, code) =>
    burstCell(sync, tables().getCoin3DContSetTableData(getTargetId(sync))?.[code]),
  ),
  commandOf('GoldFXCoin3DCommand', spreadCoins),
  commandOf('VolcanoFXCoin3DCommand', spreadCoins),
];

const COIN_SOUND = 1601;

/** Of all coins that fly through the sea. */
export abstract class BaseFXCoin3DComponent extends PresentationComponent<Coin3DData> {
  protected readonly events = Coin3DEvent;
  protected coin: AnimationNode | undefined;

  protected override initFX(): void {
    const row = tables().getCoin3DTableData(this.data.tableEntityID);
    if (!row) return;
    this.coin = new AnimationNode();
    this.coin.setData(row.resType, row.resID, this.node);
    followExtras(this.coin);
  }

  protected begin(place: Readonly<Vec3>): void {
    const { index, count, extra, playSound } = this.data;
    this.node.setWorldPosition(place);
    this.node.setScale(1, 1, 1);
    this.node.setRotationFromEuler(0, (360 * index) / count + (extra.angleOffset ?? 0), 0);
    this.coin?.play('Coin_turn', true);
    if (playSound) notify(SoundEvent.PLAY, COIN_SOUND);
  }

  /** To a point, a rest, and off to the cannon. */
  performSprayAnimation(point: Readonly<Vec3>, seconds: number, pause: number): void {
    tween(this.node)
      .to(seconds, { worldPosition: { ...point } }, { easing: 'quadOut' })
      .delay(pause)
      .call(() => this.moveToEndPoint())
      .start();
  }

  protected moveToEndPoint(): void {
    const { endPoint, config } = this.data;
    const { x, y, z } = endPoint;
    tween(this.node)
      .to(config.recycleTime ?? 0.5, { worldPosition: { x, y, z } }, { easing: 'quadIn' })
      .call(() => {
        notify(Coin3DEvent.ON_COLLECT_DONE, this.data);
        this.onComplete();
      })
      .start();
  }

  /** Also of coins that were stopped on their way: somebody may wait for the last one. */
  protected override onCompleteFX(): void {
    const { group } = this.data;
    if (group && --group.left === 0) notify(Coin3DEvent.ON_ALL_COLLECT_DONE, this.data);
  }
}

const BOUNCE = { seconds: 0.4, height: 50 };
const WIDEST_GROUP = 150;

/** Is flung up, lands in a ring with the others of its hit, bounces, and is collected. */
class GoldCoin3DComponent extends BaseFXCoin3DComponent {
  protected playFX(): void {
    const { beginPoint, extra, index, count, config } = this.data;
    const { startOffset = Vec3.ZERO } = extra;
    const { elapsedTime, staggerDelayMin = 0, staggerDelayMax = 0, flingTime = 0.8, landStop = 0.5 } = config;
    const { distance = 0, height = 100 } = config;
    const start = new Vec3(beginPoint.x + startOffset.x, 0, beginPoint.z + startOffset.z);
    const ring = { count, distance: config.targetCategory === 'group' ? Math.max(WIDEST_GROUP, distance) : distance };
    const landing = mirror7011CoinLanding(start, index, ring);
    const { node } = this;
    // It isn't there before its turn.
    node.setScale(0, 0, 0);
    const along = (from: typeof landing, top: number) => ({
      onUpdate: (_: never, share: number) => node.setWorldPosition(mirror7011CoinArc(from, landing, top, share)),
    });
    const flight: Tween<Node> = tween(node);
    flight
      .delay(elapsedTime + staggerDelayMin + Math.random() * (staggerDelayMax - staggerDelayMin))
      .call(() => this.begin(start))
      .to(flingTime, {}, along(start, height))
      .to(BOUNCE.seconds, {}, { easing: 'sineInOut', ...along(landing, BOUNCE.height) })
      .delay(landStop)
      .call(() => this.moveToEndPoint())
      .start();
  }
}

/** A medal that flies to its winner before he is shown it. */
interface SoulCoinExtraData {
  readonly recycleTime: number;
  readonly scSync: CoinBurst['extra']['syncData'];
  readonly medalID?: number;
}

/** Seconds between a coin and the next of its hit. */
const FOLLOWS = 0.08;

/** On the screen, from one point to another. */
class SoulCoinComponent extends PresentationComponent<CoinData> {
  protected readonly events = CoinEvent;

  protected override initFX(): void {
    const row = tables().getCoinTableData(this.data.tableEntityID);
    if (row) new AnimationNode().setData(row.resType, row.resID, this.node);
  }

  protected playFX(): void {
    const { beginPoint, endPoint, isSelf, tableEntityID, index } = this.data;
    const extra = this.data.extra as Partial<SoulCoinExtraData> | undefined;
    const row = tables().getCoinTableData(tableEntityID)!;
    const play = (sound: number) => {
      if (sound > 0 && index === 1 && (isSelf || row.isSoundByOther)) notify(SoundEvent.PLAY, sound);
    };
    const offset = () => eitherWay(0, row.pointRandomOffsetRange);
    this.opacity = opacityOf(row, isSelf);
    this.node.setPosition(beginPoint.x + offset(), beginPoint.y + offset());
    play(row.soundID);
    tween(this.node)
      .delay((index - 1) * FOLLOWS)
      .to(extra?.recycleTime ?? 0.6, { position: { ...endPoint } }, { easing: 'quadIn' })
      .call(() => {
        play(row.collectSoundID);
        if (extra?.medalID) notify(PlayMedalCoinCommand.NAME, [extra.scSync, extra.medalID]);
        this.onComplete();
      })
      .start();
  }
}

script('Coins', { GoldCoin3DComponent, SoulCoinComponent });
