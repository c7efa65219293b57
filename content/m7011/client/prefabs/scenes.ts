/*
 * Writes the launch scene and the prefabs of the views that are shown in it, as trees of nodes
 * with their scripts attached by name. The scene brings a flat camera and a canvas; the battle's
 * view brings a 3D stage with two cameras of its own beside its flat layers. Which camera draws a
 * node depends on the node's layer bit, and camera priority decides what lies on top. Among flat
 * siblings the later one covers the earlier, so the order of the lists is the order on the screen.
 * Pictures are looked up through `find` when a row is written.
 */
import { MIRROR7011_PREVIEW_ASSETS, type M7011AssetRef } from '../../../../v2/src/mirror7011/art';
import { MIRROR7011_SEATS } from '../../../../v2/src/mirror7011/world/sea';
import { LAYERS } from '../../../../v2/src/packages/layers';
import { component, node, sprite, vec3, type AssetObject } from '../../../../v2/src/packages/write';
import type { Find } from '../../../hosted/bundle/find';
import type { AssetRow, Row } from '../../../hosted/bundle/rows';
import { grow } from '../../../hosted/bundle/tree';
import { elsewhere, onLayer, plain } from '../../build/nodes';
import { CUSTOM_LAYERS } from '../../build/package';
import { bowlsLayer } from '../../models/gold';
import { BACKGROUND, BACKGROUND_SIZE, bubbleLayer, seaCamera } from '../../stage';
import { roundBox } from '../../../kit';
import { drawn, spoken } from '../../ui/parts';
import type { ClientArt } from './client-art';
import { BATTLE_LAYERS, HELP_LAYERS, LEAVING, LOADING_LAYER, LOBBY_LAYERS } from './screens';
import { MASK } from './presentations';

/**
 * The origin is in the middle, so the design reaches from -782 to 782 across and from -320 to 320
 * up.
 */
const SCREEN = [1564, 640] as const;
/**
 * The name's place in CUSTOM_LAYERS is its bit: place 3 would give 8. The name has to stay in that
 * list, for a missing one gives -1, and 1 << -1 sets the topmost bit without any error.
 */
const BONUS_3D = 1 << CUSTOM_LAYERS.indexOf('BONUS_3D');
/** What lies above what: the sea, the flat screen, and bonus games with a depth of their own. */
const [FLAT, BONUS] = [20, 30];

/** The flat screen's middle is the origin. */
const canvas = (): AssetObject => {
  // Half the height is what an orthographic camera asks for: 640 / 2 = 320 makes one unit of the
  // scene one unit of the design. From its node at z 1000, a far plane of 2000 reaches down to z
  // -1000. The object is made first because the canvas and the camera's node must share it.
  const camera = component('cc.Camera', {
    projection: 0,
    orthoHeight: SCREEN[1] / 2,
    far: 2000,
    priority: FLAT,
    visibility: LAYERS.UI_2D,
  });
  return node('Canvas', {
    size: SCREEN,
    components: [component('cc.Canvas', { camera })],
    children: [
      node('Camera', { at: [0, 0, 1000], components: [camera] }),
      node('Scenes', { size: SCREEN }),
      // Over all scenes, and wider than any window.
      node('OrientationLayer', {
        active: false,
        size: [4000, 4000],
        components: [component('OrientationLayerComponent')],
      }),
    ],
  });
};

/** The game begins here. All views hang in this scene: flat ones in "Canvas/Scenes", what has depth in "Stage3D". */
export const LAUNCH: readonly AssetRow[] = [
  {
    path: 'scene/Launch',
    type: 'cc.SceneAsset',
    write: (writer, _find, path) =>
      writer.scene(path, [plain('Stage3D'), canvas(), node('Main', { components: [component('Main')] })]),
  },
];

/**
 * The children come from a function, since their sprites need `find`, which is there only once the
 * row is written. Scripts go on the root, in the order given.
 */
const view = (
  name: string,
  children: (find: Find) => readonly AssetObject[],
  scripts: readonly string[] = [],
): AssetRow => ({
  path: `scene/prefab/${name}`,
  type: 'cc.Prefab',
  write: (writer, find, path) =>
    writer.prefab(
      path,
      node(name, { size: SCREEN, components: scripts.map((script) => component(script)), children: children(find) }),
    ),
});

