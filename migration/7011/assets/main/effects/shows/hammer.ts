/*
 * Ends a crab that was hit and lets a hammer strike a row of targets with lightning, paying one
 * stage of the win per strike. The crab's clip brings out the hammer, the hammer's first clip
 * leads to the strikes, and timers set up in advance carry them out. The targets struck are made
 * for the show under negative numbers and die at once. After the last strike the hammer leaves and
 * the show is collected. A hit that doesn't kill the crab shows a single flash.
 */
import { tween, Tween, Vec3, type Node } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { MIRROR7011_HAMMER_DELAYS } from '../../../../../../v2/src/mirror7011/specials/hammer';
import { FortProxy } from '../../battle/forts/FortProxy';
import { SymbolEvent } from '../../battle/targets/events';
import { SymbolComponent } from '../../battle/targets/SymbolComponent';
import { symbolData } from '../../battle/targets/SymbolData';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { getSeed } from '../../battle/waves/seeded';
import { commandOf, notify, registerClasses } from '../../framework/mvc';
import type { SpecialFeatureResults } from '../../protocol/result-codes';
import { getTargetSN, type SCSyncProtocolData } from '../../protocol/sync';
import { Effect3DTableEnum, SoundTableEnum, SymbolStateTableEnum } from '../../tables/records';
import { NumberUtil } from '../../util/numbers';
import { TolmoUtil } from '../../util/TolmoUtil';
import { BaseFXCoin3DComponent, spreadCoins } from '../coins';
import { Effect3DEvent, type Effect3DData, type Place } from '../events';
import { playLightingCoins, playLightingScore } from '../steps';
import { hideTarget, showCommand, StagedShow } from './StagedShow';

/** When each target is struck, in seconds after the hammer has begun to fire. */
export function strikeTimes(count: number, delays = MIRROR7011_HAMMER_DELAYS): number[] {
  // Pauses are in milliseconds and add up. If they begin with 100 and 500, three strikes fall at
  // 0.1, 0.2 and 0.7 seconds.
  let at = 0;
  return Array.from({ length: count }, (_, strike) => {
    // The first pause is used twice, and the last one for all that follow.
    at += delays[Math.min(Math.max(0, strike - 1), delays.length - 1)]!;
    return at / 1000;
  });
}

const lightning = ({ x, y, z }: Place, self: boolean) =>
  notify(Effect3DEvent.PLAY, {
    tableEntityID: Effect3DTableEnum.LightingCrab,
    position: { x, y, z },
    self,
  } satisfies Effect3DData);

/**
 * The order in which the five columns are used, so that two strikes in a row never share a column.
 */
const COLUMNS = [2, 0, 4, 1, 3] as const;

/** All over the sea, one after the other; the same for everybody who sees it. */
function placeOf(sn: number, strike: number): Place {
  // The shift depends on the target's number and the strike, not on chance. Before it is added,
  // strike 1 falls in column 0 and depth step 2, so x is 140 and z is -120 + 2 * 110 = 100.
  const jitter = (salt: number) => (getSeed(sn + strike * 97 + salt) % 80) - 40;
  return {
    x: 140 + COLUMNS[strike % COLUMNS.length]! * 170 + jitter(1),
    y: 40,
    z: -120 + ((strike * 2) % 3) * 110 + jitter(2),
  };
}

/** Those who are struck are there for this alone: no shot finds them. */
let nextSN = -1;

/** The crab ends, and brings out a hammer whose lightning strikes one target after the other. */
export class Symbol104Performance3DComponent extends StagedShow {
  static readonly HAMMER_FIRE = 'Hammer_Fire';
  static readonly HAMMER_FIRE_CRITICAL = 'Hammer_FireCritical';

  protected readonly sfType = 'SF_52';
  private hammerNode: Node | undefined;
  /**
   * Set once the hammer is out. The crab's clip can ask for it by an event and again by ending.
   */
  private hasHammer = false;
  /** The strike at which the lucky bag is shown. */
  private showFubagTime = 0;

