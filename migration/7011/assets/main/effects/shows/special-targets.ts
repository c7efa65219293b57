/*
 * Targets that have something of their own: the gourd, the pearl shell and the crab come and go with sounds, the crate of shells
 * pretends to burst, and the golden fish glitters.
 */
import {
  Animation,
  AnimationClip,
  Component,
  Layers,
  ParticleSystem,
  SkeletalAnimation,
  type Node,
} from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { mirror7011PlayAnimation } from '../../../../room/art/pieces';
import type { Strategy } from '../../battle/entities/EntitySystem';
import { SymbolEvent } from '../../battle/targets/events';
import { HitSymbolStrategy } from '../../battle/targets/hits';
import { SymbolComponent, type ReusedPart } from '../../battle/targets/SymbolComponent';
import { GameSymbolUtil, SymbolProxy } from '../../battle/targets/SymbolProxy';
import { partsOf, swim } from '../../battle/targets/swimming';
import { notify, registerClasses } from '../../framework/mvc';
import { SoundTableEnum, SymbolStateTableEnum as State } from '../../tables/records';
import { Logger } from '../../util/Logger';
import { TolmoUtil } from '../../util/TolmoUtil';
import { ParticleSystemManager } from '../particles';
import { SoundEvent } from '../sound/events';

/**
 * Seconds between two looks at whether a target is in sight.
 */
const LOOK = 0.25;

/** Comes into sight and leaves it with what belongs to that. Clips of targets may tell it earlier, and name sounds. */
class VisitingSymbolComponent extends Component implements ReusedPart {
  isHit = false;

  /**
   * Must share its node with a SymbolComponent, which holds the two flags for coming and going.
   */
  protected get target(): SymbolComponent {
    return this.getComponent(SymbolComponent)!;
  }

  reset(): void {
    this.isHit = false;
  }

  override onEnable(): void {
    this.schedule(this.look, LOOK);
  }

  override onDisable(): void {
    // This works because look is a field holding one function, the same one that was scheduled.
    this.unschedule(this.look);
  }

  /**
   * A target that has left keeps its flag for having gone out, so this check doesn't let it come
   * in a second time. A clip that calls playGoIn still can.
   */
  private readonly look = (): void => {
    const { moveInScreenComplete, moveOutScreenComplete } = this.target;
    const isSeen = GameSymbolUtil.inCanvasScreen(this.node, 0, 0);
    if (isSeen && !moveInScreenComplete && !moveOutScreenComplete) this.playGoIn();
    else if (!isSeen && moveInScreenComplete) this.playGoOut();
  };

  beforeRecycle(): void {
    // The sound goes on after the target has left the screen and ends here, when the node is given
    // back.
    this.stopSound(this.target.getSymbolTableData().bgmSoundID);
    this.getComponent(Animation)?.stop();
    this.node.spreadLayer(Layers.UI_3D!);
  }

  playGoIn(): void {
    const { target } = this;
    // The timer and a clip may both call this. The first one sets the flags, and the second finds
    // them set and does nothing.
    if (target.moveInScreenComplete) return;
    target.moveInScreenComplete = true;
    target.moveOutScreenComplete = false;
    this.playSound(target.getSymbolTableData().bgmSoundID);
    notify(SymbolEvent.MODIFY_GO_IN_SYMBOL_COMPLETE, this.node);
  }

  playGoOut(): void {
    const { target } = this;
    if (target.moveOutScreenComplete) return;
    target.moveOutScreenComplete = true;
    target.moveInScreenComplete = false;
    notify(SymbolEvent.MODIFY_GO_OUT_SYMBOL_COMPLETE, this.node);
  }

  playSound(id: number): void {
    // An id of 0 means that the target has no sound.
    if (id) notify(SoundEvent.PLAY, id);
  }

  /** The last of its kind takes the sound along. */
  stopSound(id: number): void {
    if (!id) return;
    const { tableEntityID } = this.target.getData();
    // The node itself may still be in the map and would otherwise count as another. With two
    // shells about, the first to go leaves the sound on, and the second stops it.
    const others = Array.from(SymbolProxy.getInstance().getSymbolMap().values()).filter((node) => node !== this.node);
    if (others.some((node) => partsOf(node).symbol.getData().tableEntityID === tableEntityID)) return;
    notify(SoundEvent.STOP_BY_ID, id);
  }
}

class Symbol101SymbolComponent extends VisitingSymbolComponent {
  override playGoIn(): void {
    // Asked before the base method, which sets this flag. Afterwards the sound would never be
    // played.
    if (!this.target.moveInScreenComplete) this.playSound(SoundTableEnum.GourdIn);
    super.playGoIn();
  }
}

