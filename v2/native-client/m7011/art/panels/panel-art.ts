/*
 * Turns the prefabs of the pocket and wheel games into the art that a panel plays: its nodes, its
 * timelines, and the paths of the parts that stages point at. Each prefab is read twice, first to
 * learn where its parts lie and then with all clips, including those of single parts moved to the
 * paths found. Whatever a panel cannot do without is demanded here by `fail`, so a missing pocket
 * or phase shows while loading and not in the middle of a game.
 */
import {
  MIRROR7011_PART_CLIPS,
  mirror7011SpecialAsset,
  mirror7011SpecialClip,
} from '../../../../src/mirror7011/art/specials';
import type { Mirror7011PanelKind } from '../../../../src/mirror7011/specials/kinds';
import { mirror7011WhirlClip } from '../../../../src/mirror7011/specials/panels';
import type { M7011Timeline } from '../../../../src/packages/model';
import { fail, requireValue } from '../../../../src/primitives';
import type { SpecialAssets } from '../boards/table-bonus';
import { movedUnder, PrefabParts, readM7011Ui, type M7011UiArt, type M7011UiNode } from '../boards/ui-art';
import type { M7011Loader } from '../package/M7011Loader';

interface PanelParts {
  readonly isWheel: boolean;
  /** The group of a wheel's pointers. */
  readonly pointers: string;
}

/** The bonus games in which a player picks: pockets, or wheels to be spun. */
export const PANEL_KINDS = {
  draw: { isWheel: false, pointers: '' },
  'gold-draw': { isWheel: false, pointers: '' },
  roulette: { isWheel: true, pointers: 'Bonus_BaseWheel_Pointer_All' },
  'gold-roulette': { isWheel: true, pointers: 'Bonus_GoldenWheel_Pointer_All' },
} as const satisfies Readonly<Record<Exclude<Mirror7011PanelKind, 'scratch'>, PanelParts>>;

export type M7011PanelKind = keyof typeof PANEL_KINDS;

/**
 * Looks at own keys only, so inherited names such as toString are refused; scratch is refused too.
 */
export const isM7011OtherPanel = (kind: string): kind is M7011PanelKind => Object.hasOwn(PANEL_KINDS, kind);

type PartClip = keyof typeof MIRROR7011_PART_CLIPS;

export interface M7011OtherPanelArt {
  readonly art: M7011UiArt;
  readonly intro: M7011Timeline;
  readonly idle: M7011Timeline;
  readonly out: M7011Timeline;
  /** Paths of the pockets or of the wheel's boards, in order. */
  readonly targets: readonly string[];
  /** Of what the pockets show when they open. */
  readonly scores: readonly string[];
  /**
   * Paths of the wheel's pointers; empty for pockets.
   */
  readonly pointers: readonly string[];
  /** How a single part moves: by its path and the name of the clip. */
  part(path: string, clip: PartClip): M7011Timeline | undefined;
  /**
   * Only for wheels read as the player's own, and only if the clip is found.
   */
  readonly whirl?: M7011Timeline;
}

export interface M7011OtherPanelSet {
  readonly panels: ReadonlyMap<M7011PanelKind, M7011OtherPanelArt>;
  /** Names of fonts by id. */
  readonly fonts: ReadonlyMap<string, string>;
}

const POCKET_CLIPS: readonly PartClip[] = ['pocket', 'pocketGrand', 'goldPocketGrand'];
const SCORE_CLIPS: readonly PartClip[] = ['score', 'scoreGrand'];
const BOARD_CLIPS: readonly PartClip[] = ['board', 'boardGrand'];

/** Reads the panels as the player himself sees them, or as he sees those of others. */
export async function readM7011OtherPanels(
  loader: M7011Loader,
  assets: SpecialAssets,
  isOwn: boolean,
): Promise<M7011OtherPanelSet> {
  const kinds = Object.keys(PANEL_KINDS) as M7011PanelKind[];
  const panels = await Promise.all(
    kinds.map(async (kind) => [kind, await readPanel(loader, assets, kind, isOwn)] as const),
  );
  const fonts = new Map<string, string>();
  for (const [, { art }] of panels) {
    for (const { labelFont: id } of art.nodes) {
      // Takes the last part of the asset's name. A font without a name stays out, and the panel
      // then leaves its labels unwritten.
      const name = id && loader.source.assetName(id)?.split('/').at(-1);
      if (id && name) fonts.set(id, name);
    }
  }
  return { panels: new Map(panels), fonts };
}

/**
 * A path without a slash is its own name.
 */
export const nameOf = ({ path }: Pick<M7011UiNode, 'path'>): string => path.slice(path.lastIndexOf('/') + 1);

