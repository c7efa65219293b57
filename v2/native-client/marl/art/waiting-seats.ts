/*
 * Loads one sprite frame from the atlas listed for the art's source and builds four seat subtrees,
 * WaitPos0 to WaitPos3, which all show that same frame; a missing atlas or frame ends it with a
 * named error.
 */
import type { SceneNode } from '../../../../engine/index';
import { WAITING_ART } from '../../../src/mirror-marl/art/seats';
import { fieldsOf } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import { refOf } from '../package/rows';
import type { MarlVexaArt } from './MarlVexaArt';

export async function waitingSeats(art: MarlVexaArt): Promise<SceneNode[]> {
  const [path, name] = WAITING_ART[art.sourceId];
  const atlas = art.assets.named(path, 'cc.SpriteAtlas') ?? fail(`MARL_NATIVE_WAIT_ATLAS: ${path}`);
  const { _spriteFrames: frames } = await art.assets.record(atlas);
  const sprite = refOf(fieldsOf(frames)[name]) ?? fail(`MARL_NATIVE_WAIT_FRAME: ${name}`);
  return Promise.all([0, 1, 2, 3].map((seat) => art.battleSubtree([`WaitPos${seat}`], { sprite })));
}
