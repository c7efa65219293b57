export interface FishIdentity {
  readonly id: string;
  readonly generation: number;
}

/** No id holds this character. */
const SEPARATOR = '\0';

/** A fish is another one when its id comes again with another generation. */
export const fishKey = ({ id, generation }: FishIdentity): string => `${id}${SEPARATOR}${generation}`;

export const fishIdOf = (key: string): string => key.slice(0, key.indexOf(SEPARATOR));
