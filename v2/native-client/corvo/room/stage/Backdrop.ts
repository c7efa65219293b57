/*
 * Paints the background picture over the whole screen and keeps the music in step with it. `show`
 * picks the picture and may start a cross-fade; `tick` thins the old picture out and, once no fade
 * is running, settles the music by what the stage reports. `layout` stores the screen that both
 * pictures are painted to, so a resize repaints them.
 */
import { SceneNode, type Rect } from '../../../../../engine/index';
import { coverRect } from '../../../../../client/src/ui/ViewportGeometry';
import type { CorvoPond } from '../CorvoPond';

const FADE_SECONDS = 1.5;

/** The sea behind the fish, and its music. */
export class Backdrop {
  private readonly old: SceneNode;
  private readonly current: SceneNode;
  /** 1 to 4; 0 before the first. */
  private shown = 0;
  private fading: { readonly from: number; readonly since: number } | undefined;
  private screen: Rect = { x: 0, y: 0, width: 1280, height: 720 };

  constructor(
    private readonly pond: CorvoPond,
    private readonly stage: {
      /** Another sound holds it: the music waits. */
      isHushed(): boolean;
      /** A boss is announced: the next music waits for him. */
      isWarned(): boolean;
    },
  ) {
    this.current = pond.layers.background.add(new SceneNode('sea'));
    this.old = pond.layers.background.add(new SceneNode('old-sea'));
  }

  /** `carriesMusic`: the new music fades in. */
  show(wanted: number, { fades = false, carriesMusic = false } = {}): void {
    // Clamped to the pictures there are: with four of them, 0 gives 1 and 9 gives 4.
    const index = Math.min(this.pond.art.backgrounds.length, Math.max(1, wanted));
    if (index !== this.shown) {
      // The first picture has nothing to fade from. A change during a fade starts anew from the
      // picture shown last, and one without `fades` ends the running fade.
      this.fading = fades && this.shown > 0 ? { from: this.shown, since: this.pond.shows.now } : undefined;
      this.shown = index;
      this.paint();
    }
    if (carriesMusic) this.pond.sounds.music(this.track, true);
  }

  private get track(): string | undefined {
    return this.pond.art.music[this.shown - 1];
  }

  layout(screen: Rect): void {
    this.screen = screen;
    this.paint();
  }

  private paint(): void {
    // A layout may come before the first `show`: picture 1 stands in while `shown` stays 0.
    this.draw(this.current, this.shown || 1);
    this.old.visible = this.fading !== undefined;
    if (this.fading) this.draw(this.old, this.fading.from);
  }

  private draw(node: SceneNode, index: number): void {
    const art = this.pond.art.backgrounds[index - 1]!;
    const { x, y, width, height } = coverRect(art.width, art.height, this.screen);
    node.draw.clear().image(art.atlas, x, y, width, height, { uvs: art.uv });
  }

  tick(): void {
    const { fading, track, stage } = this;
    const { sounds } = this.pond;
    if (fading) {
      // After 0.75 of the 1.5 seconds the old picture is at 0.5.
      this.old.alpha = Math.max(0, 1 - (this.pond.shows.now - fading.since) / FADE_SECONDS);
      // Until the old picture is gone, the music is left as it is.
      if (this.old.alpha > 0) return;
      this.fading = undefined;
      this.old.visible = false;
      if (stage.isWarned() && !sounds.plays(track)) sounds.fadeMusic(0);
    }
    // What plays already goes on.
    if (stage.isHushed()) sounds.music(undefined);
    else if (!stage.isWarned()) sounds.music(track);
  }
}
