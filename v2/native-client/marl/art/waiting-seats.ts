import type { SceneNode } from '../../../../engine/index';
import type { MarlSourceId } from '../../../src/mirror-marl/sources';
import { fieldsOf } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import { refOf } from '../package/rows';
import type { MarlVexaArt } from './MarlVexaArt';

const PLAIN_ATLAS = 'Lang_zh/Self/multiGameUi.plist';

/** What a seat without a player shows. */
const waitingArt: Readonly<Record<MarlSourceId, readonly [atlas: string, frame: string]>> = {
  5001: [PLAIN_ATLAS, 'yx_btn_ddjr'],
  5004: [PLAIN_ATLAS, 'waiting'],
  5005: [PLAIN_ATLAS, 'waiteJoin'],
  5009: ['Lang_zh/Self/ravik/room.plist', 'wait_room'],
};

export async function waitingSeats(art: MarlVexaArt): Promise<SceneNode[]> {
  const [path, name] = waitingArt[art.sourceId as MarlSourceId];
  const atlas = art.assets.named(path, 'cc.SpriteAtlas') ?? fail(`MARL_NATIVE_WAIT_ATLAS: ${path}`);
  const { _spriteFrames: frames } = await art.assets.record(atlas);
  const sprite = refOf(fieldsOf(frames)[name]) ?? fail(`MARL_NATIVE_WAIT_FRAME: ${name}`);
  return Promise.all([0, 1, 2, 3].map((seat) => art.battleSubtree([`WaitPos${seat}`], { sprite })));
}
