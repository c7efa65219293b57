/*
 * Loads and shows the reticle on an aimed fish and the skeletons of the aim and attack buttons.
 * Loading reads the rows of the room's art, checks that the animations played later exist, and
 * yields maps by symbol, button id and bullet type. The two view classes each put one skeleton on
 * the stage and are driven by an update with the current time in milliseconds. Both start an
 * animation when their target or state changes and otherwise move the running one on by the time
 * since the last update.
 */
import { SceneNode } from '../../../../engine/index';
import { MIRROR7011_ASSETS } from '../../../src/mirror7011/art/asset';
import { requireValue } from '../../../src/primitives';
import { VexaSpine38, type DecodedSkeleton } from '../../kit/skeleton';
import type {
  M7011AimButtonRow,
  M7011AttackButtonRow,
  M7011RoomArtDescriptor,
} from '../../../src/mirror7011/art/descriptor';
import { drawM7011Sprite, type M7011Sprite } from './package/letters';
import type { M7011Loader } from './package/M7011Loader';

type ButtonState = 'off' | 'on' | 'disabled';

type M7011ButtonRow = M7011AimButtonRow | M7011AttackButtonRow;

/**
 * Captions are read for aim buttons alone; attack buttons come without them.
 */
export interface M7011ButtonArt {
  readonly row: M7011ButtonRow;
  readonly spine: DecodedSkeleton;
  /** A caption for each state, and the slot or bone that carries it. */
  readonly localization?: {
    readonly words: Readonly<Record<ButtonState, M7011Sprite>>;
    readonly bones: Readonly<Record<ButtonState, string>>;
  };
}

export interface M7011AimArt {
  readonly spine: DecodedSkeleton;
  /** How large the reticle is on each fish. */
  readonly scales: ReadonlyMap<number, number>;
  /** By id: 1 locks, 4 fires by itself. */
  readonly buttons: ReadonlyMap<number, M7011ButtonArt>;
  /** By bullet type. */
  readonly weapons: ReadonlyMap<number, M7011ButtonArt>;
}

/** Small fish have a small reticle: how large it is up to which symbol. */
const SIZES = [
  { upTo: 2, scale: 0.6 },
  { upTo: 12, scale: 0.7 },
];

/**
 * Ties each state to the row's animation name, both for the check at loading and for playing.
 */
const animationsOf = (row: M7011ButtonRow): Readonly<Record<ButtonState, string>> => ({
  off: row.idleAnimationName,
  on: row.runAnimationName,
  disabled: row.disableAnimationName,
});

type AimRows = Pick<M7011RoomArtDescriptor, 'aimReticle' | 'aimButtons' | 'attackButtons'>;

export async function loadM7011Aim(
  loader: M7011Loader,
  { aimReticle = {}, aimButtons = [], attackButtons = [] }: AimRows,
): Promise<M7011AimArt> {
  // A button without a look of the game's own is a plain one.
  const lookOf = (row: M7011ButtonRow) => loader.source.optional(`button ${row.id}`, readButton(loader, row));
  const [reticle, buttons, weapons] = await Promise.all([
    loader.skeleton(aimReticle.spine ?? MIRROR7011_ASSETS.reticle),
    Promise.all(
      aimButtons.map(async (row) => {
        // Look and words load side by side. Without a look the words are dropped too; without
        // words the look stands alone, since spreading undefined adds nothing.
        const [look, words] = await Promise.all([
          lookOf(row),
          loader.source.optional(`words of button ${row.id}`, readWords(loader, row)),
        ]);
        return look && { ...look, ...words };
      }),
    ),
    Promise.all(
      attackButtons.map(async (row) => {
        const look = await lookOf(row);
        // If two rows share a bullet type, the later one replaces the earlier in the map.
        return look && ([row.bulletTypeID, look] as const);
      }),
    ),
  ]);
  // The reticle plays the first of these and queues the second, so both must be there.
  const isReticle = ['In', 'Loop'].every((name) => reticle.skeleton.findAnimation(name));
  requireValue(isReticle, 'M7011_SOURCE_AIM_ANIMATION');
  const scales = new Map<number, number>();
  // Fills symbols 0 to 12: the first size that reaches far enough wins, so 2 gets 0.6 and 3 gets
  // 0.7.
  for (let symbol = 0; symbol <= SIZES.at(-1)!.upTo; symbol++)
    scales.set(symbol, SIZES.find(({ upTo }) => symbol <= upTo)!.scale);
  // Comes after the defaults so that the room's own sizes replace them. An entry without a size
  // sets 1, even for a symbol that had 0.6.
  for (const [symbol, { upScale = 1 }] of Object.entries(aimReticle.symbols ?? {})) scales.set(Number(symbol), upScale);
  return {
    spine: reticle,
    scales,
    buttons: new Map(buttons.flatMap((art) => (art ? [[art.row.id, art] as const] : []))),
    weapons: new Map(weapons.filter((each) => each !== undefined)),
  };
}

