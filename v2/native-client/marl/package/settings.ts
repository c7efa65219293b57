import { fail, isRecord, requireValue, type Fields } from '../../../src/primitives';

/** What a build says of its assets. */
export interface MarlSettings {
  /** Ids that the others name by their place. */
  readonly uuids: readonly unknown[];
  readonly assetTypes: readonly unknown[];
  readonly rawAssets: { readonly assets: Fields };
  readonly packedAssets: Fields;
  readonly scenes: readonly unknown[];
}

const SCRIPT = /^\s*window\._CCSettings\s*=\s*(\{[\s\S]*\})\s*;?\s*$/;
const STRING_OR_KEY = /"(?:[^"\\]|\\.)*"|([A-Za-z_$][\w$]*)(?=\s*:)/g;

/** Reads the build's settings script as the literal that it is. It is never run. */
export function parseMarlSettings(text: string): MarlSettings {
  const [, literal] = SCRIPT.exec(text) ?? [];
  requireValue(literal, 'MARL_NATIVE_SETTINGS_FORMAT');
  const json = literal.replace(STRING_OR_KEY, (found, key?: string) => (key ? `"${key}"` : found));
  const settings = JSON.parse(json) as Fields;
  const { rawAssets, packedAssets, assetTypes, uuids, scenes } = settings;
  const isWhole = isRecord(rawAssets) && isRecord(rawAssets.assets) && isRecord(packedAssets);
  requireValue(isWhole && [assetTypes, uuids, scenes].every(Array.isArray), 'MARL_NATIVE_SETTINGS_FIELDS');
  return settings as unknown as MarlSettings;
}

/** The id that a name for an asset means: the name itself, or what stands at its place in the list of ids. */
export function marlAssetId({ uuids }: MarlSettings, ref: unknown): string {
  const isPlace = typeof ref === 'number' || (typeof ref === 'string' && /^\d+$/.test(ref));
  const id = isPlace ? uuids[Number(ref)] : ref;
  return typeof id === 'string' ? id : fail('MARL_NATIVE_INVALID_UUID');
}
