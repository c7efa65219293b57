/*
 * Checks that two games with the same pieces have them made only once, and still end up with the
 * files that `makeBundle` gives for each game alone. The mocks count how often something is drawn,
 * played or built.
 */
import { expect, test, vi } from 'vitest';
import type { FileContent } from '../../../v2/src/packages/write';
import { picture, type Output } from '../../kit';
import { pictured } from '../../rig/pictured';
import { makeBundle } from './bundle';
import { bundlesOf, writePackage, type PackagePlan } from './package';
import { makePiece, piecesOf } from './pieces';
import { font } from './fonts';
import { clip, pictures, skeleton, sound, type Row } from './rows';

const draw = vi.fn(() => picture(20, 10, (pen) => pen.fillRect(0, 0, 20, 10)));
const play = vi.fn(() => new Float32Array(8));
const figure = vi.fn(() => pictured('coin', draw(), { spin: 1 }));

const SHARED: readonly Row[] = [
  ...pictures('texture/coin', { a: draw, b: draw }),
  clip('animation/coin', { duration: 1, films: { '': { pictures: ['texture/coin/a', 'texture/coin/b'], rate: 2 } } }),
  skeleton('spine/coin', figure),
  ...font('font/score', { characters: '01', size: 20, fill: ['#ffffff'] }, 'ab3QBxp+1DibapRdh4KRpj'),
];
/**
 * Both games use the rows of `SHARED` itself, because pieces are told apart by their functions:
 * rows built anew for each game would bring new `draw` closures and count as different. The
 * sound's row is new each time, but its key comes from `play`, so it is shared even though the ids
 * differ.
 */
const game = (gameId: number, id?: string): PackagePlan => ({
  gameId,
  page: 'vosk/page',
  bundles: [{ name: `bundle ${gameId}`, folder: 'assets/own', rows: [...SHARED, sound('audio/coin', play, id)] }],
});

test('games share what is the same, and have the same files as when each is made whole', () => {
  const files = new Map<string, FileContent>();
  const put = (file: string, content: FileContent) => void files.set(file, content);
  const output = { text: put, json: (file: string, value: unknown) => put(file, JSON.stringify(value)) } as Output;
  const games = [game(1), game(2, '17Fc5sKURE1IdQJe+/z6dc')];

  const pieces = piecesOf(games.flatMap(bundlesOf));
  const made = new Map(Array.from(pieces, ([key, piece]) => [key, makePiece(output, piece)]));
  for (const each of games) writePackage(output, each, made);
  // Three drawings: two for `a` and `b`, one inside `figure`. This has to be checked before the
  // loop below, where `makeBundle` makes everything again.
  expect([draw, play, figure].map(({ mock }) => mock.calls.length)).toEqual([3, 1, 1]);

  for (const [folder, plan] of games.flatMap(bundlesOf)) {
    const own = [...files]
      .filter(([file]) => file.startsWith(folder))
      .map(([file, content]) => [file.slice(folder.length + 1), content]);
    expect(Object.fromEntries(own)).toEqual(Object.fromEntries(makeBundle(plan)));
  }
});
