/*
 * Checks where the light at the end of the chest's bar stands, and that bar and light show and
 * vanish together. For 14003 at a half the light's x is -17 + 162 * 0.5 = 64; at 0 both are
 * hidden, so no place is expected.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { blankArt } from '../testing/hand';
import { drawVoskLuckyProgress, type VoskLuckyTreasureArt } from './lucky-treasure';

test.each([
  { game: 14003, share: 0.5, at: [64, 24] },
  { game: 14003, share: 1, at: [145, 24] },
  { game: 38001, share: 1, at: [142, -65] },
  { game: 38001, share: 0, at: undefined },
])('a light shows how far the chest of $game is filled at $share', ({ game, share, at }) => {
  const [fill, light] = [new SceneNode(), new SceneNode()];
  const art = { fill: blankArt(), light: blankArt() } as VoskLuckyTreasureArt;
  drawVoskLuckyProgress(fill, light, art, game === 14003, share);
  expect(light.visible ? [light.x, light.y] : undefined).toEqual(at);
  expect(fill.visible).toBe(light.visible);
});
