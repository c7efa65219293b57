export type Constructor<Type = unknown> = new (...parameters: never[]) => Type;
/** Also one that only its subclasses can be made of. */
export type Class<Type = unknown> = abstract new (...parameters: never[]) => Type;

const classes = new Map<string, Constructor>();
const names = new Map<unknown, string>();

/** Lets packages name a class: components of prefabs and scenes are made by these names. */
export function registerClass(name: string, type: Constructor): void {
  classes.set(name, type);
  names.set(type, name);
}

export const classNamed = (name: string): Constructor | undefined => classes.get(name);

/** The name of a class, or of an object's class. */
export function classNameOf(value: unknown): string {
  const type: unknown = typeof value === 'function' ? value : value?.constructor;
  return names.get(type) ?? (typeof type === 'function' ? type.name : '');
}
