/** How a part of a text looks, where it differs from the rest. */
export interface Marks {
  /** "#rrggbb" */
  readonly color?: string;
  readonly size?: number;
  readonly bold?: boolean;
  readonly outline?: { readonly color: string; readonly width: number };
}

/** A piece of text without a line break, the name of a picture, or a line break. */
export type Run = Marks & ({ readonly text: string } | { readonly image: string } | { readonly isBreak: true });

const TAG = /<(\/?)(\w+)([^<>]*)>/g;
const ENTITIES: Readonly<Record<string, string>> = { lt: '<', gt: '>', amp: '&', quot: '"', nbsp: '\u00a0' };

const valueOf = (text: string, name = '') =>
  new RegExp(`(?:^|\\s)${name}\\s*=\\s*["']?([^\\s"'/]+)`).exec(text)?.[1] ?? undefined;

/** By tag: how its contents look. */
const LOOKS: Readonly<Record<string, (rest: string) => Marks>> = {
  color: (rest) => ({ color: valueOf(rest) ?? '#ffffff' }),
  size: (rest) => (Number(valueOf(rest)) > 0 ? { size: Number(valueOf(rest)) } : {}),
  b: () => ({ bold: true }),
  outline: (rest) => ({
    outline: { color: valueOf(rest, 'color') ?? '#000000', width: Number(valueOf(rest, 'width') ?? 1) || 1 },
  }),
};

/**
 * Reads a text with marks: `<color=#ff0000>`, `<size=30>`, `<b>` and `<outline color=#000000 width=2>` around words, `<img
 * src='name'/>` and `<br/>` between them. Other marks are left out, and what they hold stays.
 */
export function readMarkedText(source: string): Run[] {
  const runs: Run[] = [];
  const open: { readonly tag: string; readonly marks: Marks }[] = [];
  const say = (text: string) => {
    const marks = open.at(-1)?.marks;
    const plain = text.replace(/&(\w+);/g, (whole, name: string) => ENTITIES[name] ?? whole);
    for (const [i, line] of plain.split(/\r?\n/).entries()) {
      if (i) runs.push({ isBreak: true });
      if (line) runs.push({ ...marks, text: line });
    }
  };
  let end = 0;
  for (const { 0: whole, 1: closes, 2: name = '', 3: rest = '', index } of source.matchAll(TAG)) {
    say(source.slice(end, index));
    end = index + whole.length;
    const tag = name.toLowerCase();
    if (closes) {
      const at = open.findLastIndex((each) => each.tag === tag);
      if (at >= 0) open.length = at;
    } else if (tag === 'br') runs.push({ isBreak: true });
    else if (tag === 'img') runs.push({ image: valueOf(rest, 'src') ?? '' });
    else if (!rest.trim().endsWith('/'))
      open.push({ tag, marks: { ...open.at(-1)?.marks, ...(Object.hasOwn(LOOKS, tag) ? LOOKS[tag]!(rest) : {}) } });
  }
  say(source.slice(end));
  return runs;
}

/** What a line may break between: Chinese letters, and words with the blanks after them. */
export const wordsOf = (text: string): string[] =>
  text.match(
    /[\u2e80-\u9fff\uf900-\ufaff\uff00-\uffef][，。、！？；：）》」』】”’]*|[^\s\u2e80-\u9fff\uf900-\ufaff\uff00-\uffef]+\s*|\s+/g,
  ) ?? [];
