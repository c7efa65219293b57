/*
 * Shows, for each seat, a card with the amount won and a spray of stars, one card after the other.
 * Loading turns a prefab into background tracks, a plate, digits and the numbers of a star
 * emitter. A card is built when its turn comes: it writes its amount and rolls its stars once, and
 * from then on each picture follows from its age alone. The queue holds the waiting amounts and
 * the running card of each seat, and moves on when drawn, so it must be drawn regularly.
 */
import type { Point, SceneNode } from '../../../../../../engine/index';
import { fail, requireValue } from '../../../../../src/primitives';
import { componentsOf } from '../../../../../src/packages/model/prefab/prefab';
import { pelkoDigitPaths, PELKO_DIGITS } from '../../../../../src/vosk/pelko-art/frames';
import { PELKO_SOUNDS } from '../../../../../src/vosk/pelko-art/sounds';
import type { DigitFrames } from '../../../../kit/controls/FrameDigits';
import { drawSliced, type Insets } from '../../../../kit/controls/pictures';
import { readFrames } from '../../../../kit/package/frame-places';
import { groupAmount } from '../../../../kit/picture/amount-text';
import { clipMs, type ClipArt, type ClipTrack } from '../../../../kit/picture/clip-art';
import { drawArt, type FrameArt } from '../../../../kit/picture/frame-art';
import { drawTurned } from '../../../../kit/picture/particles';
import { findNode } from '../../../../kit/prefab/find-node';
import { loadPrefabVisual } from '../../../../kit/prefab/prefab-visual';
import { vector } from '../../../../kit/prefab/values';
import { readBurst, type BurstArt } from '../../models/burst';
import type { VoskSourceArt } from '../../package/VoskSourceArt';
import { isTop, STAGE } from '../../stage';
import { effectNode } from '../room-effect';

/*
 * A card with the amount that flies in before the cannon of whoever has caught a precious fish in game 38003.
 */

/** Stars that the card throws. Seconds and degrees; a value and how far it may be off. */
interface AwardStars {
  readonly frame: FrameArt;
  /**
   * Measured from the card with y upwards, and turned when the stars are drawn.
   */
  readonly from: Point;
  /**
   * Start and end are seconds on the card's own time. No star is shown outside them.
   */
  readonly start: number;
  readonly end: number;
  /**
   * Stars per second.
   */
  readonly rate: number;
  readonly life: readonly [number, number];
  readonly angle: readonly [number, number];
  /**
   * Distance per second. It has no spread, so all stars of a card are equally fast and differ in
   * direction.
   */
  readonly speed: number;
  readonly size: readonly [number, number];
}

export interface VoskPelkoAwardArt {
  /**
   * All tracks but the plate, in the order in which they are drawn.
   */
  readonly background: readonly ClipTrack[];
  readonly plate: ClipTrack;
  /**
   * In ms, unlike the times of the stars. The next card of the seat waits for it.
   */
  readonly duration: number;
  /**
   * Keyed by character, and needs a frame for each character that a grouped amount can hold.
   */
  readonly digits: DigitFrames;
  readonly stars: AwardStars;
  /** Where a precious fish has died. */
  readonly death: BurstArt;
  /**
   * May be empty: a sound that the package does not have is left out.
   */
  readonly voices: readonly string[];
}

const CARD = 'prefab/aniEffect/bigCoin';
const STARS = 'particleStar';

