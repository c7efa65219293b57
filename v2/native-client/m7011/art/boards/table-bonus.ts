/*
 * Reads the prefabs, clips and fonts for settled bonus games and scratch cards into one art
 * record, then mounts boards from that record on the stage. The reading runs in parallel and fails
 * as a whole on a missing piece, except for the scratch medals, which may be absent. The critical,
 * magazine and win boards come back as timed boards: they keep no clock, so their owner passes in
 * the age and destroys the node when the duration is over. Another player's scratch card differs:
 * it waits for its result, counts its age from the first frame after that, and has to be disposed.
 */
import { text } from '../../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../../engine/index';
import { MIRROR7011_ASSETS, type M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { MIRROR7011_SUM_CLIPS, mirror7011SpecialClip } from '../../../../src/mirror7011/art/specials';
import type { Mirror7011Special } from '../../../../src/mirror7011/records';
import { MIRROR7011_SUM as SUM, MIRROR7011_SUM_SOUNDS as SUM_SOUNDS } from '../../../../src/mirror7011/specials/panels';
import type { M7011Timeline } from '../../../../src/packages/model';
import { fail } from '../../../../src/primitives';
import type { M7011Loader } from '../package/M7011Loader';
import { mountLabelBoard, type Fonts, type LabelBoardArt } from './label-board';
import { M7011UiView } from './M7011UiView';
import { mountM7011ScratchMedal, readScratchMedal, type M7011ScratchMedalArt } from './scratch-medal';
import { lengthOf, movedUnder, PrefabParts, readM7011Ui, type M7011UiArt } from './ui-art';

export interface M7011ScratchCardArt {
  readonly art: M7011UiArt;
  readonly intro: M7011Timeline;
  readonly idle: M7011Timeline;
  readonly out: M7011Timeline;
}

/**
 * Taken from the list itself, so that a clip added there becomes part of the type of both win
 * boards.
 */
type SumClip = (typeof MIRROR7011_SUM_CLIPS)[number];

/** Boards that tell of bonus games which are settled, and the scratch cards. */
export interface M7011TableBonusArt {
  readonly critical: LabelBoardArt<'Hit_Map_In' | 'Hit_Map_Score'>;
  readonly magazine: LabelBoardArt<'Battle_Weapon_Board'>;
  readonly ownerWin: LabelBoardArt<SumClip>;
  readonly otherWin: LabelBoardArt<SumClip>;
  /** Another player's cards by type, and what marks a cell that has won. */
  readonly scratch: { readonly cards: ReadonlyMap<number, M7011UiArt>; readonly mark: M7011UiArt };
  readonly ownerScratch: ReadonlyMap<number, M7011ScratchCardArt>;
  /** The player's own, and another's under true. A card does without one that can't be read. */
  readonly medals: ReadonlyMap<boolean, M7011ScratchMedalArt>;
}

/**
 * The card types. Each has to have its own prefab and another player's prefab, or the whole
 * reading fails.
 */
const CARDS = [1, 2, 3] as const;

export type SpecialAssets = Readonly<Record<string, M7011AssetRef>>;

export async function readM7011TableBonus(loader: M7011Loader, assets: SpecialAssets): Promise<M7011TableBonusArt> {
  // The win prefabs hold one panel for each sum clip, under a node with the clip's name, so their
  // tracks have to be moved below that node.
  const sums = { nested: true } as const;
  const [critical, magazine, ownerWin, otherWin, mark, cards, ownerScratch, medals] = await Promise.all([
    readBoard(loader, assets, 'CriticalHit', ['Hit_Map_In', 'Hit_Map_Score']),
    readBoard(loader, assets, 'BulletCountBoard', ['Battle_Weapon_Board']),
    readBoard(loader, assets, 'DrawWinBoard', MIRROR7011_SUM_CLIPS, sums),
    readBoard(loader, assets, 'DrawWinBoardOther', MIRROR7011_SUM_CLIPS, sums),
    loader.prefab(MIRROR7011_ASSETS.scratchMark).then((document) => readM7011Ui(loader, document)),
    Promise.all(
      CARDS.map(async (card) => {
        // The fallback throws while the promises are being built up, so one missing card rejects
        // the whole result instead of leaving a gap in the map.
        const ref = assets[`ScratchCard0${card}Other`] ?? fail(`M7011_SOURCE_TABLE_SCRATCH_CARD:${card}`);
        return [card, await readM7011Ui(loader, await loader.prefab(ref))] as const;
      }),
    ),
    Promise.all(CARDS.map(async (card) => [card, await readOwnerCard(loader, assets, card)] as const)),
    Promise.all([false, true].map(async (isOther) => [isOther, await readMedal(loader, assets, isOther)] as const)),
  ]);
  return {
    critical,
    magazine,
    ownerWin,
    otherWin,
    scratch: { cards: new Map(cards), mark },
    ownerScratch: new Map(ownerScratch),
    medals: new Map(medals.flatMap(([isOther, medal]) => (medal ? [[isOther, medal] as const] : []))),
  };
}

/**
 * Reads one board with its clips by name and the single font that its texts share. A missing
 * prefab, a missing clip, or a count of fonts other than one makes it fail with the board's key or
 * the clip's name.
 */
async function readBoard<Clip extends string>(
  loader: M7011Loader,
  assets: SpecialAssets,
  key: string,
  names: readonly Clip[],
  { nested = false } = {},
): Promise<LabelBoardArt<Clip>> {
  const ref = assets[key] ?? fail(`M7011_SOURCE_TABLE_BONUS:${key}`);
  const document = await loader.prefab(ref);
  const read = await new PrefabParts(loader, ref, [document]).clips(names, 'M7011_SOURCE_TABLE_BONUS_CLIP:');
  // A track for "Label" in clip "A" becomes "A/Label", and a track for the clip's own root becomes
  // "A". Without this the tracks would look for their nodes directly below the board's root.
  const clips = nested ? new Map(Array.from(read, ([name, clip]) => [name, movedUnder(clip, name)] as const)) : read;
  // A set, because several labels may name the same font: two labels with one font count once. A
  // font whose asset has no known name is left out.
  const fonts = new Set(
    document.dependencies.flatMap(({ field, uuid }) =>
      field === '_font' ? (loader.source.assetName(uuid)?.split('/').at(-1) ?? []) : [],
    ),
  );
  // A label board is mounted with one font name, so none or two different ones can't be served and
  // stop the reading here.
  const [font, ...others] = fonts;
  if (!font || others.length) return fail(`M7011_SOURCE_TABLE_BONUS_FONT:${key}`);
  // The moved clips are handed over, not the stored ones: readM7011Ui takes the pictures of a
  // track only if its path is a node of this prefab.
  return { art: await readM7011Ui(loader, document, { clips: [...clips.values()], skeletons: true }), clips, font };
}

async function readOwnerCard(loader: M7011Loader, assets: SpecialAssets, card: number): Promise<M7011ScratchCardArt> {
  const ref = assets[`ScratchCard0${card}`] ?? fail(`M7011_SOURCE_TABLE_SCRATCH_CARD:${card}`);
  const document = await loader.prefab(ref);
  const parts = new PrefabParts(loader, ref, [document]);
  // The phase is lowered for the clip's name but kept as written in the error, so a failure tells
  // card and phase, as in "2:Idle".
  const clip = async (phase: string) =>
    (await parts.clip(mirror7011SpecialClip('scratch', true, phase.toLowerCase(), card)!)) ??
    fail(`M7011_SOURCE_OWNER_SCRATCH_CLIP:${card}:${phase}`);
  const [intro, idle, out] = await Promise.all([clip('In'), clip('Idle'), clip('Out')]);
  return { art: await readM7011Ui(loader, document, { clips: [intro, idle, out] }), intro, idle, out };
}

/**
 * The one reader that doesn't reject. Both a missing reference and a failed read end in the catch,
 * give a warning and return undefined, which the caller filters out of the map.
 */
async function readMedal(loader: M7011Loader, assets: SpecialAssets, isOther: boolean) {
  try {
    const ref = assets[isOther ? 'ScratchCardOtherMedal01' : 'ScratchCardMedal01'];
    return await readScratchMedal(loader, ref ?? fail('M7011_SCRATCH_MEDAL'), isOther);
  } catch (error) {
    console.warn(`M7011_SCRATCH_MEDAL_SOURCE:${isOther}`, error);
    return undefined;
  }
}

// ── On the stage ───────────────────────────────────────────────────────────────────────────────────────────────────

/** What the boards take from the room's art. */
export interface BoardArt {
  readonly camera: { readonly width: number; readonly height: number };
  readonly fonts: Fonts;
  readonly tableBonus: M7011TableBonusArt;
}

/** Its owner updates it by its age, and destroys its node when the duration is over. All are milliseconds. */
export interface M7011TimedBoard {
  readonly node: SceneNode;
  readonly duration: number;
  update(ageMs: number): void;
}

/**
 * The size of another player's boards and card. The player's own boards ask for 1.
 */
const OTHER_SCALE = 0.52;
/**
 * The age in milliseconds at which a critical board goes over from its first clip to the score
 * clip.
 */
const SCORE_AT = 1200;

export function mountM7011TableCritical(
  parent: SceneNode,
  { fonts, tableBonus: { critical } }: BoardArt,
  value: string,
  x: number,
  y: number,
  self: boolean,
): M7011TimedBoard {
  const { node, view } = mountLabelBoard(parent, fonts, critical, [x, y], self ? 1 : OTHER_SCALE, value);
  const [come, score] = [critical.clips.get('Hit_Map_In')!, critical.clips.get('Hit_Map_Score')!];
  return {
    node,
    duration: 3000,
    // At 1199 ms the first clip still plays; at 1500 ms the score clip is at 300 ms. tickAfter
    // also gets the first clip, so that its end is held even if no frame came late enough to show
    // it.
    update: (ageMs) => (ageMs < SCORE_AT ? view.tick(come, ageMs) : view.tickAfter(come, score, ageMs - SCORE_AT)),
  };
}

export function mountM7011TableMagazine(
  parent: SceneNode,
  { fonts, tableBonus: { magazine } }: BoardArt,
  value: string,
  x: number,
  y: number,
  self: boolean,
): M7011TimedBoard {
  const { node, view } = mountLabelBoard(parent, fonts, magazine, [x, y], self ? 1 : OTHER_SCALE, value);
  const clip = magazine.clips.get('Battle_Weapon_Board')!;
  return { node, duration: 3500, update: (ageMs) => view.tick(clip, ageMs) };
}

/** A jackpot among a win. Amounts are written already. */
export interface ShownJackpot {
  readonly tier: 'mini' | 'major' | 'grand';
  readonly amount: string;
}

/**
 * Half the width lies left of the panel's origin, -210 to 210, which centres the plate on it.
 */
const PLATE = { x: -210, y: 98, width: 420, height: 62 };

/** Says below a sum which jackpot is in it. Nothing of the panel behind it shows through. */
function mountJackpotPlate(parent: SceneNode, { tier, amount }: ShownJackpot): void {
  const { x, y, width, height } = PLATE;
  const plate = parent.add(new SceneNode('jackpot')).at(x, y);
  plate.draw.roundRect(0, 0, width, height, 22, { fill: '#1c0a45', line: '#ffc85a', lineWidth: 4 });
  // The text starts 12 from the left edge, and its width of 396 leaves the same 12 on the right.
  const line = text(plate, `${tier.toUpperCase()} ${amount}`, 12, 0, 42, '#ffe9a0', width - 24);
  const outline = { color: '#3a0a5a', width: 4 };
  line.restyle({ align: 'center', valign: 'middle', bold: true, outline }).height = height;
}

/**
 * Builds a win board of two panels that never show together: a grand jackpot's panel leads, then
 * the total follows. Without a grand jackpot the lead is 0 and the total shows from the start.
 */
function mountWinBoard(
  parent: SceneNode,
  { fonts }: BoardArt,
  panel: LabelBoardArt<SumClip>,
  total: string,
  place: readonly [number, number],
  scale: number,
  jackpot: ShownJackpot | undefined,
  sound?: (id: number) => void,
): M7011TimedBoard {
  const { node, view, labels } = mountLabelBoard(parent, fonts, panel, place, scale, '');
  const [grandName, totalName] = MIRROR7011_SUM_CLIPS;
  const [grandNode, totalNode] = [view.node(grandName), view.node(totalName)];
  // Both panels are toggled on every update, so a prefab that lacks either is refused at once.
  if (!grandNode || !totalNode) return fail('M7011_SOURCE_TABLE_BONUS_BOARD');
  const isGrand = jackpot?.tier === 'grand';
  // Texts below the grand panel get the jackpot's amount, or are emptied when there is no grand;
  // all others get the total.
  for (const [path, write] of labels) write(path.startsWith(`${grandName}/`) ? (isGrand ? jackpot.amount : '') : total);
  // The plate hangs on the total's panel, so it moves and hides with it. A grand jackpot has a
  // panel of its own and needs no plate.
  if (jackpot && !isGrand) mountJackpotPlate(totalNode, jackpot);
  const [grand, sum] = [panel.clips.get(grandName)!, panel.clips.get(totalName)!];
  // The lead lasts at least as long as the grand clip, so the switch can't cut it short. The total
  // gets the same treatment in the duration.
  const lead = isGrand ? Math.max(SUM.grand, lengthOf(grand)) : 0;
  // Which phase was last sounded. It starts undefined, equal to neither phase, so the first update
  // sounds too.
  let told: boolean | undefined;
  return {
    node,
    duration: lead + Math.max(SUM.total, lengthOf(sum)),
    update(ageMs) {
      // With a lead of 3000, age 2999 still shows the grand panel, and age 3000 shows the total
      // with its clip at 0.
      const isLead = ageMs < lead;
      grandNode.visible = isLead;
      totalNode.visible = !isLead;
      if (isLead) view.tick(grand, ageMs);
      else view.tick(sum, ageMs - lead);
      // Sounds once for each change of phase, not on each frame. If the first update comes after
      // the lead, only the total is heard.
      if (told !== isLead) sound?.(isLead ? SUM_SOUNDS.grand : SUM_SOUNDS.total);
      told = isLead;
      // Skeletons run on the whole age and don't start again when the panels change.
      view.tickSkeletons(ageMs);
    },
  };
}

/**
 * Passes no sound, so another player's win stays silent.
 */
export const mountM7011OtherWinBoard = (
  parent: SceneNode,
  art: BoardArt,
  total: string,
  x: number,
  jackpot?: ShownJackpot,
): M7011TimedBoard => mountWinBoard(parent, art, art.tableBonus.otherWin, total, [x, 430], 0.5, jackpot);

export function mountM7011OwnerWinBoard(
  parent: SceneNode,
  art: BoardArt,
  total: string,
  jackpot?: ShownJackpot,
  sound?: (id: number) => void,
): M7011TimedBoard {
  const { width, height } = art.camera;
  return mountWinBoard(parent, art, art.tableBonus.ownerWin, total, [width / 2, height / 2], 1, jackpot, sound);
}

const CELLS = 8;

/** Another player's scratch card, small and beside him. */
export function mountM7011OtherScratch(parent: SceneNode, art: BoardArt, card: number, x: number) {
  const { cards, mark } = art.tableBonus.scratch;
  const node = parent.add(new SceneNode('scratch card')).at(x, 445);
  node.input = 'off';
  // An unknown card type is shown as type 1, which is sure to be there, since reading fails
  // without it.
  const view = new M7011UiView(node, cards.get(card) ?? cards.get(1)!);
  // Only the card is scaled. The medal is mounted on the outer node, beside this root, and so
  // keeps its own size.
  const root = view.node('')!.scale(OTHER_SCALE);
  const marks = Array.from({ length: CELLS }, (_, cell) => {
    const place = view.node(`ScratchCard_BG/Points_${cell}`) ?? fail(`M7011_SOURCE_TABLE_SCRATCH_POINT:${cell}`);
    // The mark is a child of its cell, so it takes on the card's scale and disappears with the
    // card.
    const shown = place.add(new SceneNode('mark'));
    new M7011UiView(shown, mark);
    shown.visible = false;
    return shown;
  });
  let medal: ReturnType<typeof mountM7011ScratchMedal>;
  let begun: number | undefined;
  return {
    node,
    /** Marks the cells that have won, and shows the sum. */
    show(indices: readonly number[], special: Mirror7011Special, amountScale: number): void {
      // An index outside 0 to 7 has no mark and is passed over.
      for (const index of indices) if (marks[index]) marks[index].visible = true;
      // Mounted once: a second call can add marks, but keeps the first medal and its amount.
      medal ??= mountM7011ScratchMedal(node, art, special, amountScale, true);
    },
    update(frameMs: number): void {
      if (!medal) return;
      // The clock starts with the first frame that finds a medal: frames at 5000 and 5016 give
      // ages 0 and 16. Until then update returns early and the card just stands.
      const age = frameMs - (begun ??= frameMs);
      medal.draw(age);
      // Hides the card with its marks but leaves the node, so the medal can play on until dispose.
      if (age >= medal.boardOut) root.visible = false;
    },
    dispose(): void {
      medal?.dispose();
      node.destroy();
    },
  };
}