class Symbol102SymbolComponent extends VisitingSymbolComponent {}

class Symbol104SymbolComponent extends VisitingSymbolComponent {
  /** The hit that hurts it now is a critical one. */
  isCriticalHit = false;

  override reset(): void {
    super.reset();
    this.isCriticalHit = false;
  }
}

const FAKE_BURST = 'Symbol_200_Hit_1';
const BURST = 'Symbol_200_Hit_2';

/** It never bursts. A hit may look like it, and one that pays does. */
class Symbol200SymbolComponent extends Component implements ReusedPart {
  /** They come with a later bundle than the target. */
  private systemsOf(name: string): readonly ParticleSystem[] {
    // The node is built on first use and found by its name from then on. While the prefab isn't
    // there, the list is empty and the next call tries again.
    let root = this.node.findByName(name);
    if (!root) {
      root = TolmoUtil.createPrefabNode(name, this.node.layer) ?? null;
      if (!root) return [];
      // Without this name the search above would miss the node, and each call would add another.
      root.name = name;
      // Inside the crate nobody would see it.
      root.setPosition(0, this.getComponent(SymbolComponent)!.getSymbolTableData().tigerOffsetPosY, 0);
      // All that glitters on a target is switched on when it comes.
      for (const system of root.getComponentsInChildren(ParticleSystem)) system.playOnLoad = false;
      this.node.addChild(root);
    }
    return root.getComponentsInChildren(ParticleSystem);
  }

  private show(name: string): void {
    for (const system of this.systemsOf(name)) {
      system.node.active = true;
      // Stopped first, so that a burst still running begins again from its start.
      system.stop();
      system.play();
    }
  }

  /**
   * Also builds the effect if it isn't there yet. A reset therefore prepares both bursts and
   * leaves them switched off.
   */
  private hide(name: string): void {
    for (const { node } of this.systemsOf(name)) node.active = false;
  }

  reset(): void {
    this.stopParticle();
    this.stopFakeParticle();
  }

  beforeRecycle(): void {
    this.getComponent(Animation)?.stop();
    this.reset();
    this.node.spreadLayer(Layers.UI_3D!);
  }

  explodeParticle(): void {
    this.show(BURST);
  }

  stopParticle(): void {
    this.hide(BURST);
  }

  fakeExplodeParticle(): void {
    this.show(FAKE_BURST);
  }

  stopFakeParticle(): void {
    this.hide(FAKE_BURST);
  }
}

/** Glitters while it swims. */
class Symbol18FXComponent extends Component implements ReusedPart {
  idle: Node | null = null;

  override onLoad(): void {
    // A glitter that is already part of the target is preferred. Otherwise one is made, and if
    // that fails too, idle stays null and the target swims without it.
    this.idle = this.node.findByName('Idle') ?? this.attach();
  }

  private attach(): Node | null {
    const glitter = TolmoUtil.createPrefabNode('Symbol_18_Idle', this.node.layer);
    if (!glitter) return null;
    this.node.addChild(glitter);
    return glitter;
  }

  override onEnable(): void {
    this.showIdleFX();
  }

  private get systems(): readonly ParticleSystem[] {
    return this.idle?.getComponentsInChildren(ParticleSystem) ?? [];
  }

  showIdleFX(): void {
    if (this.idle) this.idle.active = true;
    for (const system of this.systems) {
      // Registered here and taken off again in beforeRecycle, so the manager doesn't keep systems
      // of targets that are out of use.
      ParticleSystemManager.getInstance().registerParticleSystem(system);
      system.play();
    }
  }

  /**
   * Nothing to put back: the glitter is started by onEnable and stopped when the target is given
   * back.
   */
  reset(): void {}

  beforeRecycle(): void {
    for (const system of this.systems) {
      system.stop();
      ParticleSystemManager.getInstance().unregisterParticleSystem(system);
    }
  }
}

/** Swims with several clips in turn. */
export class SymbolMultiAnimationComponent extends Component implements ReusedPart {
  animationNames: readonly string[] = [];
  /**
   * Indexes into animationNames, in the order in which the clips are played; a clip may occur more
   * than once.
   */
  playSequence: readonly number[] = [];
  currentIndex = 0;
  private animation: SkeletalAnimation | null = null;

  override onLoad(): void {
    this.animation = this.node.getComponentInChildren(SkeletalAnimation);
  }

  setup(animationNames: readonly string[], playSequence: readonly number[]): void {
    // Setup may come before onLoad has found the skeleton, so it looks for it as well.
    this.animation ??= this.node.getComponentInChildren(SkeletalAnimation);
    this.animationNames = animationNames;
    this.playSequence = playSequence;
    this.currentIndex = 0;
  }

