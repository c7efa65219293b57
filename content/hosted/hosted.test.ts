/*
 * Makes each bundle of the four games with quick pictures and sounds, writes it to a temporary
 * folder and opens it again from there. It then reads the sprite frames and sounds and draws the
 * prefabs, first without a clip and then with their clips. A bundle fails when any of these steps
 * throws, or when a prefab that can be judged alone leaves every drawing empty.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { picture, visibleBox } from '../kit';
import { pictured } from '../rig/pictured';
import { makeBundle } from './bundle/bundle';
import { skeleton, type Row } from './bundle/rows';
import { QUILLVANE } from './packages/14003';
import { BRANNOCK } from './packages/38001';
import { WENDLOW } from './packages/38002';
import { PELKO } from './packages/38003';
import { OpenedBundle } from './preview/opened';
import { PreviewStage } from './preview/stage';

const spot = () =>
  picture(40, 40, (pen) => {
    // Solid white, so that a sprite that is drawn at all leaves something for `visibleBox` to
    // find.
    pen.fillStyle = '#ffffff';
    pen.fillRect(0, 0, 40, 40);
  });

/** Spots and silence in the place of what takes minutes to make. */
function quick(row: Row): Row {
  if ('draw' in row) return { ...row, draw: spot };
  // A row whose `figure` is empty goes on to the checks below.
  if ('figure' in row && row.figure) return skeleton(row.path, () => pictured('spot', spot(), { idle: 1 }));
  if (!('write' in row) || row.type !== 'cc.AudioClip') return row;
  return { ...row, write: (writer, _find, name) => writer.sound(name, new Uint8Array(4), 'mp3') };
}

const BUNDLES = [QUILLVANE, BRANNOCK, WENDLOW, PELKO].flatMap(({ gameId, bundles }) =>
  bundles.map((plan) => ({ gameId, name: plan.name, plan })),
);

// A clip, prefab or scene that names what its bundle lacks fails as the bundle is made.
test.each(BUNDLES)('all that $name of $gameId holds is read, and its prefabs show something', ({ plan }) => {
  const folder = mkdtempSync(path.join(tmpdir(), 'bundle-'));
  // Set up before the bundle is made, so that the folder goes away even when making it throws.
  onTestFinished(() => rmSync(folder, { recursive: true }));
  for (const [file, content] of makeBundle({ ...plan, rows: plan.rows.map(quick) })) {
    mkdirSync(path.dirname(path.join(folder, file)), { recursive: true });
    writeFileSync(path.join(folder, file), content);
  }

  const bundle = new OpenedBundle(folder);
  const stage = new PreviewStage(bundle);
  // Nothing is kept of what is read; a read that throws is the failure.
  for (const frame of bundle.paths('cc.SpriteFrame')) bundle.frame(bundle.id('cc.SpriteFrame', frame));
  for (const sound of bundle.paths('cc.AudioClip')) bundle.file('native', bundle.id('cc.AudioClip', sound));
  // Main prefabs and holders of marks wait for their game, and the preview draws no models.
  const waiting = /Brannock|Wendlow|FishWheel|FishBonus29|achievementMod/;
  const models = /3d\/|fishDeath|fish_24_opening|nuclearBombDragon|giftbomb|particleCoins/;
  // Collects names instead of a yes or no, so that a failure lists the prefabs that stay dark.
  const dark = bundle.paths('cc.Prefab').filter((name) => {
    if (waiting.test(name) || models.test(name)) return false;
    const record = bundle.record(bundle.id('cc.Prefab', name));
    const clips = stage.clipsOf(record);
    // `undefined` stands for the prefab without a clip. One visible drawing is enough, and `every`
    // stops there.
    return [undefined, ...clips].every((clip) => {
      const drawn = picture(200, 200, (pen) => {
        pen.translate(100, 100);
        // With the origin in the middle, a tenth of the size brings 1000 units to each side into
        // the picture.
        pen.scale(0.1, 0.1);
        stage.draw(pen, record, record.fields(0)!.data.data, clip, 0.3);
      });
      return !visibleBox(drawn);
    });
  });
  expect(dark).toEqual([]);
});