export async function prepareVoskPelkoAwards(source: VoskSourceArt): Promise<VoskPelkoAwardArt> {
  const [visual, digits, stars, death] = await Promise.all([
    loadPrefabVisual(source, CARD, { motion: 'bigCoin', centerRoot: true, loop: false }),
    readFrames(source, pelkoDigitPaths(PELKO_DIGITS.award)),
    readStars(source),
    readBurst(source, {
      prefab: 'prefab/aniEffect/fishDeath',
      root: 'fishDeath',
      motion: 'animations',
      colors: 'fishDeathFxOpacity',
      count: 4,
      countsHidden: true,
      code: 'VOSK_PELKO_DEATH',
    }),
  ]);
  // Kept apart from the other tracks because it takes the tint and carries the digits.
  const plate = visual.tracks.find(({ layer }) => layer === 'coinBg') ?? fail('VOSK_PELKO_AWARD_CARD');
  const { greatCatch1, greatCatch2 } = PELKO_SOUNDS;
  return {
    background: visual.tracks.filter((track) => track !== plate),
    plate,
    duration: clipMs(visual),
    digits,
    stars,
    death,
    voices: [greatCatch1, greatCatch2].flatMap((name) => source.audio(name) ?? []),
  };
}

async function readStars(source: VoskSourceArt): Promise<AwardStars> {
  const document = await source.prefab(CARD);
  const node = findNode(document, STARS);
  const emitter = componentsOf(document, node, 'cc.ParticleSystem2D')[0]?.data;
  // The emitter names its picture by a position in the document's list of dependencies, which
  // gives the uuid to load.
  const picture = document.dependencies[emitter?._spriteFrame as number]?.uuid;
  // Takes the first default clip among the dependencies; its switches tell when the stars are lit.
  const motion = document.dependencies.find(({ field }) => field === '_defaultClip')?.uuid;
  if (!node || !emitter || !picture || !motion) return fail('VOSK_PELKO_AWARD_STAR');
  const [frame, clip] = await Promise.all([source.frameUuid(picture), source.clipUuid(motion)]);
  // A missing or non-finite number fails here with the name of its field, rather than turning star
  // positions into NaN.
  const number = (field: string) => {
    requireValue(Number.isFinite(emitter[field]), `VOSK_PELKO_AWARD_STAR: ${field}`);
    return emitter[field] as number;
  };
  const [start, end] = litTimes(clip);
  const [x = 0, y = 0] = vector(node._lpos, [0, 0, 0]);
  return {
    frame: { ...frame, blend: 'add' },
    from: { x, y },
    start,
    end,
    rate: number('emissionRate'),
    life: [number('life'), number('lifeVar')],
    angle: [number('angle'), number('angleVar')],
    speed: number('speed'),
    size: [number('startSize'), number('startSizeVar')],
  };
}

/** When the clip switches the stars on and off. */
function litTimes({ switches }: ClipArt): readonly [number, number] {
  const keys = switches?.find(({ path }) => path === STARS)?.keys ?? [];
  // Exactly off, on, off is accepted. Any other sequence fails, because a single span of light
  // could not be read from it.
  const [before, lit, after] = keys;
  const isSound = keys.length === 3 && !before!.on && lit!.on && !after!.on;
  return isSound ? [lit!.at, after!.at] : fail('VOSK_PELKO_AWARD_STAR_TIME');
}

interface Star {
  /**
   * Seconds on the card's time, like the start and end of the emission.
   */
  readonly born: number;
  readonly life: number;
  readonly speedX: number;
  readonly speedY: number;
  readonly size: number;
}

/** How far the card lies from the cannon. */
const BEFORE_CANNON = 280;
/**
 * Thirty steps a second, the rate at which a card changes its picture.
 */
const STEPS_PER_MS = 0.03;
const DIGIT_SCALE = 0.8;
const UNMOVED = { a: 1, b: 0, c: 0, d: 1, tx: 0, ty: 0 };

/**
 * One card from its first to its last frame. Amount and stars are settled on construction; draw
 * then poses the parts for an age. Whoever made the card destroys its node.
 */
class AwardCard {
  readonly node: SceneNode;
  private readonly background: SceneNode;
  private readonly light: SceneNode;
  private readonly plate: SceneNode;
  private readonly score: SceneNode;
  private readonly stars: readonly Star[];
  /**
   * The last step drawn. As -1 is never reached, the first draw always paints.
   */
  private shown = -1;
  /**
   * The tint in which the plate was last drawn; empty until then, so the first tint always
   * differs.
   */
  private plateTint = '';

