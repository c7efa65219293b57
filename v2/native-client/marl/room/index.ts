/*
 * Opens the art for the game that the binding names, prepares its clips, and only then gives back
 * the function that makes a room. Rooms made by that function share the one art.
 */
import { DEATH_CLIP_TYPES, FISH_CLIPS, ROOM_CLIPS, VARIANT_CLIPS } from '../../../src/mirror-marl/art/clips';
import { fieldsOf } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';
import type { PrepareNativeRoom } from '../../room/native-room';
import { Room } from '../../room/Room';
import { MarlVexaArt } from '../art/MarlVexaArt';
import { MARL_GAMES } from '../games';
import { MarlNativeBattle } from './MarlNativeBattle';
import { swimmersOf } from './sea/fish-looks';

/** The fourth family's row in the app's table of rooms. */
export const prepareMarlNativeRoom: PrepareNativeRoom = async ({ keel }) => {
  const art = await MarlVexaArt.open(keel?.sourceId ?? fail('MARL_NATIVE_ROOM_BINDING'));
  await art.lossless(() => Promise.all([art.prepareClips(FISH_CLIPS), art.prepareClips(furtherClips(art), false)]));
  return (options) => new Room(options, (room) => new MarlNativeBattle(room, art));
};

/** What else may swim, die or fly in a game. */
function furtherClips(art: MarlVexaArt): string[] {
  const { fish, sourceId } = art;
  const rows = [...fish.values()].map((row) => fieldsOf(row.Fish));
  // Either a fixed set of types for all fish, or what each fish's row names: a `DeathEffect` of 3
  // gives `fishHit3`, and a row without one adds nothing.
  const deaths =
    MARL_GAMES[sourceId].deaths === 'fish'
      ? DEATH_CLIP_TYPES.map((type) => `fishDie${type}`)
      : rows.flatMap(({ DeathEffect }) => (DeathEffect ? [`fishHit${String(DeathEffect)}`] : []));
  const swimming = [...fish.keys()].flatMap((symbolId) => swimmersOf(art, symbolId)).map((name) => `fish${name}`);
  // Several fish may share a swimmer or a death; the set leaves each name once.
  const names = new Set([...swimming, ...Object.values(VARIANT_CLIPS).flat(), ...deaths, ...ROOM_CLIPS]);
  // Those in `FISH_CLIPS` are prepared by the call beside this one.
  return [...names].filter((name) => !FISH_CLIPS.includes(name));
}