/**
 * The sprite is set after `place` is spread, so components passed in `place` would be lost.
 */
const picture = (name: string, asset: M7011AssetRef, place: Parameters<typeof node>[1] = {}): AssetObject =>
  node(name, { ...place, components: [sprite(elsewhere(asset, 'cc.SpriteFrame'))] });

/**
 * The picture takes the size of its node rather than its own, so one drawing can serve nodes of
 * several sizes.
 */
const shown = (find: Find, frame: string) => sprite(find('cc.SpriteFrame', frame), { stretched: true });

/** Wider than any window, so that nothing shows beside it. */
const backdrop = () => picture('Backdrop', MIRROR7011_PREVIEW_ASSETS.background, { scale: 1.6 });

/** A place for what one part of the game shows. The part's component finds it by itself. */
const layer = (name: string, script = `${name}Component`): AssetObject =>
  node(name, { size: SCREEN, components: [component(script)] });

// ── The battle ───────────────────────────────────────────────────────────────────────────────────────────────────────

/** In the sea, the nearest last. */
const IN_SPACE: Readonly<Record<string, readonly string[]>> = {
  FloorLayer: [],
  SymbolLayer: ['SymbolLayerComponent', 'TargetLayerComponent'],
  Fort3DLayer: ['FortLayerComponent'],
  BulletLayer: ['BulletLayerComponent'],
  Effect3DLayer: ['Effect3DLayerComponent'],
  Coin3DLayer: ['Coin3DLayerComponent'],
  Performance3DLayer: ['Performance3DLayerComponent'],
};

/** Where the battle's parts with a depth are. It takes its place in the scene, beside the canvas. */
const stage = (): AssetObject => {
  // The order of IN_SPACE carries over to the children. The fort layer also gets one node for each
  // seat, named by the seat's index from fort0 on; a new order of seats would therefore move the
  // names to other places.
  const layers = Object.entries(IN_SPACE).map(([name, scripts]) =>
    plain(name, {
      components: scripts.map((script) => component(script)),
      children:
        name === 'Fort3DLayer'
          ? MIRROR7011_SEATS.map(({ x, y, z }, seat) => plain(`fort${seat}`, { at: [x, y, z] }))
          : [],
    }),
  );
  const background = plain('BackgroundLayer', {
    at: BACKGROUND,
    components: [
      component('BattleBackgroundLayerComponent', {
        across: vec3(...BACKGROUND_SIZE.across),
        up: vec3(...BACKGROUND_SIZE.up),
      }),
    ],
    children: [plain('Background', { components: [component('BackgroundShakeComponent')] })],
  });
  // Off at the start, so that it costs nothing until a bonus game turns it on. With priority 30 it
  // then draws over the flat screen's 20.
  const bonusCamera = seaCamera('Bonus3DCamera', { visibility: BONUS_3D, priority: BONUS, enabled: false });
  // Sees every layer except the flat screen and the bonus games, which have cameras of their own.
  // Without the inverted mask they would be drawn a second time, in the sea. The shake script sits
  // on the parent, so both cameras move together.
  const eyes = plain('3DCameraNode', {
    components: [component('CameraShakeComponent')],
    children: [seaCamera('3DCamera', { visibility: ~(LAYERS.UI_2D | BONUS_3D) }), bonusCamera],
  });
  const bowls = bowlsLayer();
  const bonus = plain('Bonus3DLayer', { components: [component('Bonus3DLayerComponent')] });
  const whole = plain('Stage3D', {
    components: [component('Stage3DLayerComponent')],
    children: [eyes, background, bubbleLayer(), ...layers, bowls, bonus],
  });
  // The order matters: `bonus` hangs inside `whole`, so its own layer has to be set last. The
  // other way round it would end on UI_3D, where the sea's camera shows it and the bonus camera
  // doesn't.
  onLayer(whole, LAYERS.UI_3D);
  onLayer(bonus, BONUS_3D);
  return whole;
};

/**
 * The stem of a path: the words are drawn once for each language, and demoLayer takes the picture
 * that ends in _cn.
 */
const DEMO = 'battle/2d/texture/Demo';
/**
 * Drawn once at 5 by 20 and stretched to heights of 8, 12, 16 and 20. The signal lowers each bar
 * by half of what it lacks, (8 - 20) / 2 = -6 for the first, so that all four stand on the same
 * line at -10.
 */