  /**
   * The hammer is made once and kept for later plays; playFX hides it again each time.
   */
  protected override initFX(): void {
    super.initFX();
    this.hammerNode = TolmoUtil.createPrefabNode('Hammer', this.node.layer);
    if (this.hammerNode) this.node.addChild(this.hammerNode);
  }

  protected playFX(): void {
    const { prefabNode, hammerNode } = this;
    const soundEvent = (id: number) => this.playSound(id);
    this.hasHammer = false;
    if (hammerNode) hammerNode.active = false;
    if (prefabNode) {
      prefabNode.active = true;
      prefabNode.setWorldPosition(this.position);
    }
    this.hear(prefabNode, { createHammer: () => this.createHammer(), soundEvent });
    this.hear(hammerNode, { startMove: () => this.startMove(), soundEvent });
    this.follow(prefabNode, this.named('dead'), () => {
      if (prefabNode) prefabNode.active = false;
      this.createHammer();
    });
  }

  /**
   * Turns 'dead' into 'deadCritical' when the result has its multiplier flag. It doesn't serve the
   * fire clips, whose critical name has no plain suffix rule.
   */
  private named(clip: string): string {
    return this.sf.multiplierFlag ? `${clip}Critical` : clip;
  }

  /** Called by the crab's clip; at its end at the latest. */
  private createHammer(): void {
    // A second call would start Hammer_Get anew, and with it a second row of strikes that pay.
    if (this.hasHammer) return;
    this.hasHammer = true;
    const { hammerNode } = this;
    if (hammerNode) {
      hammerNode.active = true;
      hammerNode.setWorldPosition(this.position);
    }
    this.follow(hammerNode, this.named('Hammer_Get'), () => this.startLighting());
  }

  /** To its owner, over whose cannon it fires. */
  private startMove(): void {
    // If the player has no cannon here, the hammer stays where it is. The strikes don't wait for
    // this move, so they come all the same.
    const fort = FortProxy.getInstance().getViewObjByPlayerID(this.syncData.playerId)?.getRecycleNode();
    if (!fort || !this.hammerNode) return;
    const { x, y, z } = fort.worldPosition;
    tween(this.hammerNode)
      .to(0.8, { worldPosition: { x, y: y + 60, z: z - 160 } }, { easing: 'quadOut' })
      .start();
  }

  startLighting(): void {
    const { sf, hammerNode } = this;
    // Without wins or without struck targets there is nothing to show, and the hammer leaves
    // straight away.
    const struck = sf.fishWin?.length ? ((sf as SpecialFeatureResults['SF_52']).fishID ?? []) : [];
    if (!struck.length) return this.lightingOver();
    const { HAMMER_FIRE, HAMMER_FIRE_CRITICAL } = Symbol104Performance3DComponent;
    // The end of this clip starts nothing. The timers below decide when the strikes fall and when
    // the hammer goes.
    if (hammerNode) this.follow(hammerNode, sf.multiplierFlag ? HAMMER_FIRE_CRITICAL : HAMMER_FIRE, () => {});
    this.showFubagTime = NumberUtil.getRandomValueByRange(0, Math.max(1, struck.length - 1));
    const last = struck.length - 1;
    for (const [strike, at] of strikeTimes(struck.length).entries())
      this.scheduleOnce(() => {
        // With three targets, strike 0 has the ordinary sound, strike 1 the one for the end, and
        // strike 2 has none but sends the hammer away.
        this.startLightingEffect(strike, struck[strike]!);
        if (strike === last) this.lightingOver();
        else this.playSound(strike === last - 1 ? SoundTableEnum.CrabHeavyStrikeEnd : SoundTableEnum.CrabHeavyStrike);
      }, at);
  }

