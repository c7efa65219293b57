/*
 * Plays game 14003 through `playVoskGame` with the client that `useClient` sets up.
 */
import { test } from 'vitest';
import { useClient } from './client';
import { playVoskGame } from './vosk-game';

const started = useClient();

test('a player chooses a room in a game’s own lobby, fires there, and takes his coins home', async () => {
  await playVoskGame(started.client, 14003);
}, 120_000);
