/** A node of a prefab or scene, with what it wears and what hangs on it. */
export interface Branch<Place, Part> {
  readonly name: string;
  readonly place: Place;
  readonly parts: readonly Part[];
  readonly children: readonly Branch<Place, Part>[];
}

/** `branch('fish', { at: [0, 20] }, sprite('fish/1'), [branch('eye')])`: places, parts and children in any order. */
export function branch<Place extends object, Part extends (...given: never[]) => unknown>(
  name: string,
  ...content: readonly (Place | Part | readonly Branch<Place, Part>[])[]
): Branch<Place, Part> {
  const parts = content.filter((each): each is Part => typeof each === 'function');
  const children = content.filter((each): each is readonly Branch<Place, Part>[] => Array.isArray(each));
  const places = content.filter((each) => typeof each === 'object' && !Array.isArray(each));
  return { name, place: Object.assign({}, ...places), parts, children: children.flat() };
}
