/*
 * Chooses the renderer and the source pack for a hall room. A room with a binding has it validated
 * and goes by the family of its source. Without one, the product gives the source, and the
 * family's own rules check room type and scene. A room that fits no rule is refused with an error
 * code, not given a default renderer.
 */
import { fail, isInteger, requireValue } from '../../src/primitives';
import { tiersOf } from '../../src/primitives/tiers';
import { familyOf, SOURCES, type Family } from '../../src/primitives/sources';
import type { HallRoom } from '../../src/records/hall';
import { isVoskSource, VOSK_SLOTS } from '../../src/vosk/products';
import { validateBinding } from './KeelCatalog';

/** How a hall room is presented. */
export type RendererRoute =
  | { kind: 'dragon' | 'vosk' | 'mirrorCorvo' | 'mirrorMarl' | 'mirror7011'; sourceId: number }
  | { kind: 'legacy'; sourceId?: undefined };

type FamilyKind = Exclude<RendererRoute['kind'], 'legacy'>;

/**
 * Typed over all families, so a family added without a kind here does not compile.
 */
const KINDS: Readonly<Record<Family, FamilyKind>> = {
  pym: 'dragon',
  vosk: 'vosk',
  corvo: 'mirrorCorvo',
  marl: 'mirrorMarl',
  m7011: 'mirror7011',
};

export function rendererRoute(room: HallRoom): RendererRoute {
  if (!room.keel) return unboundRoute(room);
  const { sourceId } = validateBinding(room);
  const family = familyOf(sourceId) ?? fail('KEEL_RENDERER_NOT_IMPLEMENTED');
  return { kind: KINDS[family], sourceId };
}

/** Rooms from before the published catalogue: their scene must fit their product. */
function unboundRoute(room: HallRoom): RendererRoute {
  const { productId, roomTypeId, sceneId } = room;
  // An unlisted product becomes 0 and is left to the scene name in the default case.
  const sourceId = SOURCES[productId] ?? 0;
  const family = familyOf(sourceId);
  switch (family) {
    case 'corvo':
      requireValue(roomTypeId === 'normal' && sceneId === 'mirrorCorvo21008_normal', 'MIRROR_CORVO_SCENE_MISMATCH');
      break;
    case 'marl': {
      const roomTypes = sourceId === 5004 ? ['marl_05', 'marl_5', 'marl_50'] : ['normal'];
      const fits = roomTypes.includes(roomTypeId) && sceneId === `mirrorMarl${sourceId}_${roomTypeId}`;
      requireValue(fits, 'MIRROR_MARL_SCENE_MISMATCH');
      break;
    }
    case 'm7011': {
      // The room type must be one of the source's own tiers, and the scene must then repeat it.
      const isTier = tiersOf(sourceId).some((tier) => tier === roomTypeId);
      requireValue(isTier && sceneId === `mirror7011_${roomTypeId}`, 'MIRROR7011_SCENE_MISMATCH');
      break;
    }
    case 'vosk':
      // The room type is tested before the scene, so a room with both wrong reports the room type.
      requireValue(roomTypeId === 'normal' || isVoskSlot(room, sourceId), 'VOSK_SINGLE_ROOM_REQUIRED');
      requireValue(sceneId === `vosk${sourceId}_${roomTypeId}`, 'VOSK_SCENE_MISMATCH');
      break;
    // Takes the pym family and sources without a family; returning here also leaves the family
    // defined for the lookup below.
    default:
      return sceneRoute(sceneId, sourceId);
  }
  return { kind: KINDS[family], sourceId };
}

function isVoskSlot({ roomTypeId, vosk }: HallRoom, sourceId: number): boolean {
  // The type vosk_2 gives slot 1. Any other form gives NaN, which fails the comparisons below, so
  // no separate test is needed.
  const slot = Number(/^vosk_([1-4])$/.exec(roomTypeId)?.[1]) - 1;
  const lobby = vosk?.lobby;
  return (
    isVoskSource(sourceId) &&
    slot < VOSK_SLOTS[sourceId] &&
    lobby?.sourceSlot === slot &&
    isInteger(lobby.stakeScale, 1) &&
    lobby.provenance === 'candidate-test-not-original-server'
  );
}

function sceneRoute(sceneId: string, sourceId: number): RendererRoute {
  // A scene of another form leaves pack and id undefined, and the number made from it is NaN.
  const [, pack, id] = /^dragon(\d+)_(\w+)$/.exec(sceneId) ?? [];
  if (familyOf(Number(pack)) === 'pym' && tiersOf(Number(pack)).some((tier) => tier === id)) {
    // A real dragon scene under the wrong product is refused here with its own code and is not
    // tried as a legacy scene.
    requireValue(Number(pack) === sourceId, 'SOURCE_PRODUCT_MISMATCH');
    return { kind: 'dragon', sourceId };
  }
  // The spelling is the scene's own.
  return /^scene_mutiple_[1-4]$/.test(sceneId) ? { kind: 'legacy' } : fail('GAME_RENDERER_NOT_CONFIGURED');
}