  /** The first one is the crab itself. */
  private startLightingEffect(strike: number, kind: number): void {
    const { sf, syncData } = this;
    const { fishOdds = [], fishWin = [] } = sf;
    // The crab is struck where the show began. The others are spread by the number of the target
    // that was hit.
    const place = strike === 0 ? this.position : placeOf(getTargetSN(syncData), strike);
    lightning(place, syncData.isSelf);
    const dead = this.makeTarget(kind, place);
    // Coins and score are paid even if no target could be made, so a missing one costs the player
    // nothing of the display. Odds or wins missing for a strike count as 0.
    playLightingCoins(sf, syncData, dead);
    playLightingScore(syncData, dead, { fishOdds: [fishOdds[strike] ?? 0], fishWin: [fishWin[strike] ?? 0] });
    // The status changes after coins and score have been given the target, while it is still
    // alive.
    dead?.setStatus(SymbolStateTableEnum.Die);
    if (dead && strike === 0) hideTarget(dead.getData().sn);
    if (strike === this.showFubagTime) this.showFubag(place);
  }

  private makeTarget(kind: number, place: Place): SymbolComponent | undefined {
    // Counting down from -1 gives each struck target a number of its own within this module.
    const sn = nextSN--;
    notify(SymbolEvent.PLAY, symbolData({ tableEntityID: kind, sn }));
    // The node is looked up right after the notification, so the target must have been made by the
    // time notify returns.
    const node = SymbolProxy.getInstance().getObjectBySN(sn);
    if (!node) return undefined;
    // It is placed before it is switched on, so it can't appear for a moment somewhere else.
    node.setWorldPosition(place);
    node.active = true;
    return node.getComponent(SymbolComponent) ?? undefined;
  }

  private lightingOver(): void {
    this.follow(this.hammerNode, 'Hammer_Out', () => {
      if (this.hammerNode) this.hammerNode.active = false;
      this.collect();
    });
  }

  /**
   * The flight to the cannon is a tween on the hammer's node, so it has to be stopped by that
   * node.
   */
  protected override stopMoves(): void {
    super.stopMoves();
    if (this.hammerNode) Tween.stopAllByTarget(this.hammerNode);
  }
}

/**
 * Height and ring are distances from where the coin starts.
 */
const FLING = { seconds: 0.5, height: 130, ring: 70 };

/** Coins that the lightning throws up around a target. */
class LightingCrabCoin3DComponent extends BaseFXCoin3DComponent {
  protected playFX(): void {
    const { beginPoint, index, count, extra, config } = this.data;
    const { startOffset } = extra;
    const start = new Vec3(beginPoint.x, beginPoint.y, beginPoint.z);
    // Spreads the coins evenly over a circle. Of four coins, the one with index 1 has a quarter
    // turn and so goes 70 along x and 0 along z, plus half of its start offset.
    const angle = (index / count) * 2 * Math.PI;
    const top = start.clone().add({
      x: Math.sin(angle) * FLING.ring + (startOffset?.x ?? 0) / 2,
      y: FLING.height,
      z: Math.cos(angle) * FLING.ring + (startOffset?.z ?? 0) / 2,
    });
    this.begin(start);
    this.performSprayAnimation(top, FLING.seconds, config.landStop ?? 0.2);
  }
}

/** What a hit on the crab shows. */
class CrabHurt {
  constructor(
    protected readonly syncData: SCSyncProtocolData,
    _feature: SpecialFeatureResults['SF_52'],
    protected readonly worldPosition: Place,
    protected readonly lockPoint: Place,
  ) {}

  play(): void {
    lightning(this.lockPoint, this.syncData.isSelf);
  }
}

const ShowCommand = showCommand('Symbol104Performance3DCommand', 'SF_52');

/**
 * Takes the same arguments as a mere hit but starts the whole show. The target is hidden after the
 * show has been told its place.
 */
class CrabDie extends CrabHurt {
  override play(): void {
    const { syncData, worldPosition: position } = this;
    notify(ShowCommand.NAME, { syncData, position });
    hideTarget(getTargetSN(syncData));
  }
}

registerClasses({ CrabHurt, CrabDie } as never);

export const HAMMER_COMMANDS = [ShowCommand, commandOf('LightingCrabFXCoin3DCommand', spreadCoins)];

script('Hammer', { Symbol104Performance3DComponent, LightingCrabCoin3DComponent });
