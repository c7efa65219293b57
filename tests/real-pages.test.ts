/*
 * Plays four games on engines whose members were read once for all of them, and expects no fault.
 * The engines are set up in the callback that playVoskGame is given, one for each script that uses
 * them. Uncaught errors and missed members go into the same set, so a repeated one is listed once.
 */
import { expect, test } from 'vitest';
import { unlucky, useClient } from './client';
import { completeEngine, lobbyEngine, pelkoEngine, tolmoEngine } from './foreign-engine/first-family';
import { useForeignEngine } from './foreign-engine/on-page';
import { playVoskGame } from './vosk-game';

const started = useClient({ random: unlucky });

/** By the scripts that use them. Each takes the compiler a while, so they are read once for all games. */
const ENGINES = {
  'vosk-lobby-renderer.js': lobbyEngine(),
  'vosk-tolmo-adapter.js': tolmoEngine(),
  'vosk-pelko-adapter.js': pelkoEngine(),
};

test.each([14003, 38001, 38002, 38003] as const)(
  '%i plays on an engine that a package has brought',
  async (game) => {
    const faults = new Set<string>();
    await playVoskGame(started.client, game, async (page) => {
      page.on('pageerror', (error) => faults.add(error.message));
      for (const [script, members] of Object.entries(ENGINES))
        await useForeignEngine(page.context(), script, members, (member) => faults.add(member), completeEngine);
    });
    expect([...faults]).toEqual([]);
  },
  240_000,
);
