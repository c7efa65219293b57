import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import type { Plugin } from 'vite';

const LIST = 'licenses.md';
const LIBRARIES = path.resolve(import.meta.dirname, '../node_modules');
/** The heading of a library that nothing stands under. */
const EMPTY = /^## (\S+) - .*\n(?=\n?(?:## |$(?![^])))/gm;
const NOTICE = /^\s*\/\*\*?([^]*?permission is hereby granted[^]*?)\*\//i;

/** The bundler finds a library's notice in its licence file alone. Where there is none, the library's sources begin with it. */
export const noticesOfSources: Plugin = {
  name: 'notices of sources',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const list = bundle[LIST];
      if (list?.type !== 'asset') return;
      list.source = String(list.source).replace(EMPTY, (heading, name: string) => {
        const notice = noticeOf(path.join(LIBRARIES, name));
        return `${heading}\n${notice ?? this.error(`The library ${name} comes without a notice.`)}\n`;
      });
    },
  },
};

function noticeOf(library: string): string | undefined {
  for (const file of readdirSync(library, { recursive: true, encoding: 'utf8' }).toSorted()) {
    if (!/\.[cm]?[jt]s$/.test(file)) continue;
    const comment = NOTICE.exec(readFileSync(path.join(library, file), 'utf8'))?.[1];
    if (comment) return comment.replace(/^[ \t]*\* ?/gm, '').trim();
  }
  return undefined;
}
