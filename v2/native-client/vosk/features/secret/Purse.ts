import { SceneNode, type Point } from '../../../../../engine/index';
import type { VoskBitmapFont, VoskClip } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import { clamp } from '../../art/stage';
import { takePresses } from '../../../kit/controls/presses';
import { drawClip, type ClipLook } from '../../../kit/picture/draw-clip';
import { writeNumber, type NumberLook } from '../write-number';
import { AFTER_CHOICE, type SecretMoment } from './secret-clock';

/** From the middle of the stage, y downwards. */
const PLACES: readonly Point[] = [
  { x: -311, y: -100 },
  { x: 237, y: -100 },
  { x: -552, y: 290 },
  { x: -10, y: 290 },
  { x: 530, y: 290 },
];
const AREA = { x: -190, y: -189, width: 380, height: 378 };
/** How amounts are written on a pack. */
export const PURSE_NUMBER: NumberLook = { size: 152, plainSize: 96, rise: 74, color: '#ffffff' };

/** How the purses of a pack look. */
export interface PurseLooks {
  /** The pack's own clip, which holds all purses where they stand on the stage. */
  readonly pack: VoskClip | undefined;
  /** One purse around its own middle, for a pack without them. */
  readonly single: VoskClip | undefined;
  readonly font: VoskBitmapFont | undefined;
}

/** One of the purses that the player chooses from. */
export class Purse {
  private readonly node: SceneNode;
  private readonly image: SceneNode;
  private readonly light: SceneNode;
  private readonly value: SceneNode;
  private readonly own: VoskClip | undefined;
  private readonly hover: VoskClip | undefined;
  private readonly look: ClipLook = {};

  constructor(
    parent: SceneNode,
    private readonly nth: number,
    private readonly looks: PurseLooks,
    choose: (() => void) | undefined,
  ) {
    const { x, y } = PLACES[nth]!;
    this.node = parent.add(new SceneNode(`purse-${nth}`)).at(x, y);
    this.image = effectNode(this.node);
    this.light = effectNode(this.node).at(-x, -y);
    this.value = effectNode(this.node);
    const group = `NODE_2/CRAB_GRP_${nth}/`;
    this.own = partOf(looks.pack, (layer) => layer.startsWith(group) && !layer.startsWith(`${group}Hover_0`));
    this.hover = partOf(looks.pack, (layer) => layer.startsWith(`${group}Hover_0`));
    if (this.own) this.image.at(-x, -y);
    if (choose) takePresses(this.node, AREA, `钱袋 ${nth + 1}`, { click: choose });
  }

  write(text: string | undefined, isChosen: boolean): void {
    if (text === undefined) return;
    const color = isChosen ? '#ffffff' : '#808080';
    writeNumber(this.value, this.looks.font, text, { ...PURSE_NUMBER, color, tint: color });
  }

  /** `startsAfter`: it moves from then on, by the time since the pack was opened. */
  draw(moment: SecretMoment, isChosen: boolean, startsAfter: number, isOpen: boolean): void {
    const { node, image, light, value, own, hover, look, looks } = this;
    const { sinceChoice, clipMs, elapsed } = moment;
    node.visible = isOpen && sinceChoice < AFTER_CHOICE.ends && (isChosen || sinceChoice < AFTER_CHOICE.othersGo);
    if (!node.visible) return;
    const { moves, isInMiddle } = AFTER_CHOICE;
    const way = isChosen ? clamp((sinceChoice - moves) / (isInMiddle - moves), 0, 1) : 0;
    const { x, y } = PLACES[this.nth]!;
    node.at(x * (1 - way), y * (1 - way));
    // The chosen one stands still.
    const age = isChosen ? elapsed - sinceChoice : elapsed;
    if (own) {
      look.continuous = Math.max(0, age - startsAfter);
      drawClip(image, own, clipMs, false, look);
    } else if (looks.single) drawClip(image, looks.single, isChosen ? 0 : elapsed, true);
    if (hover && isChosen) drawClip(light, hover, clipMs);
    value.visible = sinceChoice >= 0 && sinceChoice < AFTER_CHOICE.othersGo;
  }
}

const partOf = (clip: VoskClip | undefined, shows: (layer: string) => boolean): VoskClip | undefined => {
  const tracks = clip?.tracks.filter(({ layer }) => shows(layer)) ?? [];
  return clip && tracks.length > 0 ? { ...clip, tracks } : undefined;
};
