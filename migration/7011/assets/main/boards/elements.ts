/** What most parts of a board are: nodes that show a clip when they are told something. */
import {
  Animation,
  AnimationClip,
  Label,
  sp,
  Tween,
  tween,
  type AnimationState,
  type Node,
} from '../../../../../hosted/engine';
import { followExtras } from '../effects/sea/extras';
import { SoundEventComponent } from '../effects/sound/SoundEventComponent';
import { tables } from '../tables/TableProxy';
import { Logger } from '../util/Logger';
import { SpineUtil } from '../util/table-art';
import { TolmoUtil } from '../util/TolmoUtil';
import type { Board, Call, Element, Signal } from './board';

const { Loop, Normal } = AnimationClip.WrapMode;

/** Plays the clips of one node, or the animations of its skeleton, one at a time. */
export class Clips {
  private readonly animation: Animation | null;
  private readonly skeleton: sp.Skeleton | null;
  private playing = '';
  private ended: (() => void) | undefined;

  constructor(readonly node: Node) {
    this.animation = node.getComponent(Animation);
    this.skeleton = node.getComponent(sp.Skeleton);
    if (this.animation) {
      this.animation.playOnLoad = false;
      if (!node.getComponent(SoundEventComponent)) node.addComponent(SoundEventComponent);
    }
    this.animation?.on(Animation.EventType.FINISHED, (_: string, { name }: AnimationState) => this.finish(name));
    this.skeleton?.setCompleteListener((name) => this.finish(name));
  }

  /** Shows the node. A clip that it doesn't have is over in the next frame. */
  play(name: string, ended?: () => void): void {
    this.begin(name, false);
    this.ended = ended;
  }

  loop(name: string): void {
    this.begin(name, true);
  }

  private begin(name: string, isLoop: boolean): void {
    this.stop();
    this.node.active = true;
    this.playing = name;
    const state = this.animation?.getState(name);
    if (state) {
      state.wrapMode = isLoop ? Loop : Normal;
      this.animation!.play(name);
    } else if (!this.skeleton || !SpineUtil.playAnimation(this.skeleton, name, isLoop)) {
      Logger.w(`${this.node.name} can't play ${name}`);
      tween(this as object)
        .delay(0)
        .call(() => this.finish(name))
        .start();
    }
  }

  private finish(name: string): void {
    if (name !== this.playing) return;
    const { ended } = this;
    this.ended = undefined;
    ended?.();
  }

  /** All that its clips move goes back to where the first of them begins. */
  rewind(): void {
    this.stop();
    const { animation } = this;
    for (const clip of animation?.clips.slice().reverse() ?? [])
      if (clip) TolmoUtil.gotoAndStop(animation!, clip.name, 0);
  }

  /** Nobody hears of the clip's end. */
  stop(): void {
    this.playing = '';
    this.ended = undefined;
    Tween.stopAllByTarget(this);
    this.animation?.stop();
    if (this.skeleton) SpineUtil.stopAnimation(this.skeleton);
  }

  hide(): void {
    this.stop();
    this.node.active = false;
  }
}

export interface ClipRow {
  /** The clip that it plays when it is told something; null hides it. */
  readonly calls: Readonly<Partial<Record<Call, string | null>>>;
  /** Clips that go on until something else is told. */
  readonly loops?: readonly string[];
  /** The clip that follows another one's end. */
  readonly next?: Readonly<Record<string, string>>;
  /** What the end of a clip signals to the board. */
  readonly signals?: Readonly<Record<string, Signal>>;
  /** It is seen when nothing plays, too. */
  readonly stays?: boolean;
}

/** An element that is nothing but its clips. */
export function clipElement(board: Pick<Board<never>, 'signal'>, node: Node, row: ClipRow): Element {
  const { calls, loops = [], next = {}, signals = {}, stays = false } = row;
  const clips = new Clips(node);
  const rest = () => (stays ? clips.stop() : clips.hide());
  const show = (name: string): void => {
    if (loops.includes(name)) return clips.loop(name);
    clips.play(name, () => {
      const following = next[name];
      if (following) show(following);
      const signal = signals[name];
      if (signal) board.signal(signal);
    });
  };
  const told = Object.entries(calls).map(([call, name]) => [call, () => (name === null ? clips.hide() : show(name))]);
  rest();
  const reset = () => {
    clips.rewind();
    rest();
  };
  return { reset, ...Object.fromEntries(told), onComplete: rest };
}

/** Makes the prefab of one of the tables' rows on the board. Others' boards never show extra effects. */
export function addPrefab({ root }: Pick<Board<never>, 'root'>, id: number, { isOther = false } = {}): Node {
  return addArt(root, tables().getPrefabTableData(id)?.prefabName ?? '', isOther);
}

/** The same for one that only boards know. A missing one is an empty node: the board goes on without it. */
export function addArt(root: Node, name: string, isOther = false): Node {
  const node = TolmoUtil.createPrefabNode(name, root.layer) ?? TolmoUtil.createNode(name, root.layer);
  root.addChild(node);
  node.active = true;
  followExtras(node, isOther);
  return node;
}

/** The panel of a game. Others' come lessened: here the whole board is. */
export function addPanel(root: Node, name: string, isOther: boolean): Node {
  const panel = addArt(root, name, isOther);
  panel.getChildByName('Small')?.setScale(1, 1, 1);
  return panel;
}

export const nodeBelow = (root: Node, name: string): Node => root.findByName(name) ?? TolmoUtil.createNode(name);

export function write(node: Node, text: string): void {
  for (const label of node.getComponentsInChildren(Label)) label.string = text;
}

/** Of several pictures or labels, shows those that are wanted. */
export function showOnly(nodes: readonly Node[], isWanted: (name: string) => boolean): void {
  for (const node of nodes) node.active = isWanted(node.name);
}
