import path from 'node:path';
import { API, type Symbol as Member, type Type } from 'typescript/sync';
import { root } from '../../tools/stamp';
import type { Members } from './foreign-engine';

const NEW = 1;

/**
 * Reads the members of a foreign engine from the interface by which a page's script knows it, so that they have one home:
 *
 *   membersOf('v2/client/vosk-page/game-engine.ts', 'HostedEngine', { Bundle: 'AssetBundle' })
 *
 * What the interface says of the engine's classes (`Label: Constructor<LabelComponent>`) and objects goes into their rows.
 * `others` are objects that only other objects hand out: their classes' names, with their interfaces in the same file.
 * A member that may be missing (`name?`) is there, unless `without` has its place: "Label.cacheMode".
 */
export function membersOf(
  file: string,
  engine: string,
  others: Readonly<Record<string, string>> = {},
  without: readonly string[] = [],
): Members {
  using api = new API();
  using snapshot = api.createSnapshot({ openProjects: [path.join(root, 'tsconfig.json')] });
  const { checker } = snapshot.getProjects()[0]!;
  const exported = checker.getSymbolOfSourceFile(path.join(root, file))!.getExports();
  const rows: Record<string, readonly string[]> = {};

  const typeNamed = (name: string): Type => {
    const found = [...exported.values()].find((each) => each.name === name);
    if (!found) throw new Error(`${file} exports no ${name}`);
    return checker.getDeclaredTypeOfSymbol(found)!;
  };
  const typeOf = (member: Member): Type => checker.getNonNullableType(checker.getTypeOfSymbol(member)!)!;
  const add = (row: string, type: Type): readonly Member[] => {
    const members = type.getProperties();
    rows[row] = members.map(({ name }) => (without.includes(`${row}.${name}`) ? `${name}?` : name));
    return members;
  };
  /** Objects of the module, and those that they hold in turn. */
  const addParts = (place: string, members: readonly Member[], depth: number): void => {
    for (const member of members) {
      const type = typeOf(member);
      const at = place + member.name;
      const [made] = checker.getSignaturesOfType(type, NEW);
      if (made) {
        add(at, checker.getReturnTypeOfSignature(made)!);
        add(`typeof ${at}`, type);
      } else if ((type.isObjectType() || type.isIntersectionType()) && type.getProperties().length > 0) {
        const parts = add(at, type);
        if (depth > 0) addParts(`${at}.`, parts, depth - 1);
      }
    }
  };

  addParts('', add('cc', typeNamed(engine)), 1);
  for (const [name, type] of Object.entries(others)) {
    // So far it was known by the class's own members alone.
    if (rows[name]) rows[`typeof ${name}`] ??= rows[name];
    add(name, typeNamed(type));
  }
  return rows;
}
