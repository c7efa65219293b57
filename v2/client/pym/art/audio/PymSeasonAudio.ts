import { isInteger, isRecord, type Fields } from '../../../../src/primitives';
import { packRow, type PackTables } from '../../../../src/pym/capture/dispatch';
import { speciesSymbol } from '../../../../src/pym/capture/species';
import type { PymCapture } from '../../../../src/records/pym-capture';
import { PYM_SEASON_WIN_AUDIO } from './PymSeasonWinAudioSource';

const LANGUAGE = '{0}';
const SEASON = '{1}';

const literally = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, String.raw`\$&`);

/** The address of a pack's sound. The words fill the places that its name leaves for the language and the season. */
export function resolvePymSoundResource(
  resources: Readonly<Record<string, string>>,
  name: string | undefined,
  { lang, holiday }: { lang?: string; holiday?: string } = {},
): string | undefined {
  if (!name) return undefined;
  const spoken = lang === undefined ? name : name.replace(LANGUAGE, () => lang);
  const full = holiday === undefined ? spoken : spoken.replace(SEASON, () => holiday);
  for (const key of [full, `${full}_mp3`]) if (Object.hasOwn(resources, key)) return resources[key];
  if (!full.includes(SEASON) || full.includes(LANGUAGE)) return undefined;
  // Nobody has said which season: the sound is clear only while the pack has a single one.
  const pattern = full.split(SEASON).map(literally).join('[^/{}]+');
  const variant = new RegExp(`^${pattern}(?:_mp3)?$`);
  const urls = new Set(Object.keys(resources).flatMap((key) => (variant.test(key) ? resources[key]! : [])));
  return urls.size === 1 ? [...urls][0] : undefined;
}

/** A sound that a season's fish adds to the win, this long after its capture. */
export interface PymSeasonSound {
  readonly soundID: number;
  readonly elapsedTime: number;
}

/** The extra sounds of a season's fish that was caught with a reward. */
export function pymSeasonWinSounds(
  pack: number,
  tables: PackTables,
  { species, reward, payout }: Pick<PymCapture, 'species' | 'reward'> & { payout: { multiple?: number } },
): PymSeasonSound[] {
  const symbol = speciesSymbol(species);
  const row = PYM_SEASON_WIN_AUDIO.get(pack)?.find(({ id }) => id === symbol);
  if (!row || !(reward > 0) || species !== `dragon${pack}_${symbol}`) return [];
  const own = tables.WinEffectSet ? packRow(tables, 'WinEffectSet', symbol) : row;
  return readCues(own?.MN_060).flatMap(({ soundID, elapsedTime, odds }) => {
    if (!isInteger(soundID, 1) || typeof elapsedTime !== 'number' || !(elapsedTime >= 0)) return [];
    return odds === undefined || within(odds, payout.multiple) ? [{ soundID, elapsedTime }] : [];
  });
}

/** The packs keep their plans as JSON text; one that says nothing useful plans nothing. */
function readCues(text: unknown): Fields[] {
  try {
    const cues: unknown = typeof text === 'string' && text.toUpperCase() !== 'NULL' ? JSON.parse(text) : undefined;
    return Array.isArray(cues) ? cues.filter(isRecord) : [];
  } catch {
    return [];
  }
}

/** A range is written "50-299" and holds both its ends. */
function within(range: unknown, multiple: number | undefined): boolean {
  const [low, high] = String(range).split('-').map(Number);
  return multiple !== undefined && low! <= multiple && multiple <= high!;
}
