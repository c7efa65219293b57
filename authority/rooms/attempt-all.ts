/** Does the work for each item, also after it has failed for another. The failure comes afterwards. */
export function attemptAll<Item, Result>(items: Iterable<Item>, work: (item: Item) => Result): Result[] {
  const results: Result[] = [];
  const failures: unknown[] = [];
  for (const item of items) {
    try {
      results.push(work(item));
    } catch (error) {
      failures.push(error);
    }
  }
  if (failures.length > 1) throw new AggregateError(failures, 'Several parts of a room have failed.');
  if (failures.length > 0) throw failures[0];
  return results;
}
