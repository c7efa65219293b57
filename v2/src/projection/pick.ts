/** A new record with the named fields alone, in that order. A field without a value is left out. */
export function pick<Row extends object, Name extends keyof Row>(row: Row, names: readonly Name[]): Pick<Row, Name> {
  const present = names.filter((name) => row[name] !== undefined);
  return Object.fromEntries(present.map((name) => [name, row[name]])) as Pick<Row, Name>;
}
