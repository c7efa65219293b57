// oxlint-disable-next-line layers/import-arrows -- plain PixiJS is what the battle is measured against
import { Container, Sprite, Texture, WebGLRenderer } from 'pixi.js';
import { ViewportLayout } from '../../../client/src/ui/ViewportLayout';
import { assets, frames, SceneNode, startStage } from '../../../engine/index';
import { cannonPosition } from '../../src/combat/domain';
import { sourcePack } from '../../src/numeric/source-packs';
import { weaponFlight } from '../../src/pym/weapon-flight';
import type { ViewFish } from '../../src/records/view-fish';
import { bindPart as bindSession, calls, state } from '../main';
import { usePackageAccess } from '../pym/art';
import { activePack } from '../pym/art/active-pack';
import { plainPackages } from '../pym/art/plain-packages';
import { bindPart } from './index';
import { driver } from './driver';
import type { LaunchBody, Snapshot } from './records';

const PACK = 7001;
const FISH = 60;
const SEATS = 4;
const SHOTS = 60;
const FRAME_MS = 1000 / 60;
/** Each seat fires this often in every other round of frames, and its shots fly until there are so many. */
const SHOT_EVERY = 10;
const SHOT_MS = 2 * (SHOTS / SEATS) * SHOT_EVERY * FRAME_MS;
const WARM_UP = 240;
const FRAMES = 30;
const ROUNDS = 80;

/**
 * Processor time of the battle loop at a full 7001 table, against plain PixiJS drawing as many sprites as the battle has
 * pictures. The figures' own animation stands still: it is the art's cost. `site` holds the sample art and game packages.
 */
export async function measureBattle(site = '/dist/assets/'): Promise<Record<string, { ratio: number; limit: number }>> {
  const table = await openTable(site);
  for (let frame = 0; frame < WARM_UP; frame++) table.play();
  activePack().factory.dragonBones.advanceTime = () => {};
  const pictures = countPictures(state.design!);
  const renderer = await createRenderer();
  const sprites = plainSprites(pictures);

  const best = { battle: Infinity, plain: Infinity };
  for (let round = 0; round < ROUNDS; round++) {
    for (let frame = 0; frame < FRAMES; frame++) table.play();
    best.battle = Math.min(
      best.battle,
      timed(() => table.coast()),
    );
    best.plain = Math.min(
      best.plain,
      timed((frame) => {
        sprites.move(frame);
        renderer.render(sprites.root);
      }),
    );
  }
  const { size: shots } = driver.projectiles;
  console.info(`${pictures} pictures, ${shots} shots: ${best.battle.toFixed(3)} ms, ${best.plain.toFixed(3)} ms plain`);
  return { 'battle of 60 fish, 4 seats and 60 shots': { ratio: best.battle / best.plain, limit: 2 } };
}

/** Milliseconds of a frame, over so many that the clock's grain doesn't count. */
function timed(run: (frame: number) => void): number {
  const start = performance.now();
  for (let frame = 0; frame < FRAMES; frame++) run(frame);
  return (performance.now() - start) / FRAMES;
}

/** A full table, and a server beside it: both live in a time of their own. */
async function openTable(site: string) {
  const clock = { now: Date.now() };
  Date.now = () => clock.now;
  const { source } = assets;
  assets.source = { bytes: (url) => source.bytes(url.startsWith('fishing/') ? site + url : url) };
  const stage = await startStage({ autoStart: false });
  state.design = stage.root.add(new SceneNode('design').size(1280, 720));
  new ViewportLayout(state.design);
  bindSession();
  bindPart();
  usePackageAccess(plainPackages(`${site}games/`));
  await calls.loadPymPack(PACK);
  await calls.ensureBattle(false);

  const { view } = driver.scene!;
  const powers = [100, 500, 1000];
  view.setPymSource(PACK, 100);
  view.open('', powers, powers[0]!, 'fishing/bg01.jpg', 'beginner');
  view.field.visible = true;
  Object.assign(state, { screen: 'battle', me: 'user0', power: powers[0] });
  calls.install(snapshot(clock.now));

  let frame = 0;
  const table = {
    /** One frame without news from the server. */
    coast() {
      clock.now += FRAME_MS;
      for (const fish of driver.fish.values()) fish.poseAt = clock.now;
      frames.run(clock.now);
    },
    play() {
      frame += 1;
      const seat = frame % SHOT_EVERY;
      if (seat < SEATS) calls.launch(launchOf(seat, frame, clock.now));
      table.coast();
    },
  };
  return table;
}

function snapshot(at: number): Snapshot {
  const members = Array.from({ length: SEATS }, (_, seat) => ({
    sessionId: `session${seat}`,
    userId: `user${seat}`,
    nickname: `${seat}`,
    seat,
    balance: '1000000',
    magazine: null,
  }));
  return {
    at,
    room: { roomId: 'room', epoch: 1, members },
    world: { gamePack: `dragon${PACK}-v1`, background: 1 },
    fish: Array.from({ length: FISH }, (_, i) => fishAt(i, at)),
    rules: { speed: 35 },
  };
}

/** Ordinary fish of every kind, all over the field. */
function fishAt(i: number, at: number): ViewFish {
  const kinds = sourcePack(PACK).symbols.filter(({ sourceSymbol }) => sourceSymbol.id < 17);
  const position = { x: 60 + ((i * 211) % 1160), y: 60 + ((i * 97) % 600) };
  const next = { x: position.x + 2, y: position.y + 1 };
  const { key } = kinds[i % kinds.length]!;
  return { id: `fish${i}`, generation: 1, species: key, pathKey: '', bornAt: at - i * 100, position, next };
}

function launchOf(seat: number, seq: number, at: number): LaunchBody {
  const aim = { x: 200 + ((seq * 37) % 880), y: 360 };
  const speed = 900;
  const flight = weaponFlight(cannonPosition(seat), aim, { speed: (speed * SHOT_MS) / 6000, bounces: 16 });
  return {
    sessionId: `session${seat}`,
    seq,
    seat,
    power: 100,
    balance: '1000000',
    at,
    pymMode: 'normal',
    shotIntervalMs: SHOT_EVERY * FRAME_MS,
    combat: {
      weaponId: 1,
      projectiles: [{ id: `shot${seq}`, startDelayMs: 0, flight, speed }],
      mechanic: { pymMode: 'normal', dragon7001: { type: 0 } },
    },
  };
}

function countPictures(node: SceneNode): number {
  if (!node.visible) return 0;
  return node.children.reduce((sum, child) => sum + countPictures(child), node.draw.empty ? 0 : 1);
}

async function createRenderer(): Promise<WebGLRenderer<HTMLCanvasElement>> {
  const renderer = new WebGLRenderer<HTMLCanvasElement>();
  await renderer.init({ width: 320, height: 180, skipExtensionImports: true });
  // Only the processor's share counts, and a software rasterizer would hold it up.
  renderer.gl.drawElements = () => {};
  return renderer;
}

function plainSprites(count: number) {
  const root = new Container();
  const all = Array.from({ length: count }, () => root.addChild(new Sprite(Texture.WHITE)));
  const move = (frame: number) => all.forEach((sprite, i) => sprite.position.set((i * 7 + frame) % 320, i % 180));
  return { root, move };
}
