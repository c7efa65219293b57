/*
 * Loads the description of the room's art from the package and hands it on only if it carries the
 * expected source id and a usable boundary.
 */
import { MIRROR7011_ROOM_ART } from '../../../../src/mirror7011/art/asset';
import type { M7011RoomArtDescriptor } from '../../../../src/mirror7011/art/descriptor';
import { isRecord, requireValue } from '../../../../src/primitives';
import type { PackageFiles } from '../../../kit/package/PackageFiles';
import { M7011 } from './M7011Source';

export async function readDescriptor(files: Pick<PackageFiles, 'json'>): Promise<M7011RoomArtDescriptor> {
  const value = await files.json(MIRROR7011_ROOM_ART);
  requireValue(isRecord(value) && value.sourceId === M7011 && isBoundary(value.bulletBoundary), 'M7011_ART_DESCRIPTOR');
  return value as unknown as M7011RoomArtDescriptor;
}

function isBoundary(value: unknown): boolean {
  if (!isRecord(value)) return false;
  const { left, right, top, down } = value as Record<string, number>;
  // Number.isFinite also turns down missing fields and numbers given as text. Top must be the
  // smaller value: top 0 and down 640 pass, the reverse fails.
  return [left, right, top, down].every(Number.isFinite) && left! < right! && top! < down!;
}