  reset(): void {
    const { moveAnimations, animationSequence } = this.getComponent(SymbolComponent)!.getSymbolTableData();
    this.setup(moveAnimations, animationSequence);
  }

  beforeRecycle(): void {
    this.animation?.stop();
  }

  playNext(): void {
    const { animation, animationNames, playSequence } = this;
    // With names [a, b] and the sequence [0, 0, 1], this plays a, a, b and then a again. An empty
    // sequence gives no name and returns early, which also keeps the remainder below from dividing
    // by 0.
    const name = animationNames[playSequence[this.currentIndex] ?? -1];
    if (!animation || name === undefined) return;
    const state = animation.getState(name);
    // The clip has to end by itself. A looping one would keep playing, and update would never move
    // on.
    if (state) state.wrapMode = AnimationClip.WrapMode.Normal;
    animation.crossFade(name);
    this.currentIndex = (this.currentIndex + 1) % playSequence.length;
  }

  /** Also after a hit's clip, which may end before it moves on. */
  override update(): void {
    // While the target is hurt or dying, other clips have their turn and the sequence waits.
    if (this.getComponent(SymbolComponent)?.getStatus() !== State.Move) return;
    // Any clip that still plays counts, not just those of the sequence, so the end of a hit's clip
    // isn't cut off.
    const plays = this.animation?.clips.some((clip) => clip && this.animation!.getState(clip.name)?.isPlaying);
    if (!plays) this.playNext();
  }
}

/** Marks targets for those who look for it. */
class XerSymbolComponent extends Component {}

// ── Hits ─────────────────────────────────────────────────────────────────────────────────────────────────────────────

/** After a clip in between. */
function swimOn(node: Node): void {
  // A target that died while its clip was playing must not begin to swim again.
  if (!partsOf(node).symbol.isDeath()) swim(node);
}

class Symbol1013DHitSymbolStrategy extends HitSymbolStrategy {
  private finish: (() => void) | undefined;

  protected override show(node: Node): void {
    const seconds = mirror7011PlayAnimation(node, 'Hit');
    // Another hit begins the clip anew, and puts off its end: a timer has one of each function.
    this.finish ??= () => swimOn(node);
    // A length of 0 means there is no clip to wait for, so no return to swimming is planned.
    if (seconds > 0) partsOf(node).feature.scheduleOnce(this.finish, seconds);
  }
}

/** It stays hurt until its clip is over. */
class Symbol1043DHurtSymbolStrategy implements Strategy {
  /**
   * Further hits are ignored while the clip runs. They neither begin it anew nor put off its end.
   */
  private isPlaying = false;

  enable(node: Node): void {
    if (this.isPlaying) return;
    this.isPlaying = true;
    const isCritical = node.getComponent(Symbol104SymbolComponent)?.isCriticalHit;
    const seconds = mirror7011PlayAnimation(node, isCritical ? 'hitCritical' : 'hit');
    partsOf(node).feature.scheduleOnce(() => this.finish(node), seconds);
  }

  private finish(node: Node): void {
    this.isPlaying = false;
    swimOn(node);
    const { symbol } = partsOf(node);
    // The status may have changed while the clip was running, for instance because the target
    // died. It is then left alone, and just a warning is logged.
    if (symbol.getStatus() === State.Hurt) symbol.setStatus(State.Move);
    else Logger.w(`status is not Hurt, current status: ${symbol.getStatus()}`);
  }
}

/**
 * Share of hits on the crate that look like a burst.
 */
const PROBABILITY = 0.9;

/** The crate of shells: it mostly looks as if it burst. */
class Bazooka3DHitSymbolStrategy extends HitSymbolStrategy {
  override enable(node: Node): void {
    // A crate that has already left the screen shows no hit and goes straight back to moving.
    if (!partsOf(node).symbol.moveOutScreenComplete) super.enable(node);
    else partsOf(node).symbol.setStatus(State.Move);
  }

  protected override show(node: Node): void {
    const crate = node.getComponent(Symbol200SymbolComponent);
    // The last pretended burst is cleared first, so that the one hit in ten without a burst
    // doesn't seem to have one.
    crate?.stopFakeParticle();
    if (Math.random() < PROBABILITY) crate?.fakeExplodeParticle();
  }
}

registerClasses({
  Symbol1013DHitSymbolStrategy,
  Symbol1043DHurtSymbolStrategy,
  Bazooka3DHitSymbolStrategy,
});
script('SpecialTargets', {
  Symbol18FXComponent,
  Symbol101SymbolComponent,
  Symbol102SymbolComponent,
  Symbol104SymbolComponent,
  Symbol200SymbolComponent,
  SymbolMultiAnimationComponent,
  XerSymbolComponent,
});
