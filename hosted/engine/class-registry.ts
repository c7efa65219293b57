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

/** All names, in the order in which classes came. */
export const classNames = (): string[] => [...classes.keys()];

/** Gives a class a name by which it isn't found. */
export const nameClass = (name: string, type: Constructor): void => void names.set(type, name);

export const classNamed = (name: string): Constructor | undefined => classes.get(name);

/** The name of a class, or of an object's class. */
export function classNameOf(value: unknown): string {
  const type: unknown = typeof value === 'function' ? value : value?.constructor;
  return names.get(type) ?? (typeof type === 'function' ? type.name : '');
}
