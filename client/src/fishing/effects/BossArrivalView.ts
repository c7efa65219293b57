import { SceneNode } from '../../../../engine/index';
import { FISHING_WORLD_ANNOUNCEMENT_ART } from '../../shared/effects/fishingWorldAnnouncementArt';
import { startedStage } from '../../platform/RuntimeHost';
import { recoveredTexture } from '../clips/RecoveredTextureCache';

const { sprites, boss } = FISHING_WORLD_ANNOUNCEMENT_ART;
const FIELD = { width: 1280, height: 720 } as const;
const PULSE = 0.1;

interface Picture {
  readonly frame: string;
  readonly width: number;
  readonly height: number;
  /** 1 keeps the corners of a picture that has insets. */
  readonly type: number;
}

/** A boss comes: a frame blinks around the screen, while the boss and a caption pulse in its middle. */
export class BossArrivalView {
  readonly root = untouchable();
  private readonly box = this.root.add(untouchable());
  private readonly layout = this.root.add(untouchable());
  private readonly icon = this.layout.add(untouchable());
  private readonly coming = this.layout.add(untouchable());
  /** What could not be painted yet. */
  private blank: [SceneNode, Picture][];

  constructor(
    parent: SceneNode,
    readonly iconId: string,
  ) {
    parent.add(this.root);
    const { box, coming, spacing } = boss;
    const { width, height } = sprites[iconId]!;
    const total = width + spacing + coming.width;
    this.icon.x = (width - total) / 2;
    this.coming.x = (total - coming.width) / 2;
    const icon = { frame: iconId, width, height, type: 0 };
    this.blank = [
      [this.box, box],
      [this.coming, coming],
      [this.icon, icon],
    ];
  }

  get paintedParts(): number {
    return 3 - this.blank.length;
  }

  draw(seconds: number): void {
    const age = seconds * 1000;
    this.root.visible = true;
    this.blank = this.blank.filter(([node, picture]) => !paint(node, picture));
    this.frameScreen();
    const pulse = bossPulse(age);
    this.icon.scale(pulse);
    this.coming.scale(pulse);
    this.box.alpha = bossBlink(age);
    this.root.alpha = Math.min(1, Math.max(0, 1 - (age - boss.fadeStartMs) / boss.fadeMs));
  }

  /** The frame lies around all that the player sees, which may be more than the field. */
  private frameScreen(): void {
    const { box } = boss;
    const { left, top, right, bottom } = screenIn(this.root);
    this.box
      .at((left + right) / 2 + box.x, (top + bottom) / 2 + box.y)
      .scale((right - left) / box.width, (bottom - top) / box.height);
  }

  dispose(): void {
    this.root.destroy();
  }
}

/** The screen's edges in the node's space; those of the field around it while nothing is on stage. */
function screenIn(node: SceneNode) {
  const stage = node.displayed ? startedStage() : undefined;
  if (!stage)
    return { left: -FIELD.width / 2, top: -FIELD.height / 2, right: FIELD.width / 2, bottom: FIELD.height / 2 };
  const corner = node.fromStage({ x: 0, y: 0 });
  const opposite = node.fromStage({ x: stage.width, y: stage.height });
  return { left: corner.x, top: corner.y, right: opposite.x, bottom: opposite.y };
}

/** Size of the boss and the caption: they grow, stay and shrink again. */
export function bossPulse(age: number): number {
  const { scaleMs, scaleHoldMs } = boss;
  const t = age % (2 * scaleMs + scaleHoldMs);
  const rising = t / scaleMs;
  const falling = (t - scaleMs - scaleHoldMs) / scaleMs;
  return 1 + PULSE * (Math.min(1, rising) - Math.max(0, falling));
}

/** Opacity of the frame: up and down, so many times. */
export function bossBlink(age: number): number {
  const { blinkMs, blinkTimes, minOpacity } = boss;
  const phase = (age / (blinkMs / (2 * blinkTimes))) % 2;
  const least = minOpacity / 255;
  return least + (1 - least) * (phase < 1 ? phase : 2 - phase);
}

/** False while the picture hasn't loaded. */
function paint(node: SceneNode, { frame, width, height, type }: Picture): boolean {
  const sprite = sprites[frame];
  const texture = sprite && recoveredTexture(sprite);
  if (!texture) return false;
  const { border, rotated } = sprite;
  const corner = [-width / 2, -height / 2, width, height] as const;
  node.draw.clear();
  if (type === 1 && border?.some((inset) => inset > 0) && !rotated) node.draw.nineSlice(texture, border, ...corner);
  else node.draw.image(texture, ...corner);
  return true;
}

function untouchable(): SceneNode {
  const node = new SceneNode();
  node.input = 'off';
  return node;
}
