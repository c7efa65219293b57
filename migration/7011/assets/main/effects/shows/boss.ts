import {
  Animation,
  AnimationClip,
  type AnimationState,
  Component,
  ParticleSystem,
  SkeletalAnimation,
  type Node,
} from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { CameraFlight } from '../../../../page/CameraFlight';
import type { ReusedPart } from '../../battle/targets/SymbolComponent';
import { SymbolProxy } from '../../battle/targets/SymbolProxy';
import { partsOf } from '../../battle/targets/swimming';
import { Path3DHurtSymbolStrategy, Path3DIdleSymbolStrategy, type BossPart } from '../../battle/targets/touring';
import { notify, registerClasses } from '../../framework/mvc';
import { SymbolTableEnum, TypeSoundEnum } from '../../tables/records';
import { tables } from '../../tables/TableProxy';
import { CanvasUtil } from '../../util/CanvasUtil';
import { TolmoUtil } from '../../util/TolmoUtil';
import { SoundEvent } from '../sound/events';

const [HURT_SOUND, WIN_SOUND] = [24003, 24004];
/** Where the sea's camera goes while he comes. */
const FLIGHT = 'Ombrel_Camera';
/** Seconds of his tour that may pass before somebody has come too late for its beginning. */
const LATE = 0.5;

const isSong = (sound: unknown) => tables().getSoundTableData(Number(sound))?.type === TypeSoundEnum.BGM;

/** The boss's performance. The clip that carries him tells what he does, when he can be hurt and what is heard. */
export class Symbol100SymbolComponent extends Component implements ReusedPart, BossPart {
  canHurt = false;
  canWinMove = false;
  canWinStayOn = false;
  /** He shows that he was hit. */
  isHit = false;
  isWin = false;
  time = 0;
  timeMax = 0;
  playHitAnimationTimeStep1 = 0;
  playHitAnimationTimeStep1Max = 0;
  playHitAnimationTimeStep2 = 0;
  playHitAnimationTimeStep2Max = 0;
  onHitAnimationFinishedCallback: (() => void) | undefined;

  /** One flight at a time: the next would take the flying camera's place for its home. */
  private static isFlying = false;
  private pose = '';
  private hasCaughtUp = false;
  private flight: CameraFlight | undefined;

  private get body(): SkeletalAnimation | null {
    return this.node.getComponentInChildren(SkeletalAnimation);
  }

  private get hurt(): readonly ParticleSystem[] {
    return this.node.findByName('Symbol_100_Hit')?.getComponentsInChildren(ParticleSystem) ?? [];
  }

  reset(): void {
    this.canHurt = this.canWinMove = this.canWinStayOn = this.isHit = this.isWin = this.hasCaughtUp = false;
    this.time = this.playHitAnimationTimeStep1 = this.playHitAnimationTimeStep2 = 0;
    const config = tables().getConfigTableData();
    this.timeMax = config.symbol100HitTimeMax;
    this.playHitAnimationTimeStep1Max = config.symbol100PlayHitAnimationTimeStep1Max;
    this.playHitAnimationTimeStep2Max = config.symbol100PlayHitAnimationTimeStep2Max;
    this.pose = '';
    this.showHurt(false);
  }

  beforeRecycle(): void {
    this.unscheduleAllCallbacks();
    this.onHitAnimationFinishedCallback = undefined;
    this.land();
    this.body?.stop();
    this.node.getComponent(Animation)?.stop();
    // He isn't counted any more.
    const isLast = SymbolProxy.getInstance().getSymbolCount(SymbolTableEnum.Symbol_100) === 0;
    if (isLast) for (const song of this.songs) notify(SoundEvent.STOP_BY_ID, song);
  }

  override onDestroy(): void {
    this.land();
  }

  // ── What his tour's clip calls ─────────────────────────────────────────────────────────────────────────────────────

  hurtOn = (): void => void (this.canHurt = true);
  hurtOff = (): void => void (this.canHurt = false);
  winMoveOn = (): void => void (this.canWinMove = true);
  winMoveOff = (): void => void (this.canWinMove = false);
  winStayOn = (): void => void (this.canWinStayOn = true);
  winStayOff = (): void => void (this.canWinStayOn = false);

