/*
 * Changes the sea behind the pond: a new picture slides in from the right with a wave at its edge,
 * a colour flashes over everything, and a blow jolts it. `showBoss`, `flash` and `shake` note a
 * time, and `tick` works out from those times how far each effect has come. So `tick` needs the
 * same clock as `now`. Ice is apart from this: `lay` draws it and `scene` shows or hides it.
 */
import { prefersStillness } from '../../../../../client/src/platform/prefers-stillness';
import { SceneNode, type Color, type Rect, type Texture } from '../../../../../engine/index';
import type { VoskPelkoPresentationArt } from '../../art/room/pelko-art';
import type { SceneArt } from '../../art/room/scene-art';
import { clamp, STAGE } from '../../art/stage';
import { drawArt } from '../../../kit/picture/frame-art';
import type { VoskScene } from '../../../../src/vosk/records';
import { Backdrop } from './Backdrop';
import type { Layers } from './Layers';

const SLIDE_MS = 2200;
const FADE_MS = 300;
const FLASH_MS = 150;
const SHAKE = { ms: 250, beat: 50, x: 100, y: -80 };
const FROZEN = 1;

/** How the next sea comes in: what share of the way it still has to go, and how clear the wave at its edge is. */
function slideAt(ms: number): { readonly left: number; readonly waveAlpha: number } {
  // Squaring makes the slide fast at first and slow at the end: after 1100 ms a quarter of the way
  // is left, not half. The wave stays fully clear until 2200 ms, is at 0.5 after 2350 and gone at
  // 2500.
  const left = 1 - clamp(ms / SLIDE_MS, 0, 1);
  return { left: left * left, waveAlpha: clamp(1 - (ms - SLIDE_MS) / FADE_MS, 0, 1) };
}

/** The sea of game 38003. A wave brings another one when the dragon comes or goes, and ice may lie over it. */
export class SlidingSea extends Backdrop {
  private readonly shaken: SceneNode;
  private readonly incoming: SceneNode;
  private readonly flashed: SceneNode;
  private readonly wave: SceneNode;
  private readonly ice: SceneNode;
  private next: { readonly texture: Texture; readonly since: number } | undefined;
  private flashUntil = 0;
  /** Flashes go on beside the stage: a node for each colour, and the one that is seen now. */
  private readonly besides = new Map<Color, SceneNode>();
  private beside: SceneNode | undefined;
  /**
   * Gives an endless age until the first blow, so `tick` finds no jolt without a check of its own.
   */
  private shakenAt = -Infinity;

  constructor(
    { background: layer, surroundings }: Pick<Layers, 'background' | 'surroundings'>,
    art: SceneArt,
    private readonly presentation: VoskPelkoPresentationArt,
    private readonly now: () => number,
  ) {
    // Made before `super`, which takes it as its background, and held in a local until `this` may
    // be used. Wave and ice hang beside it, not below it, so a jolt leaves them in place.
    const shaken = layer.add(new SceneNode('shaken'));
    super({ background: shaken, surroundings }, art, false);
    this.shaken = shaken;
    const hidden = (parent: SceneNode, name: string) => {
      const node = parent.add(new SceneNode(name));
      node.visible = false;
      return node;
    };
    this.incoming = hidden(shaken, 'next-sea');
    this.flashed = hidden(shaken, 'flash');
    this.wave = hidden(layer, 'wave');
    for (const { frames, pose } of presentation.wave.tracks) {
      const picture = frames[0]?.art;
      if (picture) drawArt(this.wave, picture, 0, 0, 1, pose?.(0));
    }
    this.ice = hidden(layer, 'ice');
  }

  override lay(screen: Rect, shown: Rect): void {
    super.lay(screen, shown);
    const { atlas, uv, blend } = this.presentation.frozen;
    const { x, y, width, height } = shown;
    this.ice.draw.clear().image(atlas, x, y, width, height, { uvs: uv, blend, alpha: 128 / 255 });
  }

  override showBoss(isBoss: boolean, isNew = false): void {
    if (!isNew) return super.showBoss(isBoss);
    this.isBoss = isBoss;
    this.next = { texture: this.texture, since: this.now() };
    // It begins at its left edge, where the wave is.
    const { area, shown } = this;
    // The right edge stays where the area ends: with an area from -40 that is 2000 wide and
    // `shown` from -18, the picture is 1978 wide.
    this.draw(this.incoming, this.texture, { ...area, x: shown.x, width: area.x + area.width - shown.x });
    this.surroundings.show(this.texture, SLIDE_MS);
    this.slide(this.next.since);
  }

  scene({ roomStatus }: VoskScene): void {
    this.ice.visible = roomStatus?.s === FROZEN;
  }

  /** The whole sea has that colour, which fades at once. */
  flash(color: Color): void {
    const { x, y, width, height } = this.area;
    this.flashed.draw.clear().rect(x, y, width, height, { fill: color });
    this.flashUntil = this.now() + FLASH_MS;
    // `showFlash` reaches just the current side node, so the one before must be cleared here or it
    // would stay lit.
    if (this.beside) this.beside.alpha = 0;
    this.beside = this.besides.get(color) ?? this.cover(color);
    this.besides.set(color, this.beside);
    this.showFlash(1);
  }

  private showFlash(alpha: number): void {
    this.flashed.alpha = alpha;
    this.flashed.visible = alpha > 0;
    if (this.beside) this.beside.alpha = alpha;
  }

  shake(): void {
    if (!prefersStillness()) this.shakenAt = this.now();
  }

  tick(now: number): void {
    if (this.next) this.slide(now);
    this.showFlash(clamp((this.flashUntil - now) / FLASH_MS, 0, 1));
    const age = now - this.shakenAt;
    // Each beat of 50 ms starts with a jump to (100, -80) and eases back; 25 ms into it the weight
    // is 0.25, which gives (25, -20). From 250 ms on it is 0.
    const weight = age < SHAKE.ms ? (1 - (age % SHAKE.beat) / SHAKE.beat) ** 2 : 0;
    this.shaken.at(SHAKE.x * weight, SHAKE.y * weight);
  }

  private slide(now: number): void {
    const { texture, since } = this.next!;
    const age = now - since;
    const isOver = age >= SLIDE_MS + FADE_MS;
    this.incoming.visible = this.wave.visible = !isOver;
    // Clearing `next` ends the calls from `tick`. The resting picture takes over the texture in
    // the same call that hides the incoming one.
    if (isOver) {
      this.next = undefined;
      return this.draw(this.picture, texture);
    }
    const { left, waveAlpha } = slideAt(age);
    const { x, width } = this.shown;
    // The picture was drawn from `shown.x` on, so its node needs just the offset, while the wave
    // needs the full place. With `shown` from -40, 2000 wide, and a quarter left, they get 500 and
    // 460.
    this.incoming.x = width * left;
    this.wave.at(x + width * left, STAGE.height / 2).alpha = waveAlpha;
  }
}
