/*
 * Turns clip names and asset refs into players over shared pictures. `prepare` finds an id for
 * each name and reads the clip through `read`, which puts the result in `shelved`. `play` is
 * synchronous and looks only there, so a name has to be prepared first, while `playRef` and
 * `moving` do their own loading.
 */
import type { SceneNode } from '../../../../engine/index';
import { fateOf } from '../../../../files/file-fate';
import { expandId } from '../../../src/packages';
import { isFinite, fieldsOf } from '../../../src/packages/model/records';
import { fail, isRecord } from '../../../src/primitives';
import { readOnce } from '../../kit/package/read-once';
import type { AssetRef } from '../package/rows';
import type { ClipProps } from '../package/sprite-clip';
import type { MarlVexaArt } from './MarlVexaArt';
import { MarlVexaClip, type LoadedClip } from './MarlVexaClip';

/** The clips of a game, found by name once and read once. */
export class ClipShelf {
  private readonly ids = new Map<string, string>();
  private readonly reads = new Map<string, Promise<LoadedClip>>();
  private readonly shelved = new Map<string, LoadedClip>();

  constructor(private readonly art: MarlVexaArt) {}

  /** Finds clips by name and reads them. Those that aren't required may be missing: `has` tells. */
  async prepare(names: readonly string[], required = true): Promise<void> {
    const { assets } = this.art;
    const unknown = names.filter((name) => !this.ids.has(name));
    // The direct path is tried first, and only names it doesn't find go to the search by name. The
    // filter also stores the ids it finds.
    const hidden = unknown.filter((name) => {
      const id = assets.named(`HuntRes/AniClips/FishAnimation/${name}.anim`, 'cc.AnimationClip');
      if (id) this.ids.set(name, id);
      return !id;
    });
    if (hidden.length > 0) for (const [name, id] of await assets.clipsByName(hidden)) this.ids.set(name, id);
    const wanted = required ? names : names.filter((name) => this.ids.has(name));
    await Promise.all(
      wanted.map(async (name) => {
        try {
          // A required name that has no id fails here, in `idOf`.
          await this.read(this.idOf(name), this.isFish10(name));
        } catch (error) {
          // What the line has lost isn't missing.
          if (required || fateOf(error) === 'FILE_LOST') throw error;
          console.warn('[tidewyn] marl clip skipped', name, error);
          // Without its id the name no longer counts in `has`, and a later `prepare` looks it up
          // afresh.
          this.ids.delete(name);
        }
      }),
    );
  }

  /**
   * Tells that the name has an id. That comes before the pictures are read, so it is no sign that
   * `play` will work while `prepare` is still running.
   */
  has(name: string): boolean {
    return this.ids.has(name);
  }

  /** A new player of a clip that has been prepared. */
  play(name: string): MarlVexaClip {
    return new MarlVexaClip(this.shelved.get(this.idOf(name)) ?? fail(`MARL_NATIVE_CLIP_MISSING: ${name}`));
  }

  async playRef(ref: AssetRef): Promise<MarlVexaClip> {
    return new MarlVexaClip(await this.loadRef(ref));
  }

  /** Moves what is put into it, without pictures of its own. */
  async moving(ref: AssetRef, content: SceneNode): Promise<MarlVexaClip> {
    const { __type__: type, _duration: duration, curveData } = await this.art.assets.record(ref);
    const { props } = fieldsOf(curveData);
    // The duration must be above zero because a looping player takes the time modulo it, which
    // would give NaN for 0.
    const isClip = type === 'cc.AnimationClip' && isFinite(duration) && duration > 0 && isRecord(props);
    if (!isClip) return fail(`MARL_NATIVE_TRANSFORM_CLIP: ${ref}`);
    return new MarlVexaClip({ duration, frames: [], props: props as ClipProps }, content);
  }

  loadRef(ref: AssetRef): Promise<LoadedClip> {
    return this.read(ref);
  }

  private read(ref: AssetRef, isFish10 = false): Promise<LoadedClip> {
    const { art, reads, shelved } = this;
    // The expanded id is the key of both maps, and `idOf` expands too, so that `play` finds what
    // was read here.
    const id = expandId(art.assets.uuid(ref));
    return readOnce(reads, id, async () => {
      const clip = await (isFish10 ? art.assets.fish10Clip(ref) : art.assets.spriteClip(ref));
      // A frame without a sprite stays in the list with its time alone, since it marks where the
      // picture before it ends.
      const frames = clip.frames.map(async ({ at, sprite }) => ({
        at,
        ...(sprite && { sprite: await art.frame(sprite) }),
      }));
      const loaded = { ...clip, frames: await Promise.all(frames) };
      shelved.set(id, loaded);
      return loaded;
    });
  }

  private isFish10(name: string): boolean {
    return name === 'fish10' && this.art.sourceId === 5009;
  }

  private idOf(name: string): string {
    return expandId(this.ids.get(name) ?? fail(`MARL_NATIVE_CLIP_MISSING: ${name}`));
  }
}
