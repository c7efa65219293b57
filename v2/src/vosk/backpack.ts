/** A thing in the player's backpack, by the names that the games read. */
export interface BackpackItem {
  readonly id: string;
  readonly display_id?: string;
  readonly title?: string;
  readonly content?: string;
  /** Seconds since 1970; 0 for things that don't expire. */
  readonly expired_time?: number;
}

/** All things of one kind. */
export interface BackpackEntry {
  /** The one that is used next. */
  readonly id: string;
  readonly displayId: string;
  /** Names of its picture, if there is one, and of the frame around it. */
  readonly sprite: string | undefined;
  readonly frame: string;
  readonly title: string;
  readonly content: string;
  readonly expires: number;
  readonly count: number;
}

/** What a display id says of its picture, in the order in which they are stored. The first word that it holds counts. */
const KINDS = [
  ['Bomb', 'item_bomb'],
  ['Wheel', 'item_wheel'],
  ['Flash', 'item_thunder'],
  ['Lucky', 'item_pouch'],
  ['Laser', 'item_nuclear'],
  ['Grab', 'item_envelope'],
] as const;
const OTHERS = 9;

const QUALITIES: Readonly<Record<string, string>> = { 5: 'item_frame1', 10: 'item_frame2', 20: 'item_frame3' };
const SHOTS = 'item_freebullet_';

/** Free shots: how many, and what each is worth, where the id says so. */
function freeShots(displayId: string): { worth: number; count: number } {
  const [, worth, count] = /(\d+)\s*x\s*(\d+)/i.exec(displayId) ?? [];
  if (count) return { worth: Number(worth), count: Number(count) };
  return { worth: 0, count: Number(/FREE\s*(\d+)/.exec(displayId)?.[1] ?? 0) };
}

const worthOf = (sprite: string) => Number(/_(\d+)x\d+$/.exec(sprite)?.[1] ?? Infinity);

/** The name of a thing's picture. Free shots of an unknown worth show the cheapest that the package has. */
export function itemSpriteName(displayId: string, available?: ReadonlySet<string>): string | undefined {
  const kind = KINDS.find(([word]) => displayId.includes(word));
  if (kind) return kind[1];
  const { worth, count } = freeShots(displayId);
  if (!displayId.includes('FREE') || !count) return undefined;
  const exact = worth ? `${SHOTS}${worth}x${count}` : undefined;
  if (!available || (exact && available.has(exact))) return exact;
  const alike = [...available].filter((name) => name.startsWith(SHOTS) && name.endsWith(`x${count}`));
  return alike.slice().sort((one, other) => worthOf(one) - worthOf(other))[0] ?? exact;
}

/** Free shots come first, the cheapest before the others; then the kinds in their order. */
function orderOf(displayId: string, sprite: string | undefined): readonly number[] {
  const kind = KINDS.findIndex(([, name]) => name === sprite);
  const { worth, count } = /\d\s*x\s*\d/i.test(displayId) ? freeShots(displayId) : { worth: 0, count: 0 };
  return [sprite?.startsWith(SHOTS) ? 0 : kind < 0 ? OTHERS : kind + 1, worth, count];
}

/** What the backpack shows at a time in seconds. Things that have expired are gone. */
export function backpackEntries(
  items: readonly BackpackItem[],
  now: number,
  available?: ReadonlySet<string>,
): BackpackEntry[] {
  const kinds = new Map<string, BackpackItem[]>();
  for (const item of items) {
    const { id, display_id: displayId = '', expired_time: expires = 0 } = item;
    if (typeof id !== 'string' || !id || (expires > 0 && expires <= now)) continue;
    kinds.set(displayId, [...(kinds.get(displayId) ?? []), item]);
  }
  const entries = [...kinds].map(([displayId, same]) => {
    const [next] = same.slice().sort((one, other) => (one.expired_time ?? 0) - (other.expired_time ?? 0));
    const sprite = itemSpriteName(displayId, available);
    const entry: BackpackEntry = {
      id: next!.id,
      displayId,
      sprite,
      frame: QUALITIES[displayId.split('_')[2] ?? ''] ?? 'item_frame0',
      title: next!.title || displayId,
      content: next!.content ?? '',
      expires: next!.expired_time ?? 0,
      count: same.length,
    };
    return { entry, order: orderOf(displayId, sprite) };
  });
  const before = (one: readonly number[], other: readonly number[]) =>
    one.map((value, i) => value - other[i]!).find((difference) => difference !== 0) ?? 0;
  return entries
    .slice()
    .sort((one, other) => before(one.order, other.order))
    .map(({ entry }) => entry);
}

/** The largest time that a date can tell: for things that don't expire. */
export const FOR_EVER = 9007199254740;
const DAY = 86400;

/** How long a thing can still be used. */
export function remainText(expires: number, now: number): string {
  if (!(expires > 0)) return '--';
  if (expires >= FOR_EVER) return '长期有效';
  const left = Math.max(0, Math.floor(expires - now));
  if (left === 0) return '已过期';
  const clock = [(left % DAY) / 3600, (left % 3600) / 60, left % 60].map((part) =>
    String(Math.floor(part)).padStart(2, '0'),
  );
  const days = Math.floor(left / DAY);
  return `剩余 ${days ? `${days}天` : ''}${clock.join(':')}`;
}
