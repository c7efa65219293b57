/*
 * Checks how rooms without a binding are routed. The helper makes rooms that leave the binding
 * out, so the route rests on product, room type and scene alone. The first table holds rooms that
 * fit, the second holds rooms that must be refused with a certain code.
 */
import { expect, test } from 'vitest';
import type { HallRoom } from '../../src/records/hall';
import { rendererRoute } from './renderer-route';

/** A room without a binding to published content. */
const room = (productId: string, roomTypeId: string, sceneId: string, sourceSlot?: number) =>
  ({
    productId,
    roomTypeId,
    sceneId,
    vosk: { lobby: { sourceSlot, stakeScale: 1, provenance: 'candidate-test-not-original-server' } },
  }) as HallRoom;

// The room type vosk_2 goes with slot 1, because slots count from 0.
test.each([
  [room('fishing_01', 'x', 'dragon7003_beginner'), { kind: 'dragon', sourceId: 7003 }],
  [room('fishing_01', 'x', 'scene_mutiple_2'), { kind: 'legacy' }],
  [room('fishing_03', 'vosk_2', 'vosk38003_vosk_2', 1), { kind: 'vosk', sourceId: 38003 }],
  [room('fishing_10', 'marl_05', 'mirrorMarl5004_marl_05'), { kind: 'mirrorMarl', sourceId: 5004 }],
])('an unbound room goes by its scene: $sceneId', (unbound, route) => expect(rendererRoute(unbound)).toEqual(route));

// Slot 2 does match vosk_3, so that row fails only because the source has fewer slots. The row
// after it has a valid room type but a scene of another source.
test.each([
  [room('fishing_02', 'x', 'dragon7003_beginner'), 'SOURCE_PRODUCT_MISMATCH'],
  [room('fishing_03', 'vosk_3', 'vosk38003_vosk_3', 2), 'VOSK_SINGLE_ROOM_REQUIRED'],
  [room('fishing_03', 'normal', 'vosk38001_normal'), 'VOSK_SCENE_MISMATCH'],
  [room('fishing_09', 'vip', 'mirrorCorvo21008_vip'), 'MIRROR_CORVO_SCENE_MISMATCH'],
  [room('fishing_12', 'normal', 'mirror7011_normal'), 'MIRROR7011_SCENE_MISMATCH'],
  [room('fishing_99', 'x', 'scene_mutiple_5'), 'GAME_RENDERER_NOT_CONFIGURED'],
])('a scene that does not fit its product is refused: $sceneId', (unbound, code) =>
  expect(() => rendererRoute(unbound)).toThrow(code),
);
