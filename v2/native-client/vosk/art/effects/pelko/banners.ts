/*
 * Builds the three large banners of the dragon: its coming, its death, and who caught it for how
 * much. Each function sets up its pictures once in the middle of the stage and returns a node, a
 * duration in ms and a draw function that works from the age alone. Ending and removing a banner
 * after its duration is left to the caller. The curves are given ages before and after their span
 * and are relied on to hold their end values there.
 */
import { Label, type SceneNode } from '../../../../../../engine/index';
import { elasticOut, mix, quadOut } from '../../../../../src/presentation/easing';
import { maskedName } from '../../../../../client/vosk/masked-name';
import { groupAmount } from '../../../../kit/picture/amount-text';
import { cornersOf, drawArt, type FrameArt } from '../../../../kit/picture/frame-art';
import { picture } from '../../../../kit/controls/pictures';
import { effectNode, type VoskRoomEffect } from '../room-effect';
import { STAGE } from '../../stage';
import type { VoskPelkoSpecialFx } from './special-fx';

/** A banner lies above the coins and amounts of what is caught meanwhile. */
function middle(parent: SceneNode, name: string): SceneNode {
  // All places inside a banner are counted from the middle of the stage.
  const node = effectNode(parent, name).at(STAGE.width / 2, STAGE.height / 2);
  node.z = 1;
  return node;
}

const GROWS_MS = 200;

/** The dragon is coming. */
export function createPelkoDragonWarning(parent: SceneNode, art: VoskPelkoSpecialFx): VoskRoomEffect {
  const node = middle(parent, 'dragon-warning');
  const ground = effectNode(node);
  picture(ground, art.warningBackground, [810, 296], -405);
  // The same half again, mirrored. At 810 wide and 405 from the middle, the two meet at x 0.
  picture(ground, art.warningBackground, [810, 296], 405).scaleX = -1;
  const words = picture(node, art.warningText, [755, 270]);
  return {
    node,
    duration: 2400,
    draw(age) {
      // The first value runs over the first 200 ms, the second over the 200 ms after that.
      const [grown, settled] = [quadOut(age / GROWS_MS), quadOut((age - GROWS_MS) / GROWS_MS)];
      node.alpha = grown;
      // Ground and words grow past their final size and then settle. The second branch begins with
      // the very scales at which the first ends, so there is no jump at 200 ms.
      if (age <= GROWS_MS) {
        ground.scale(mix(0.8, 1.05, grown), mix(0.2, 1.2, grown));
        words.scale(mix(1, 2, grown), mix(1, 1.2, grown));
      } else {
        ground.scale(mix(1.05, 0.95, settled), mix(1.2, 0.95, settled));
        words.scale(mix(2, 0.95, settled), mix(1.2, 0.95, settled));
      }
    },
  };
}

/**
 * The place is half the size, negated, which centres the stroke. The last number is how long it
 * takes to paint, in ms.
 */
const BRUSH = { x: -612, y: -118, width: 1224, height: 236, ms: 170 };
/**
 * Evenly 230 apart and centred around 0.
 */
const SIGNS_X = [-345, -115, 115, 345];

/** The dragon is dead: a stroke of the brush, and four signs that fall onto it. */
export function createPelkoDragonKill(parent: SceneNode, art: VoskPelkoSpecialFx): VoskRoomEffect {
  const node = middle(parent, 'dragon-killed');
  const brush = effectNode(node);
  const signs = [art.killed1, art.killed2, art.killed3, art.killed4].map((frame, i) => {
    const sign = effectNode(node).at(SIGNS_X[i]!, 0);
    drawArt(sign, frame);
    return sign;
  });
  // The share of the stroke painted last. Once the stroke is whole the share stays the same, and
  // it is not drawn again.
  let drawn = -1;
  return {
    node,
    duration: 2300,
    draw(age) {
      const way = quadOut(age / BRUSH.ms);
      if (way !== drawn) {
        drawn = way;
        uncover(brush, art.killBrush, way);
      }
      for (const [i, sign] of signs.entries()) {
        // Each sign starts 80 ms after the one before.
        const since = age - 80 * i;
        sign.alpha = quadOut(since / GROWS_MS);
        // Each sign also waits 20 ms longer than the one before at its full size. The third begins
        // at 160 ms, has grown by 360 and falls from 400 to 1200 ms.
        const falls = elasticOut((since - GROWS_MS - 20 * i) / 800);
        // The alpha is the same eased value that drives the growth from 1 to 3, so it serves for
        // both.
        sign.scale(since < GROWS_MS ? mix(1, 3, sign.alpha) : mix(3, 1, falls));
      }
    },
  };
}