  constructor(
    parent: SceneNode,
    private readonly art: VoskPelkoAwardArt,
    position: Point,
    amount: string,
    random: () => number,
  ) {
    // The scene's y points down, so a card at the top moves down by adding and one at the bottom
    // moves up by subtracting. Both go towards the middle.
    const inwards = isTop(position) ? BEFORE_CANNON : -BEFORE_CANNON;
    this.node = effectNode(parent, 'award').at(position.x, STAGE.height - position.y + inwards);
    // The order is the stacking order: the stars lie above the background and below the plate.
    [this.background, this.light, this.plate] = [0, 1, 2].map(() => effectNode(this.node)) as [
      SceneNode,
      SceneNode,
      SceneNode,
    ];
    // A child of the plate, so the digits move and fade with it and need no drawing of their own
    // per frame.
    this.score = effectNode(this.plate);
    this.write(groupAmount(amount));
    this.stars = starsOf(art.stars, random);
  }

  /**
   * Centres the digits on the plate with a gap of 1 between them. The sum starts at the number of
   * gaps: two digits of 50 become 40 wide each, 81 in all, so x starts at -40.5 and the digits
   * stand at -20.5 and 20.5.
   */
  private write(text: string): void {
    const digits = Array.from(text, (character) => this.art.digits[character]!);
    const widths = digits.map(({ originalWidth }) => originalWidth * DIGIT_SCALE);
    let x = -widths.reduce((sum, width) => sum + width, digits.length - 1) / 2;
    for (const [i, digit] of digits.entries()) {
      drawArt(this.score, digit, x + widths[i]! / 2, 0, DIGIT_SCALE);
      x += widths[i]! + 1;
    }
  }

  draw(age: number): void {
    const step = Math.floor(age * STEPS_PER_MS);
    if (step === this.shown) return;
    this.shown = step;
    // The age is rounded down to its step: 50 ms is step 1 and is drawn as 33.3 ms, so that the
    // same step always gives the same picture.
    const ms = step / STEPS_PER_MS;
    const { background, light, plate, art } = this;
    background.draw.clear();
    for (const track of art.background) {
      // A track without a pose is drawn unmoved and opaque. One whose alpha is 0 is skipped.
      const pose = track.pose?.(ms);
      const frame = track.frames[0]?.art;
      if (frame && (pose?.alpha ?? 1) > 0) drawArt(background, frame, 0, 0, 1, pose);
    }
    // Without a pose the plate keeps the matrix and alpha it has.
    const pose = art.plate.pose?.(ms);
    if (pose) {
      plate.setMatrix(pose.matrix);
      plate.alpha = pose.alpha;
    }
    this.drawPlate(pose?.tint ?? '#ffffff');
    // After the plate's alpha has been set, since the stars take that alpha and so fade together
    // with the card.
    this.drawStars(light, ms / 1000, plate.alpha);
  }

  private drawPlate(tint: string): void {
    const frame = this.art.plate.frames[0]?.art;
    // The node's matrix does the moving, so the picture is needed again just when its tint
    // changes.
    if (tint === this.plateTint || !frame) return;
    this.plateTint = tint;
    this.plate.draw.clear();
    const { capInsets, offsetX, offsetY, width, height } = frame;
    const box = { x: offsetX - width / 2, y: offsetY - height / 2, width, height };
    // A frame with four insets is drawn in slices over its box, others as one plain picture. Both
    // take the tint.
    if (capInsets?.length === 4) drawSliced(this.plate, frame, capInsets as unknown as Insets, box, tint);
    else drawArt(this.plate, frame, 0, 0, 1, { matrix: UNMOVED, alpha: 1, tint });
  }

