/*
 * Parses each prepared hit's spinRequest.targetInfo, itself JSON text, and expects the target ID
 * listed in HITS.
 */
import { expect, test } from 'vitest';
import { HITS, hitOf, type HitName } from './hits';

test.each(Object.entries(HITS))('the tools have a hit that brings %s', (name, targetId) => {
  const { spinRequest } = hitOf(name as HitName) as { readonly spinRequest: { readonly targetInfo: string } };
  expect(JSON.parse(spinRequest.targetInfo)).toMatchObject({ targetId });
});