/** From the left on, as it is painted. */
function uncover(node: SceneNode, art: FrameArt, share: number): void {
  const { x, y, width, height } = BRUSH;
  node.draw.clear();
  // Width and texture are cut by the same share, so the stroke is uncovered and not stretched: at
  // 0.5 the left half of the picture fills the left 612. At 0 nothing is drawn.
  if (share > 0)
    node.draw.image(art.atlas, x, y, width * share, height, { uvs: cornersOf(art, 0, 0, share, 1), blend: art.blend });
}

const ROD_AT = 470;
const UNROLLS_MS = 800;
const AMOUNT = { x: 100, y: 50, width: 500, scale: 0.7 };

/** Who has caught the dragon, and what he got for it. */
export function createPelkoDragonResult(
  parent: SceneNode,
  art: VoskPelkoSpecialFx,
  account: string,
  amount: string,
): VoskRoomEffect {
  const node = middle(parent, 'dragon-result');
  const reel = picture(node, art.resultReel, [929, 308]);
  // Both rods start at x 0 and are moved apart by draw.
  const [left, right] = [picture(node, art.resultRod, [53, 406]), picture(node, art.resultRod, [53, 406])];
  const content = effectNode(node);
  picture(content, art.resultCongratulate, [127, 73], -300, -60);
  picture(content, art.resultGet, [132, 72], -300, 50);
  const style = { size: 50, color: '#000000', align: 'center', valign: 'middle', width: 500, height: 75 } as const;
  // The name is masked before it is shown. Its box of 500 by 75 from this corner is centred on
  // (100, -60), in the row of the first picture and above the amount.
  content.add(new Label(maskedName(account), style)).at(-150, -97.5);
  writeAmount(content, art, amount);
  return {
    node,
    duration: 3800,
    draw(age) {
      // An elastic curve runs past 1 before it rests, so reel and rods swing a little beyond their
      // final places together.
      const way = elasticOut(age / UNROLLS_MS);
      reel.scaleX = mix(0.05, 1, way);
      left.x = -ROD_AT * way;
      right.x = ROD_AT * way;
      // Name and amount appear when the reel has come to rest, since they would not fit on it
      // before.
      content.visible = age >= UNROLLS_MS;
    },
  };
}

/**
 * Writes the amount centred on its place and shrinks it if it is too long. Digits and gaps
 * measuring 1000 get scale 0.5 to fit 500, and run from x -150 to 350; those up to about 714 keep
 * the full 0.7.
 */
function writeAmount(node: SceneNode, { resultDigits }: VoskPelkoSpecialFx, amount: string): void {
  const digits = Array.from(groupAmount(amount), (character) => resultDigits[character]!);
  const width = digits.reduce((sum, { originalWidth }) => sum + originalWidth, digits.length - 1);
  const scale = Math.min(AMOUNT.scale, AMOUNT.width / width);
  let x = AMOUNT.x - (width * scale) / 2;
  for (const digit of digits) {
    const size = digit.originalWidth * scale;
    drawArt(node, digit, x + size / 2, AMOUNT.y, scale);
    // The gap of 1 is scaled like the digits, as it was counted in the width above. Otherwise the
    // row would end off centre.
    x += size + scale;
  }
}
