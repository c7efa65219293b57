/*
 * Puts a model from the tables into the scene and lets callers play it without knowing its kind.
 * `AnimationNode` passes its calls on to either a spine skeleton or a prefab with clips, chosen
 * once in `setData`, which therefore has to come first. Until then, or for another resource type,
 * the calls do nothing and give 0, false or undefined.
 */
import { Animation, Node, UIOpacity, type AnimationState, type sp } from '../../../../../hosted/engine';
import { mirror7011PlayAnimation } from '../../../room/art/pieces';
import { BaseResourceTypeEnum } from '../tables/records';
import { TableUtil } from '../tables/TableProxy';
import { translate } from './i18n';
import { PrefabUtil, SpineAnimation } from './table-art';

/** A prefab of a table, with the clips that any of its nodes has. */
class PrefabAnimation {
  /**
   * Undefined if the prefab couldn't be attached; the methods below then find no animations and do
   * nothing.
   */
  private readonly art: Node | undefined;
  private listener: ((clip: string) => void) | null = null;

  constructor(id: number, parent: Node) {
    this.art = PrefabUtil.attachPrefabByID(id, parent);
    if (!this.art) return;
    this.art.active = true;
    translate(this.art);
    // Subscribes once and looks up `listener` when a clip ends, so a handler can be set, replaced
    // or cleared later without touching the subscriptions.
    for (const animation of this.animations)
      animation.on(Animation.EventType.FINISHED, (_: string, { name }: AnimationState) => this.listener?.(name));
  }

  /**
   * Searched anew at each use, so clips on nodes added later are stopped and paused too, though
   * their end isn't reported.
   */
  private get animations(): Animation[] {
    return this.art?.getComponentsInChildren(Animation) ?? [];
  }

  play(name: string, loop: boolean): number {
    return this.art ? mirror7011PlayAnimation(this.art, name, loop) : 0;
  }

  stop(): void {
    for (const animation of this.animations) animation.stop();
  }

  pause(): void {
    for (const animation of this.animations) animation.pause();
  }

  isPlaying(): boolean {
    // True as soon as one clip on one node plays. Empty places in `clips` and clips without a
    // state count as not playing.
    return this.animations.some((animation) =>
      animation.clips.some((clip) => clip && animation.getState(clip.name)?.isPlaying),
    );
  }

  setCompleteHandler(listener: ((clip: string) => void) | null): void {
    this.listener = listener;
  }

  getObject(): Node | undefined {
    return this.art;
  }

  slot(name: string): Node | undefined {
    return this.art?.findByName(name) ?? undefined;
  }
}

/** Carries the model that a table's row names by its resource type and number. */
export class AnimationNode extends Node {
  id = 0;
  private animation: PrefabAnimation | SpineAnimation | undefined;

  constructor(name = 'ModelNode') {
    super(name);
    this.addComponent(UIOpacity);
  }

  setData(resType: number, id: number, parent?: Node): void {
    this.id = id;
    // The node joins its parent before the model is made, so the model is built under a node that
    // already has its layer and place in the tree.
    if (parent) {
      this.layer = parent.layer;
      parent.addChild(this);
    }
    if (resType === BaseResourceTypeEnum.SPINE) this.animation = new SpineAnimation(id, this);
    if (resType === BaseResourceTypeEnum.PREFAB) this.animation = new PrefabAnimation(id, this);
  }

  /** From its start. Gives how many seconds it takes: 0 where the model doesn't have it. */
  play(name: string, loop = false): number {
    return this.animation?.play(name, loop) ?? 0;
  }

  stop(): void {
    this.animation?.stop();
  }

  pause(): void {
    this.animation?.pause();
  }

  isPlaying(): boolean {
    return this.animation?.isPlaying() ?? false;
  }

  setCompleteHandler(listener: ((animation: string) => void) | null): void {
    // Set before `setData`, a listener is lost, as there is no animation yet to keep it.
    this.animation?.setCompleteHandler(listener);
  }

  getObject(): Node | sp.Skeleton | undefined {
    return this.animation?.getObject();
  }

  /** What hangs there moves with that part of the model. Tables write "null" for none. */
  slot(name: string | undefined): Node | undefined {
    return !name || TableUtil.isNull(name) ? undefined : this.animation?.slot(name);
  }
}