  playBody(clip: string): void {
    this.pose = clip;
    if (!this.isHit) this.resume();
  }

  playSound(id: number): void {
    notify(SoundEvent.PLAY, id);
  }

  /** Another one may still be there. */
  stopSound(id: number): void {
    if (SymbolProxy.getInstance().getSymbolCount(SymbolTableEnum.Symbol_100) <= 1) notify(SoundEvent.STOP_BY_ID, id);
  }

  // ── His tour ───────────────────────────────────────────────────────────────────────────────────────────────────────

  private get tour(): AnimationState | null {
    const player = this.node.getComponent(Animation);
    return player?.defaultClip ? player.getState(player.defaultClip.name) : null;
  }

  private get songs(): number[] {
    const events = this.tour?.clip.events ?? [];
    return events
      .filter(({ name, args }) => name === 'playSound' && isSong(args[0]))
      .map(({ args }) => Number(args[0]));
  }

  override update(): void {
    const { tour } = this;
    if (!tour?.isPlaying) return;
    if (!this.hasCaughtUp) this.catchUp(tour);
    this.fly(tour.time);
  }

  /** Whoever has come later sees him as the others do. What was heard once isn't heard again. */
  private catchUp({ time, clip }: AnimationState): void {
    this.hasCaughtUp = true;
    if (time < LATE) return;
    for (const { at, name, args } of clip.events) {
      const call = (this as unknown as Record<string, ((...values: unknown[]) => void) | undefined>)[name];
      if (at <= time && (name !== 'playSound' || isSong(args[0]))) call?.apply(this, [...args]);
    }
  }

  /** The sea's camera follows him in. */
  private fly(seconds: number): void {
    const clip = TolmoUtil.createAnimationClip(FLIGHT);
    if (!clip || seconds >= clip.duration) return this.land();
    if (!this.flight && !Symbol100SymbolComponent.isFlying) {
      Symbol100SymbolComponent.isFlying = true;
      const { node } = CanvasUtil.checkCamera();
      // Above the camera there is one more node, which shakes it.
      this.flight = new CameraFlight(clip, [node], node.parent?.parent);
    }
    this.flight?.at(seconds);
  }

  private land(): void {
    if (!this.flight) return;
    this.flight.end();
    this.flight = undefined;
    Symbol100SymbolComponent.isFlying = false;
  }

  // ── Hits ───────────────────────────────────────────────────────────────────────────────────────────────────────────

  /** He writhes, more so if the hit has won, and goes on as before. */
  checkAndPlayHitAnimation(): void {
    this.isHit = true;
    this.playSound(HURT_SOUND);
    const seconds = this.move(this.isWin && this.canWinMove ? 'Win_Move' : 'Hit', false);
    this.scheduleOnce(() => {
      this.isHit = this.isWin = false;
      this.showHurt(false);
      this.resume();
      this.onHitAnimationFinishedCallback?.();
    }, seconds);
  }

  showHurtFx(): void {
    this.showHurt(true);
    this.playSound(WIN_SOUND);
  }

  private showHurt(isShown: boolean): void {
    for (const system of this.hurt) {
      system.node.active = isShown;
      if (isShown) system.play();
      else system.stop();
    }
  }

  private resume(): void {
    if (this.pose) this.move(this.pose, true);
  }

  /** Gives how many seconds it takes. */
  private move(clip: string, loop: boolean): number {
    const { body } = this;
    const state = body?.getState(clip);
    if (!body || !state) return 0;
    state.wrapMode = loop ? AnimationClip.WrapMode.Loop : AnimationClip.WrapMode.Normal;
    body.crossFade(clip, 0.2);
    return state.duration;
  }
}

/** He throws no shadow. */
class Symbol1003DIdleSymbolStrategy extends Path3DIdleSymbolStrategy {
  override enable(node: Node): void {
    partsOf(node).feature.hideShadowPublic();
    super.enable(node);
  }
}

class Symbol100HurtSymbolStrategy extends Path3DHurtSymbolStrategy {}

registerClasses({ Symbol1003DIdleSymbolStrategy, Symbol100HurtSymbolStrategy });
script('Boss', { Symbol100SymbolComponent });
