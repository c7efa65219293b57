import type { SceneNode } from '../../../../../engine/index';
import type { M7011Skin, Matrix4, Quaternion } from '../../../../src/packages/model';
import { colorAt, DEFAULT_CLIP, frameAt, type VoskModel, type VoskTexturedPart } from './model';
import { turning } from './pond-space';
import { SolidView, type ShownPart } from './SolidView';
import type { VoskPelkoDepthPass } from './VoskPelkoDepthPass';

export interface ModelPose {
  /** Its clip; what it has no clip for shows the default one. */
  readonly clip?: string;
  readonly turn?: Quaternion;
  /** It was hit just now. */
  readonly isHit?: boolean;
  readonly depth?: number;
  readonly alpha?: number;
}

const HIT_COLOR = [1, 28 / 255, 28 / 255];
const UNTURNED = turning([0, 0, 0, 1]);
/** Pictures that run over their surface move in steps of so many ms. */
const SCROLL_STEP = 32;
/** In pictures. So far on, even a mirrored one looks the same, and cards that keep few digits still show it fine. */
const SCROLL_ROUND = 2;

/** Shows a model in a node, which has its place and its size. */
export class VoskPelkoProjection {
  private readonly view: SolidView;

  constructor(
    node: SceneNode,
    private readonly model: VoskModel,
    pass?: VoskPelkoDepthPass,
  ) {
    this.view = new SolidView(node, pass);
  }

  /** At an age of its clip in ms. */
  draw(ms: number, { clip, turn, isHit = false, depth, alpha = 1 }: ModelPose = {}): void {
    const parts = this.partsOf(clip);
    const body = parts.find(({ skin }) => skin) ?? parts[0];
    const matrix = turn ? turning(turn) : UNTURNED;
    const shown = parts.map((part): ShownPart => {
      const { motion, scroll } = part;
      const frame = frameAt(part, ms);
      const color = colorAt(part, frame);
      if (isHit && part === body && !motion?.color(frame)) color.splice(0, 3, ...HIT_COLOR);
      color[3]! *= alpha;
      return {
        part,
        frame,
        matrix,
        color,
        tiling: scroll && scrolled(scroll),
      };
    });
    this.view.show(shown, depth);
  }

  /** From a bone's space to the model's; nothing where no bone has that path. */
  attachmentMatrix(ms: number, clip: string, path: string): Matrix4 | undefined {
    const skin: M7011Skin | undefined = this.partsOf(clip).find((part) => part.skin)?.skin;
    return skin?.attachment(skin.frame(ms), path);
  }

  private partsOf(clip = DEFAULT_CLIP): readonly VoskTexturedPart[] {
    return this.model.get(clip) ?? this.model.get(DEFAULT_CLIP) ?? [];
  }
}

function scrolled([across, down]: readonly [number, number]): readonly number[] {
  const seconds = (Math.floor(performance.now() / SCROLL_STEP) * SCROLL_STEP) / 1000;
  return [1, 1, (across * seconds) % SCROLL_ROUND, (down * seconds) % SCROLL_ROUND];
}
