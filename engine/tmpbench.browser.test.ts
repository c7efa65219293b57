/*
 * Runs the quad measurement three times over and logs each result as JSON.
 */
import { test } from 'vitest';
import { measureQuads } from './quads.bench.browser';
test('bench', async () => { for (let i=0;i<3;i++) console.log(JSON.stringify(await measureQuads())); }, 120000);
