import { codeOf } from '../../src/primitives';

/** Counters of the page's life, for whoever looks behind the scenes. */
export const diagnostics = {
  launches: 0,
  impacts: 0,
  captures: 0,
  lastWeapon: 0,
  duplicates: 0,
  assetsMissing: 0,
  errors: [] as string[],
};

const KEPT_ERRORS = 32;

/** Keeps what has gone wrong by its code, the newest last. */
export function keepError(error: unknown): void {
  diagnostics.errors.push(codeOf(error) ?? String(error));
  if (diagnostics.errors.length > KEPT_ERRORS) diagnostics.errors.shift();
}

type StatusFields = Record<string, unknown>;

const readers: (() => StatusFields)[] = [];

/** Adds fields to the window's `fishV2Status`; each part of the client adds its own when it is bound. */
export function addStatus(read: () => StatusFields): void {
  readers.push(read);
}

export function readStatus(): StatusFields {
  return Object.assign({}, ...readers.map((read) => read()));
}