async function readPanel(
  loader: M7011Loader,
  assets: SpecialAssets,
  kind: M7011PanelKind,
  isOwn: boolean,
): Promise<M7011OtherPanelArt> {
  const { source } = loader;
  const ref = assets[mirror7011SpecialAsset(kind, isOwn) ?? ''] ?? fail(`M7011_SOURCE_OTHER_PANEL:${kind}`);
  const document = await loader.prefab(ref);
  // Takes the prefabs placed directly in this one; their own dependencies are not followed here.
  const inner = document.dependencies.filter(
    ({ field, uuid }) => field === 'asset' && source.hasAsset(uuid, 'cc.Prefab'),
  );
  const nested = new Map(
    await Promise.all(inner.map(async ({ uuid }) => [uuid, await source.read(uuid, ref.bundle)] as const)),
  );
  const parts = new PrefabParts(loader, ref, [document, ...nested.values()]);
  // These three phases are required, while the clips of single parts and the whirl may be absent
  // and are then not played.
  const phase = async (name: string) =>
    (await parts.clip(mirror7011SpecialClip(kind, isOwn, name)!)) ?? fail(`M7011_SOURCE_OTHER_PANEL_CLIP:${kind}`);
  const { isWheel, pointers: pointerGroup } = PANEL_KINDS[kind];
  const names = isWheel ? BOARD_CLIPS : [...POCKET_CLIPS, ...SCORE_CLIPS];
  // The order matters: the whirl keeps its place even when it is undefined, so that the pairs of
  // part clips begin at the fifth.
  const [intro, idle, out, whirl, ...own] = await Promise.all([
    phase('in'),
    phase('idle'),
    phase('out'),
    isWheel && isOwn ? parts.clip(MIRROR7011_PART_CLIPS[mirror7011WhirlClip(kind)]) : undefined,
    ...names.map(async (name) => [name, await parts.clip(MIRROR7011_PART_CLIPS[name])] as const),
  ]);

  const clips = [intro, idle, out, ...(whirl ? [whirl] : []), ...own.flatMap(([, clip]) => clip ?? [])];
  // The pictures of single parts: their clips begin at the part, wherever that stands.
  const plan = await readM7011Ui(loader, document, { nested });
  // Gives the path for the first wanted name that some node has, so the order of the arguments is
  // the order of preference.
  const find = (...wanted: string[]) =>
    wanted.map((name) => plan.nodes.find((node) => nameOf(node) === name)?.path).find((path) => path !== undefined);
  const numbered = (count: number) => Array.from({ length: count }, (_, i) => String(i + 1).padStart(2, '0'));
  // Runs from 01 to 10 for a wheel and from 01 to 05 for pockets. None may be missing, because a
  // stage's choice or stop is an index into this list.
  const targets = numbered(isWheel ? 10 : 5).map(
    (number) =>
      (isWheel ? find(`Bonus_Wheel_Board_${number}`) : find(`RedPocket_${number}`, `GoldenPocket_${number}`)) ??
      fail(`M7011_SOURCE_OTHER_PANEL_TARGET:${kind}:${number}`),
  );
  const scores = isWheel
    ? []
    : numbered(5).map(
        (number, i) => find(`Bonus_RedPocket_Score_${number}`) ?? fail(`M7011_SOURCE_OTHER_PANEL_SCORE:${kind}:${i}`),
      );
  const group = isWheel ? find(pointerGroup) : undefined;
  // Takes direct children of the group only, in the order of the nodes; the panel picks one by
  // index.
  const pointers = plan.nodes.flatMap(({ path, parent }) => (group !== undefined && parent === group ? path : []));
  requireValue(!isWheel || pointers.length, `M7011_SOURCE_OTHER_PANEL_POINTER:${kind}`);

  const moves = new Map<string, M7011Timeline>();
  for (const [name, clip] of own) {
    // Each clip is repeated for every place where it may play: pockets give up to 3 * 5 + 2 * 5 =
    // 25 entries, a wheel up to 2 * 10 = 20.
    const places = SCORE_CLIPS.includes(name) ? scores : targets;
    if (clip) for (const path of places) moves.set(`${path}:${name}`, movedUnder(clip, path));
  }
  // The first reading only supplied the paths; this one gets the finished clips as well, and
  // skeletons only for the player's own panel.
  const art = await readM7011Ui(loader, document, { nested, clips: [...clips, ...moves.values()], skeletons: isOwn });
  return {
    art,
    intro,
    idle,
    out,
    targets,
    scores,
    pointers,
    part: (path, clip) => moves.get(`${path}:${clip}`),
    ...(whirl && { whirl }),
  };
}