  private drawStars(node: SceneNode, seconds: number, alpha: number): void {
    const { frame, from, start, end } = this.art.stars;
    node.draw.clear();
    // At the end of the emission all stars go at once, even those with life left.
    if (seconds < start || seconds >= end) return;
    for (const { born, life, speedX, speedY, size } of this.stars) {
      const age = seconds - born;
      if (age < 0 || age >= life) continue;
      // Falls from 1 at birth to 0 at death, and drives both size and alpha.
      const left = 1 - age / life;
      // The size means the longer side of the picture. A star of size 40 from a frame 80 long has
      // scale 0.25 at half its life.
      const scale = (size * left) / Math.max(frame.width, frame.height);
      // The emitter's y points up and the scene's points down, so both the origin and the path are
      // negated.
      const [x, y] = [from.x + speedX * age, -from.y - speedY * age];
      drawTurned(node, frame, x, y, scale, scale, 0, left * alpha, '#ffffff');
    }
  }
}

/**
 * Rolls all stars of a card beforehand, spaced evenly by the rate: half a second at 20 a second
 * gives 10 stars, 0.05 s apart. As nothing random happens while drawing, a star keeps its path
 * from frame to frame.
 */
function starsOf({ start, end, rate, life, angle, speed, size }: AwardStars, random: () => number): Star[] {
  // Anywhere from value - off up to value + off. The values are drawn in the order in which the
  // star's fields need them, which matters when a fixed random source is passed.
  const about = ([value, off]: readonly [number, number]) => value + off * (2 * random() - 1);
  return Array.from({ length: Math.ceil((end - start) * rate) }, (_, i) => {
    const way = (about(angle) * Math.PI) / 180;
    return {
      born: start + (i + 1) / rate,
      life: Math.max(0, about(life)),
      speedX: Math.cos(way) * speed,
      speedY: Math.sin(way) * speed,
      size: about(size),
    };
  });
}

interface Waiting {
  readonly position: Point;
  readonly amount: string;
}

export interface VoskPelkoAwardQueue {
  /** Points with y upwards, as the player sees them. */
  push(seat: number, position: Point, amount: string, now: number): void;
  /**
   * Both draws the running cards and starts the next ones, so without it a queue stands still.
   */
  draw(now: number): void;
}

/** The cards of each seat, one after the other. */
export function createVoskPelkoAwardQueue(
  parent: SceneNode,
  art: VoskPelkoAwardArt,
  onStart: (seat: number) => void = () => {},
  random: () => number = Math.random,
): VoskPelkoAwardQueue {
  // Amounts not yet shown, oldest first. The one that is running has already been taken out.
  const waiting = new Map<number, Waiting[]>();
  // At most one card per seat. The seat's entry is what makes later amounts wait.
  const running = new Map<number, { readonly card: AwardCard; readonly since: number }>();

  function start(seat: number, now: number): void {
    // Removed first, so that a seat with nothing waiting is left free and its next push starts at
    // once.
    running.delete(seat);
    const next = waiting.get(seat)?.shift();
    if (!next) return;
    const card = new AwardCard(parent, art, next.position, next.amount, random);
    running.set(seat, { card, since: now });
    // Drawn at once, so that the card has its first picture before the next frame and before the
    // caller hears of it.
    card.draw(0);
    onStart(seat);
  }

  return {
    push(seat, position, amount, now) {
      waiting.set(seat, [...(waiting.get(seat) ?? []), { position, amount }]);
      // A busy seat is left alone: its amount is taken up when the running card ends.
      if (!running.has(seat)) start(seat, now);
    },
    draw(now) {
      // A map visits an entry again that is removed and set anew during the loop. A card started
      // here is therefore met once more, at age 0, where its step is already drawn and nothing
      // happens.
      for (const [seat, { card, since }] of running) {
        if (now - since < art.duration) card.draw(now - since);
        else {
          // Before the next card is made, as start forgets the old one and its node could no
          // longer be reached.
          card.node.destroy();
          start(seat, now);
        }
      }
    },
  };
}
