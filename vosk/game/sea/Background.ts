import { tween, UIOpacity, view, type Node } from '../../../hosted/engine';
import type { Point } from '../../../v2/src/records/geometry';
import type { ArtKey } from '../art';
import { addArt, FIRST_SEA, pictureOf, SEAS } from '../room/art-store';

type Ground = readonly [key: ArtKey, number?: number];

const FADE_SECONDS = 0.8;
/** The sea calms down as the boss goes down. */
const CALM_SECONDS = 2.6;

function fadeAway(picture: Node, seconds = FADE_SECONDS): void {
  tween(picture.getComponent(UIOpacity) ?? picture.addComponent(UIOpacity))
    .to(seconds, { opacity: 0 })
    .call(() => picture.destroy())
    .start();
}

let beside: Ground | undefined;

/** What the window shows beside the sea follows it, as soon as the picture is there. */
function surround(ground: Ground, seconds = 0): void {
  beside = ground;
  const frame = pictureOf(...ground);
  const show = () => beside === ground && view.surroundings.show(frame?.texture, seconds * 1000);
  if (frame?.image && !frame.texture) frame.image.waiting.add(show);
  else show();
}

/** The ground of the sea. After each wave of fish it is another one, if there is one yet. */
export class Background {
  private picture: Node;

  constructor(
    protected readonly parent: Node,
    private ground: Ground = ['sea', FIRST_SEA],
  ) {
    this.picture = this.drawOn(parent);
    surround(ground);
  }

  drawOn(parent: Node, at?: Point): Node {
    const [key, number] = this.ground;
    return addArt(parent, key, at, number);
  }

  /** A wave of fish comes. */
  change(): void {
    const others = SEAS.filter((sea) => sea !== this.ground[1] && pictureOf('sea', sea)?.texture);
    const next = others[Math.floor(Math.random() * others.length)];
    if (next === undefined) return;
    fadeAway(this.picture);
    this.ground = ['sea', next];
    this.picture = this.drawOn(this.parent);
    this.picture.siblingIndex = 0;
    surround(this.ground, FADE_SECONDS);
  }
}

/** Game 38002 has one ground for all players, and another one over it while its boss is there. */
export class CourtBackground extends Background {
  private bossSea: Node | undefined;

  constructor(parent: Node) {
    super(parent, ['courtSea']);
  }

  override change(): void {}

  showBoss(isHere: boolean): void {
    if (isHere === (this.bossSea !== undefined)) return;
    if (this.bossSea) fadeAway(this.bossSea, CALM_SECONDS);
    this.bossSea = isHere ? this.drawBossSea() : undefined;
    surround([isHere ? 'bossSea' : 'courtSea'], isHere ? FADE_SECONDS : CALM_SECONDS);
  }

  private drawBossSea(): Node {
    const picture = addArt(this.parent, 'bossSea');
    picture.siblingIndex = 1;
    const opacity = picture.addComponent(UIOpacity);
    opacity.opacity = 0;
    tween(opacity).to(FADE_SECONDS, { opacity: 255 }).start();
    return picture;
  }
}
