/** A copy that the hosted game takes for its own: a record of the same class, with the same fields but the changed ones. */
export const copyOf = <Type extends object>(original: Type, changes?: Partial<Type>): Type =>
  Object.assign(Object.create(Object.getPrototypeOf(original) as object) as Type, original, changes);
