/*
 * Turns a help record into the four tabs that the dialog draws, looking up titles by number and
 * pages by table. From those tabs and the skins it also collects the pictures that have to be
 * loaded before drawing.
 */
import { imageKey, type HelpRow, type HelpSkinName, type HelpTabId, type PymHelpSource } from './help-record';

/** The help's tabs in order, each with the skin of its pages. */
const VIEWS = [
  ['payTable', 'PayTableView'],
  ['gameFeature', 'GameFeatureView'],
  ['interface', 'InterfaceView'],
  ['rule', 'RuleView'],
] as const satisfies readonly (readonly [HelpTabId, HelpSkinName])[];

export interface PymHelpTab {
  readonly id: HelpTabId;
  readonly view: HelpSkinName;
  readonly title: string;
  readonly pages: readonly HelpRow[];
}

export interface PymHelpModel {
  readonly title: string;
  readonly tabs: readonly PymHelpTab[];
}

/** What there is to read: festive variants of pages stay out. */
export function pymOriginalHelpModel({ config, texts, tables }: PymHelpSource): PymHelpModel {
  return {
    title: texts[config.titleI18nID] ?? '帮助',
    tabs: VIEWS.map(([id, view], i) => ({
      id,
      view,
      title: texts[config.tabBTNOnI18nIDArray[i]!] ?? '',
      pages: tables[id].filter(({ isHoliday }) => !isHoliday),
    })),
  };
}

/**
 * The columns of a row that hold picture numbers. A picture named in another column wouldn't be
 * collected here.
 */
const PAGE_IMAGES = ['contentImageID', 'noteImageID', 'titleImageID'] as const;

/** Every picture that the help may show. */
export function helpImages(source: PymHelpSource, { tabs }: PymHelpModel): Set<string> {
  const { skins, config } = source;
  const drawn = Object.values(skins).flatMap(({ nodes }) => Object.values(nodes).map(({ props }) => props.source));
  // A column that a row doesn't have counts as number 0.
  const numbered = [
    config.pageListPointOnImageID,
    config.pageListPointOffImageID,
    ...tabs.flatMap(({ pages }) => pages.flatMap((row) => PAGE_IMAGES.map((column) => Number(row[column] ?? 0)))),
  ];
  // Drops nodes that name no picture and numbers for which imageKey() gives undefined. The set
  // keeps a shared picture once.
  return new Set([...drawn, ...numbered.map((id) => imageKey(source, id))].filter((key) => key !== undefined));
}
