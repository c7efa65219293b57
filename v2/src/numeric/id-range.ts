/** Every whole number from the first to the last. */
export const idRange = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i);
