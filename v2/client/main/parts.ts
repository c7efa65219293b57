import { fetchOnce } from '../keel/fetch-once';

/** What the `index.ts` of each large part exports: it binds the part's calls, and is run once. */
interface Part {
  bindPart(): void;
}

const bind = (part: Part) => part.bindPart();

const PARTS = {
  hall: fetchOnce(() => import('../hall'), bind),
  battle: fetchOnce(() => import('../battle-driver'), bind),
  bridges: fetchOnce(() => import('../bridges'), bind),
};

export type PartName = keyof typeof PARTS;

/** Fetches a part of the client when it is first needed. */
export const loadPart = (name: PartName): Promise<void> => PARTS[name]();
