/*
 * Keeps the picture behind the fish, picks the music that belongs to it, and opens and closes a
 * wormhole over it. Changes of picture go through `show`, which also notes the number that
 * `playBackgroundMusic` later reads, so the picture has to change before its music is asked for. A
 * change is either abrupt or a fade; in a fade the old picture lives on for a while, though
 * `_currentImg` already holds the new one. The proxy beside it looks up pictures of the same
 * folder by short name.
 */
import { Component, tween, UIOpacity, type Node } from '../../../../../hosted/engine';
import { addPicture } from '../../../../../hosted/kit/nodes';
import { GameProxy, proxyOf } from '../../../../shared/mvc';
import { CORVO_MUSIC } from '../../../../../v2/src/mirror-corvo/art';
import { path } from '../../../../../v2/src/mirror-corvo/art/asset';
import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { frameOf } from '../art/art';
import { addSpine, playSpine } from '../art/spine';
import { AudioProxy } from '../data/AudioProxy';

const FADE_SECONDS = 1.5;
const HOLE_SECONDS = 0.3;
/** Where the wormhole opens that doesn't lie in the middle. */
const ASIDE = { x: 250, y: 60 };

/** Gives what has been loaded by its short name. */
export class ResDataProxy extends GameProxy {
  static override readonly NAME = 'ResDataProxy';

  /**
   * The kind is ignored: whatever is asked for is looked up among the images of the fishing
   * folder.
   */
  getRes(_kind: string, name: string): object | null {
    return frameOf(path(`fishing/image/${name}`));
  }
}

/** The sea behind the fish, its music, and the wormhole in it. */
export class BackgroundGroupComponent extends Component {
  _currentImg: Node | undefined;
  /** Shows while a boss is announced. */
  _warningNode!: Node;
  /**
   * Counts from 1; 0 means that nothing has been shown yet.
   */
  private background = 0;
  private hole: Node | undefined;

  get _resDataProxy(): ResDataProxy {
    return proxyOf(ResDataProxy);
  }

  override onLoad(): void {
    this.forceChangeBackground(1);
  }

  /**
   * Destroys only the current picture. One that is still fading out is no longer in `_currentImg`
   * and goes when its own tween ends.
   */
  forceChangeBackground(id: number): void {
    this._currentImg?.destroy();
    this.show(id);
  }

  /** The new one comes out of the old one. */
  fadeOutBackground(id: number): void {
    const before = this._currentImg;
    this.show(id);
    if (!before) return;
    // `show` has put the new picture at index 0. The old one lies right above it and uncovers it
    // while fading, so the new one needs no tween of its own.
    before.siblingIndex = 1;
    tween(before.addComponent(UIOpacity))
      .to(FADE_SECONDS, { opacity: 0 })
      .call(() => before.destroy())
      .start();
  }

  private show(id: number): void {
    const { width, height } = CORVO_PLANE;
    // Numbers are filled up to three digits: 1 becomes 'scenes_img_001', 12 becomes
    // 'scenes_img_012'.
    const name = `scenes_img_${String(id).padStart(3, '0')}`;
    this._currentImg = addPicture(this.node, name, frameOf(path(`fishing/image/${name}`)), undefined, [width, height]);
    this._currentImg.siblingIndex = 0;
    this.background = id;
  }

  fadeOutBackgroundMusic(): void {
    proxyOf(AudioProxy).fadeMusic();
  }

  /** Without an event, what plays already goes on. */
  playBackgroundMusic(event: string | null): void {
    // Backgrounds count from 1 and tracks from 0, so background 2 plays the track at index 1. A
    // background without a track leaves the music as it is.
    const track = CORVO_MUSIC[this.background - 1];
    if (track) proxyOf(AudioProxy).playMusic(track, event !== null);
  }

  fadeInWormhole(name: string): void {
    this.hole?.destroy();
    const hole = addSpine(this.node, 'wormhole', name.startsWith('Center') ? undefined : ASIDE);
    playSpine(hole, 'play', true);
    this.hole = hole.node;
    const opacity = hole.node.addComponent(UIOpacity);
    opacity.opacity = 0;
    tween(opacity).to(HOLE_SECONDS, { opacity: 255 }).start();
  }

  fadeOutWormhole(): void {
    const { hole } = this;
    if (!hole) return;
    // Forgotten before the fade begins, so a second call does nothing, and a wormhole opened
    // meanwhile doesn't cut this one short.
    this.hole = undefined;
    // The opacity is there because `fadeInWormhole` adds it to the node before anyone can fade it
    // out.
    tween(hole.getComponent(UIOpacity)!)
      .to(HOLE_SECONDS, { opacity: 0 })
      .call(() => hole.destroy())
      .start();
  }
}
