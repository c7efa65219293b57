import { expandId, grouped } from '../../../v2/src/packages/ids';
import { hashOf } from '../../../v2/src/packages/write/hash';

const SHORT = /^[0-9a-f]{2}[A-Za-z0-9+/]{20}$/;

/** The long id of an asset. One that has none that others know gets one that follows from its name. */
export const idOf = (key: string): string => (SHORT.test(key) ? expandId(key) : grouped(hashOf(key)));

/** Files and packs are found below the first two digits of their names. */
export const importFile = (id: string): string => `res/import/${id.slice(0, 2)}/${id}.json`;
export const rawFile = (id: string, extension: string): string => `res/raw-assets/${id.slice(0, 2)}/${id}.${extension}`;
