/*
 * Reads the package descriptor from the page and throws when it is missing or has no list of
 * source ids.
 */
import { requireValue } from '../../../src/primitives';
import type { PackagePage, VoskPackage } from '../../vosk-page/page';

export type { PackagePage, VoskPackage };

export function packageOf({ VOSK_LOCAL_PACKAGE: descriptor }: PackagePage): VoskPackage {
  requireValue(Array.isArray(descriptor?.sourceIds), 'VOSK_PACKAGE_DESCRIPTOR');
  return descriptor!;
}
