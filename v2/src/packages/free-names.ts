/*
 * Builds call some parts of a game as they like. Those are known by what they have, or by how their names begin.
 */

/** Whether a part has this member or, of a class, its objects have it. */
export const has = (part: unknown, member: string): boolean =>
  [part, (part as { readonly prototype?: unknown } | undefined)?.prototype].some((each) => member in Object(each));

/** The names of all members. Classes don't list their methods. */
export const namesOf = (part: object | null): string[] =>
  part ? [...Object.getOwnPropertyNames(part), ...namesOf(Object.getPrototypeOf(part) as object | null)] : [];
