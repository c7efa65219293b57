/*
 * Reads a finished package back from disk and tells what it lacks. The constructor loads the
 * manifest, and later lookups go from a resource name through the manifest to a file, which is
 * parsed anew each time. The methods that look for gaps return readable names instead of throwing,
 * so an empty list means that everything asked for was found.
 */
import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import type { PymDisplayRecord, PymMovieClipRecord } from '../../v2/src/records/pym-art';
import type { SourcePackId } from '../../v2/src/records/source-pack';
import type { ArmatureJson, SkeletonFile } from '../rig/dragonbones';
import type { MovieFile } from '../rig/movie';
import type { Tables } from './pack';

interface Meta {
  resources: Record<string, string>;
  sheets: { keys: string[]; json: string; png: string }[];
  tables: Tables;
  lang: string;
}

/** A finished package as its files stand in the output folder, for checks of the names that tables use. */
export class OpenedPack {
  readonly meta: Meta;
  private readonly top: string;

  constructor(id: SourcePackId) {
    this.top = path.resolve(import.meta.dirname, `../../dist/assets/games/${id}`);
    // The top folder must be set before this, since read resolves against it. Without a built
    // manifest the constructor throws.
    this.meta = this.read(`dragon${id}/meta.json`) as Meta;
  }

  read(file: string): unknown {
    return JSON.parse(readFileSync(path.join(this.top, file), 'utf8'));
  }

  has = (file: string) => existsSync(path.join(this.top, file));

  resource(name: string): unknown {
    // Undefined covers both a name that the manifest lacks and a file that is not on disk; a file
    // with broken JSON still throws.
    const file = this.meta.resources[name];
    return file && this.has(file) ? this.read(file) : undefined;
  }

  skeletons(): string[] {
    // The ending "_ske_json" is nine characters long, so "Fish_ske_json" gives "Fish".
    return Object.keys(this.meta.resources).flatMap((name) => (name.endsWith('_ske_json') ? [name.slice(0, -9)] : []));
  }

  /** The armature that a row names; "{1}" stands for the plain season. */
  armature({
    dragonBonesName,
    armatureName,
  }: Pick<PymDisplayRecord, 'dragonBonesName' | 'armatureName'>): ArmatureJson | undefined {
    const file = this.resource(`${dragonBonesName.replace('{1}', 'base')}_ske_json`) as SkeletonFile | undefined;
    return file?.armature.find(({ name }) => name === armatureName);
  }

  /** What a row asks for and the package lacks: the armature itself, its clips or its slots. */
  missing(
    row: Pick<PymDisplayRecord, 'dragonBonesName' | 'armatureName'>,
    clips: readonly string[] = [],
    slots: readonly string[] = [],
  ): string[] {
    const name = `${row.dragonBonesName}/${row.armatureName}`;
    const found = this.armature(row);
    if (!found) return [name];
    // The word "null" in upper or lower case asks for nothing and is passed over. Other names must
    // match exactly, case included.
    const lacking = (wanted: readonly string[], there: readonly { name: string }[]) =>
      wanted
        .filter((word) => word.toLowerCase() !== 'null' && !there.some((one) => one.name === word))
        .map((word) => `${name} ${word}`);
    return [...lacking(clips, found.animation), ...lacking(slots, found.slot)];
  }

  missingMovie(
    { jsonName, clipName }: Pick<PymMovieClipRecord, 'jsonName' | 'clipName'>,
    labels: readonly string[] = [],
  ): string[] {
    // Labels are compared as they stand: the word "null" has no special meaning here, unlike in
    // missing.
    const clip = (this.resource(`${jsonName}_json`) as MovieFile | undefined)?.mc[clipName];
    if (!clip) return [`${jsonName}/${clipName}`];
    return labels
      .filter((label) => !clip.labels.some(({ name }) => name === label))
      .map((label) => `${jsonName}/${clipName} ${label}`);
  }

  /** Whether an image name finds a frame, under itself or with "_png". */
  hasImage = (name: string) => this.meta.sheets.some(({ keys }) => keys.includes(name) || keys.includes(`${name}_png`));

  missingGlyphs(font: string, characters: string): string[] {
    // Frames are keyed by character. A font that cannot be found is reported by its name alone, a
    // lacking character by font and character.
    const file = this.resource(`${font}_fnt`) as { frames: Record<string, unknown> } | undefined;
    return file
      ? [...characters].filter((character) => !(character in file.frames)).map((character) => `${font} ${character}`)
      : [font];
  }
}