const BAR = 'battle/2d/texture/SignalBar';

const signs: readonly Row[] = [
  ...spoken(DEMO, [120, 40], { cn: '试玩模式', en: 'DEMO' }, { size: 26 }),
  drawn(BAR, [5, 20], (pen, { w, h }) => {
    pen.fillStyle = '#7dffb0';
    roundBox(pen, { x: 0, y: 0, w, h }, 2);
    pen.fill();
  }),
];

/** Says that nothing is played for money. */
const demoLayer = (find: Find): AssetObject => {
  // The same object is the script's field and the layer's child, so the field points at the very
  // node that is shown. It stays hidden until something makes it active.
  const mark = node('Demo', { active: false, size: [120, 40], components: [shown(find, `${DEMO}_cn`)] });
  return node('DemoLayer', {
    size: SCREEN,
    components: [component('DemoLayerComponent', { demo: mark })],
    children: [mark],
  });
};

/** How good the line is. */
const signal = (find: Find): AssetObject =>
  node('NetworkSignal', {
    at: [738, 300],
    components: [component('NetworkSignalComponent')],
    children: [8, 12, 16, 20].map((height, i) =>
      node(`Bar${i + 1}`, {
        at: [i * 7, (height - 20) / 2],
        size: [5, height],
        opacity: 190,
        components: [shown(find, BAR)],
      }),
    ),
  });

/** On the flat screen, the uppermost last. */
const onScreen = (find: Find): readonly AssetObject[] => [
  layer('AttackTouchLayer'),
  layer('AttackLockSignLayer'),
  layer('AttackLockSignUpLayer'),
  layer('AttackFireSignLayer'),
  layer('EffectLayer'),
  layer('CoinLayer'),
  layer('ScoreLayer'),
  layer('CriticalLayer'),
  layer('MedalLayer'),
  layer('BulletCountLayer'),
  layer('BulletTipLayer'),
  layer('BetInfoLayer'),
  layer('BetControlLayer'),
  layer('AttackButtonLayer'),
  layer('AIInfoLayer'),
  layer('PlayerInfoLayer'),
  // Between the bowl and the jackpots.
  node('LogoLayer', { at: [-344, 272], scale: 0.2, components: [component('LogoLayerComponent')] }),
  // Below boards: what a player reads or picks there is never covered.
  layer('SceneBillboardLayer'),
  layer('BillboardLayer'),
  layer('BroadcastLayer'),
  node('PerformanceMaskLayer', {
    size: [SCREEN[0] * 2, SCREEN[1] * 2],
    components: [component('PerformanceMaskLayerComponent'), shown(find, MASK)],
  }),
  layer('PerformanceLayer'),
  layer('BonusLayer'),
  layer('JackpotLayer'),
  demoLayer(find),
  signal(find),
  layer('ScoreToggleLayer'),
  layer('WalletLayer'),
  grow(BATTLE_LAYERS.drawer, find),
  // The menu and its way out stay within reach.
  grow(BATTLE_LAYERS.selector, find),
  grow(BATTLE_LAYERS.option, find),
  layer('AIMenuLayer'),
  layer('JackpotRankLayer'),
  layer('JuBaoPenLockLayer'),
  layer('BazookaLockLayer'),
  layer('PatcherLayer'),
  layer('CampaignLayer'),
  grow(HELP_LAYERS.battle, find),
  grow(BATTLE_LAYERS.guide, find),
  layer('FullScreenLayer'),
];

/**
 * A view stands in the batch for which `screens` draws its pictures: Loading_Frame in batch0,
 * Lobby_Veil in batch1, Guide_Veil in batch2. Keep this when a layer moves from one view to
 * another.
 */
export const scenes: ClientArt = {
  batch0: [view('LoadingView', (find) => [grow(LOADING_LAYER, find)])],
  batch1: [
    view('LobbyView', (find) => [
      backdrop(),
      ...LOBBY_LAYERS.map((each) => grow(each, find)),
      grow(HELP_LAYERS.lobby, find),
    ]),
  ],
  batch2: [
    ...signs,
    view('BattleView', (find) => [stage(), ...onScreen(find)], ['BattleLayerComponent', 'ViewFadeComponent']),
    view('TransitionsB2BView', (find) => [backdrop(), grow(LEAVING, find)]),
  ],
};