async function readButton(loader: M7011Loader, row: M7011ButtonRow): Promise<M7011ButtonArt> {
  const spine = await loader.skeleton(row.spine);
  const hasAll = Object.values(animationsOf(row)).every((name) => spine.skeleton.findAnimation(name));
  requireValue(hasAll, `M7011_SOURCE_AIM_BUTTON_ANIMATION:${row.id}`);
  return { row, spine };
}

async function readWords(loader: M7011Loader, row: M7011AimButtonRow): Promise<Pick<M7011ButtonArt, 'localization'>> {
  const { off, on, disabled } = row.words;
  // The results keep the order of the refs, which is what matches each word to its state.
  const [offWord, onWord, disabledWord] = await Promise.all([off, on, disabled].map((ref) => loader.spriteAt(ref)));
  const { idleWordSlotName, runWordSlotName, disableWordBoneName } = row;
  return {
    localization: {
      words: { off: offWord!, on: onWord!, disabled: disabledWord! },
      bones: { off: idleWordSlotName, on: runWordSlotName, disabled: disableWordBoneName },
    },
  };
}

/** Seconds that a skeleton moves on in one frame, at most. */
const LONGEST_STEP = 0.08;
/**
 * A 50 ms gap gives 0.05 s, a 500 ms gap is cut to 0.08 s, and a clock that goes back gives 0.
 */
const stepOf = (now: number, last: number) => Math.min(LONGEST_STEP, Math.max(0, (now - last) / 1000));

/** Marks the fish that is aimed at. */
export class M7011AimReticle {
  private readonly actor: VexaSpine38;
  /**
   * Compared by identity, so the caller has to pass the same value for as long as the fish stays
   * the same.
   */
  private target: unknown;
  private last = 0;

  constructor(
    parent: SceneNode,
    private readonly art: Pick<M7011AimArt, 'spine' | 'scales'>,
  ) {
    this.actor = new VexaSpine38(art.spine);
    parent.add(this.actor.node).visible = false;
  }

  /** `target` is anything that tells one fish from another. Without it, or without a point, nothing is shown. */
  update(now: number, point?: { readonly x: number; readonly y: number }, target?: unknown, symbolId = -1): void {
    const { actor, art } = this;
    actor.node.visible = !!point && target !== undefined;
    if (!point || target === undefined) {
      // Forgetting the target makes the entry play again when the same fish is aimed at once more.
      this.target = undefined;
      return;
    }
    actor.node.at(point.x, point.y);
    // The time of the last update is not kept up while hidden. That does no harm, because a hidden
    // reticle has no target and its next showing starts an animation instead of ticking.
    if (target === this.target) actor.tick(stepOf(now, this.last));
    else {
      this.target = target;
      // A symbol without a known size, such as the default -1, is shown at scale 1.
      actor.node.scale(art.scales.get(symbolId) ?? 1);
      actor.play('In', false, true);
      actor.queue('Loop', true);
    }
    this.last = now;
  }
}

/** The look of one of the battle's buttons, on the node that takes its presses. */
export class M7011AimButton {
  private readonly actor: VexaSpine38;
  private readonly caption: SceneNode | undefined;
  /**
   * Undefined until the first update, which therefore starts an animation and draws the caption
   * whatever the state is.
   */
  private state: ButtonState | undefined;
  private last = 0;

  constructor(
    parent: SceneNode,
    private readonly art: M7011ButtonArt,
  ) {
    this.actor = new VexaSpine38(art.spine);
    // Puts the skeleton's origin in the middle of the press area, measured from the parent's
    // origin.
    parent.add(this.actor.node).at(art.row.areaWidth / 2, art.row.areaHeight / 2);
    if (art.localization) {
      this.caption = this.actor.node.add(new SceneNode('caption'));
      this.caption.input = 'off';
    }
  }

  update(now: number, isEnabled: boolean, isPressed: boolean): void {
    // Disabled goes before pressed: a press on a disabled button doesn't change its look.
    const state = !isEnabled ? 'disabled' : isPressed ? 'on' : 'off';
    // A second call at the same time does nothing, unless the state has changed.
    if (state === this.state && now <= this.last) return;
    if (state === this.state) this.actor.tick(stepOf(now, this.last));
    else {
      this.state = state;
      this.actor.play(animationsOf(this.art.row)[state], true);
      this.drawCaption(state);
    }
    this.last = now;
    // Comes after the tick or the new animation, because the caption follows a slot or bone that
    // these may move.
    this.placeCaption(state);
  }

  private drawCaption(state: ButtonState): void {
    const word = this.art.localization?.words[state];
    // Centres the word on the caption's origin: one of 60 by 20 starts at -30, -10.
    if (word && this.caption) drawM7011Sprite(this.caption.draw.clear(), word, -word.width / 2, -word.height / 2);
  }

  private placeCaption(state: ButtonState): void {
    const { caption, art } = this;
    if (!caption || !art.localization) return;
    // Each state has its own carrier. If that isn't found, the caption is hidden and keeps its old
    // position.
    const point = this.actor.attachmentPoint(art.localization.bones[state]);
    caption.visible = point?.visible ?? false;
    if (point) caption.at(point.x, point.y);
  }
}
