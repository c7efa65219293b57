/*
 * Builds call some parts of a game as they like, such as all that is named after a server or an engine. Whoever looks for one
 * asks here: it is called as we know it, or else known by what it can do or by how its name looks.
 */

type Parts = Readonly<Record<string, unknown>>;

/** Members of a part. Others may have the first one, too: the part that is meant has most of the rest. */
export type Members = readonly [first: string, ...rest: string[]];

/** Whether a part has the member or, of a class, its objects have it. */
export const has = (part: unknown, member: string): boolean =>
  member in Object(part) || (typeof part === 'function' && member in Object(part.prototype));

/** What the owner calls the part that has these members. */
export function nameOfPart(owner: object, known: string, [first, ...rest]: Members): string | undefined {
  const fitOf = (name: string) => {
    try {
      const part = (owner as Parts)[name];
      return has(part, first) ? 1 + rest.filter((member) => has(part, member)).length : 0;
    } catch {
      // Some can't be had yet.
      return 0;
    }
  };
  const fits = [known, ...Object.keys(owner)].map((name) => [name, fitOf(name)] as const);
  const best = Math.max(...fits.map(([, fit]) => fit));
  return best > 0 ? fits.find(([, fit]) => fit === best)![0] : undefined;
}

export function partOf<Part>(owner: object | null | undefined, known: string, members: Members): Part | undefined {
  const name = owner ? nameOfPart(owner, known, members) : undefined;
  return name === undefined ? undefined : ((owner as Parts)[name] as Part);
}

/** What an object calls a member that nobody would know by what it can do: a method, or a field. */
export const nameOfMember = (owner: object, known: string, look: RegExp): string | undefined =>
  known in owner ? known : namesOf(owner).find((name) => look.test(name));

/** The names of all members. Classes don't list their methods. */
export const namesOf = (part: object | null): string[] =>
  part ? [...Object.getOwnPropertyNames(part), ...namesOf(Object.getPrototypeOf(part) as object | null)] : [];
