/*
 * Plays whole prize boards on a real engine scene, from a server record to the final callback. The
 * bare imports run the modules that define the boards, and open then looks a board up by its class
 * name. Prefabs are replaced by bare node trees from ART, so a test can find nodes by name, send
 * them touches, advance the engine with pass and read labels and active flags. The shared done
 * mock counts how often the board has ended.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { director, Graphics, Label, Mask, Node, Scene, UITransform, Vec3 } from '../../../../../hosted/engine';
import { classNamed, type Constructor } from '../../../../../hosted/engine/class-registry';
import { Facade } from '../../../../shared/mvc';
import { ScratchComponent } from '../../../room/specials/ScratchComponent';
import { BundleUrlEnum } from '../assets/events';
import type { PoolComponent } from '../battle/entities/ObjectPool';
import { FeatureProxy } from '../battle/feature/FeatureProxy';
import { FortProxy } from '../battle/forts/FortProxy';
import { PhaseBonusProxy } from '../effects/shows/bonus-bundles';
import { DataProxy } from '../host/DataProxy';
import { PrefabTableEnum } from '../tables/records';
import { TableProxy } from '../tables/TableProxy';
import { CanvasUtil } from '../util/CanvasUtil';
import { TolmoUtil } from '../util/TolmoUtil';
import './auto/boards';
import './draws';
import './scratch/cards';
import './wheels';

/**
 * A leaf 'label' becomes a node with a Label and 'cover' one that can be scratched, while {} is an
 * empty node that matters just for its name and its active flag.
 */
type Tree = { readonly [name: string]: Tree | 'label' | 'cover' };

const grow = (name: string, tree: Tree[string]): Node => {
  const node = new Node(name);
  if (tree === 'label') node.addComponent(Label);
  else if (tree === 'cover') {
    // The width matters to the card test, whose strokes run from -45 to 45 across these 100 units.
    node.addComponent(UITransform).setContentSize(100, 40);
    node.addComponent(Mask);
    node.addComponent(Graphics);
    node.addComponent(ScratchComponent);
  } else for (const [child, below] of Object.entries(tree)) node.addChild(grow(child, below));
  return node;
};
/**
 * Names count from 01, as in GoldenPocket_01 to GoldenPocket_05, while records count pockets from
 * 0. The copies share one tree object, which does no harm because grow makes new nodes for each.
 */
const numbered = (count: number, name: string, tree: Tree): Tree =>
  Object.fromEntries(Array.from({ length: count }, (_, i) => [`${name}${String(i + 1).padStart(2, '0')}`, tree]));

const JACKPOTS = { JP_Mini: {}, JP_Major: {}, JP_Grand: {} };
const GOLDEN_POCKETS: Tree = {
  ...numbered(5, 'GoldenPocket_', { Touch_Button: {} }),
  ...numbered(5, 'Bonus_RedPocket_Score_', { Marks: JACKPOTS, FNT: 'label' }),
  House: { GoldenHouse: 'label' },
};
const ART: Readonly<Record<string, Tree>> = {
  GoldDrawMain: GOLDEN_POCKETS,
  GoldDrawMainOther: GOLDEN_POCKETS,
  // What is above the pockets has the same name as the plate below them.
  GoldDrawHouse: { House: { Bonus_RedPocket_Select_MSG: {} } },
  ScratchCard03: {
    ...Object.fromEntries(
      Array.from({ length: 8 }, (_, i) => [`Points_${i}`, { Amount: 'label', ScratchCard_Select: {} }]),
    ),
    Mask_Touch: { Mask: 'cover' },
    Mask_EX_Touch: { Mask_EX: 'cover' },
    ScratchCard_Button: { ScratchCard_Sprite: {} },
  },
  RouletteWheel: {
    ...numbered(10, 'Bonus_Wheel_Board_', {
      Board: { Board_G: {}, Board_G_JP: {}, Board_B: {}, Board_R: {} },
      Reward_FNT: { FNT_G: 'label', FNT_Y: 'label', FNT_B: 'label' },
      Reward_JP: { Reward_Mini: {}, Reward_Major: {} },
    }),
    TotalScore: 'label',
  },
  BoardWin: { Bonus_Grand: 'label', Bonus_TotalWin: 'label' },
};

let scene: Scene;

beforeEach(() => {
  director.runScene((scene = new Scene()));
  const store = new TableProxy();
  // Prefabs with WinBoard in their name all get the one BoardWin tree, which holds both labels. A
  // name that ART doesn't list becomes an empty node.
  store.obj = {
    Prefab: Object.entries(PrefabTableEnum).map(([name, id]) => ({
      id,
      prefabName: name.includes('WinBoard') ? 'BoardWin' : name,
    })),
    Spine: [],
    Medal: [{ id: 1, otherScale: 0.5 }],
  };
  store.injectData();
  const bundles = new PhaseBonusProxy();
  bundles.completeMap[BundleUrlEnum.BONUS_1] = true;
  for (const proxy of [store, new DataProxy(), bundles, new FeatureProxy()]) Facade.getInstance().registerProxy(proxy);
  // Nothing has clips here: whatever is played is over in the next frame.
  vi.spyOn(TolmoUtil, 'createPrefabNode').mockImplementation((name) => grow(name, ART[name] ?? {}));
  // Board.tell reports an element that throws through console.error and carries on, so take this
  // line out to see such errors while looking into a failing test.
  vi.spyOn(console, 'error').mockReturnValue();
});

const done = vi.fn<() => void>();

function open(name: string, extra: object): Node {
  // The mock is shared by the whole module, so calls from the board before would otherwise be
  // counted.
  done.mockClear();
  const node = new Node(name);
  const board = node.addComponent(classNamed(name) as Constructor<PoolComponent>);
  // Replaced before reuse starts the play, so that no ending is missed.
  vi.spyOn(board, 'onComplete').mockImplementation(done);
  board.reuse({ tableEntityID: 1, extra });
  scene.addChild(node);
  return node;
}

/**
 * Time passes in frames of 0.1 seconds, so pass(0.3) is three ticks. Clips and timers get the
 * frames in between that a single long tick would not give them.
 */
const pass = (seconds: number) => {
  for (let i = 0; i < seconds * 10; i++) director.tick(0.1);
};
/**
 * A name is looked for anywhere below the one before it, so a path may leave out levels:
 * GoldenHouse is found without naming House. A name that isn't there makes the test throw at the
 * next use.
 */
const part = (board: Node, path: string) => path.split('/').reduce<Node>((node, name) => node.findByName(name)!, board);
const text = (board: Node, path: string) => part(board, path).getComponentInChildren(Label)!.string;
/**
 * Looks at direct children and their own flags, not at whether a parent is hidden.
 */
const seen = (node: Node) => node.children.filter(({ active }) => active).map(({ name }) => name);

/**
 * Amounts are in thousandths of what is shown: 170_000 reads as "170" on the labels.
 */
const WON = {
  totalWin: 170_000,
  odds: 20,
  grandFlag: false,
  grandWin: 0,
  multiplierFlag: true,
  multiplierShowList: [2],
};

test('each golden pocket holds the prize of the pick that opens it, and grows with it', () => {
  // A row is a stage of the growth and a column is a pick. The second pick is a jackpot whichever
  // pocket it opens, and the third goes from 40 to 80.
  const drawList = [
    ['20000', 'major', '40000'],
    ['40000', 'major*2', '80000'],
  ];
  // The board adds its picks to this very array, so the test can read them from here.
  const clickedList: number[] = [];
  const board = open('GoldDrawComponent', {
    ...WON,
    drawList,
    clickedList,
    awardList: [0, 1, 2],
    totalWinRunningList: [40_000, 90_000, 170_000],
  });
  const touch = (pocket: number) => {
    part(board, `GoldenPocket_0${pocket + 1}/Touch_Button`).emit(Node.EventType.TOUCH_END);
    // Long enough for the click's clip to end and the next round to begin; a touch before that
    // would be refused.
    pass(0.3);
  };
  // Not before the board has opened.
  part(board, 'GoldenPocket_02/Touch_Button').emit(Node.EventType.TOUCH_END);
  pass(0.5);
  touch(4);
  // An open one can't be opened again.
  touch(4);
  touch(0);
  expect(clickedList).toEqual([4, 0]);
  // Pocket 5 was opened first, so it takes column 0 of the first row, 20000.
  expect(text(board, 'Bonus_RedPocket_Score_05')).toBe('20');
  expect(seen(part(board, 'Bonus_RedPocket_Score_01/Marks'))).toEqual(['JP_Major']);
  expect(done).not.toHaveBeenCalled();
  touch(2);
  pass(1);
  expect(text(board, 'Bonus_RedPocket_Score_03')).toBe('80');
  pass(10);
  expect(text(board, 'GoldenHouse')).toBe('170');
  expect(text(board, 'Bonus_TotalWin')).toBe('170');
  expect(done).toHaveBeenCalledTimes(1);
});

test('a wheel waits for the player, and shows what its pockets have grown to', () => {
  // Just the first entry differs between the rows. The other numbers sit on both sides of the
  // changes of lettering: 600 is FNT_G, 599 and 81 are FNT_Y, and 80 is FNT_B.
  const row = (first: string) => [first, '600', '599', '81', '80', 'GRAND', '5', '5', '5', '5'];
  const board = open('RouletteComponent', {
    ...WON,
    multiplierShowList: [2, 3],
    wheelList: [row('10'), row('20'), row('mini')],
    pointerStopIndex: 1,
  });
  // A minute without a touch must not spin the wheel, as enableAI is off.
  pass(60);
  expect(done).not.toHaveBeenCalled();
  expect(text(board, 'Bonus_Wheel_Board_01')).toBe('10X');
  const letters = ['02', '03', '04', '05'].map((pocket) => seen(part(board, `Bonus_Wheel_Board_${pocket}/Reward_FNT`)));
  expect(letters.flat()).toEqual(['FNT_G', 'FNT_Y', 'FNT_Y', 'FNT_B']);
  expect(seen(part(board, 'Bonus_Wheel_Board_06/Board'))).toEqual(['Board_R']);
  part(board, 'RouletteWheel').emit(Node.EventType.TOUCH_END);
  pass(15);
  expect(seen(part(board, 'Bonus_Wheel_Board_01/Reward_JP'))).toEqual(['Reward_Mini']);
  expect(text(board, 'TotalScore')).toBe('170');
  expect(done).toHaveBeenCalledTimes(1);
});

test("another player's board opens its pockets by itself, and ends without its skeletons", () => {
  // With its centre at 0, a canvas 1564 wide ends at 782, so a place at x 700 is near the edge and
  // the board is expected further in.
  vi.spyOn(FortProxy, 'getInstance').mockReturnValue({ getPlace: () => new Node() } as unknown as FortProxy);
  vi.spyOn(CanvasUtil, 'getVecPosition').mockReturnValue(new Vec3(700, -200, 0));
  vi.spyOn(CanvasUtil, 'getCanvasUITransform').mockReturnValue({ width: 1564 } as UITransform);
  const clickedList: number[] = [];
  const drawList = [
    ['20000', 'major', '40000'],
    ['40000', 'major*2', '80000'],
  ];
  const board = open('AutoGoldDrawComponent', {
    ...WON,
    drawList,
    clickedList,
    drawOrder: [3, 0, 4],
    awardList: [0, 1, 2],
  });
  expect(board.position.x).toBeLessThan(700);
  pass(15);
  // Without any touch the pockets open in drawOrder. Pocket 5 comes third, so it shows the third
  // column after growth, 80000.
  expect(clickedList).toEqual([3, 0, 4]);
  expect(text(board, 'Bonus_RedPocket_Score_05')).toBe('80');
  expect(text(board, 'GoldenHouse')).toBe('170');
  expect(done).toHaveBeenCalledTimes(1);
});

test('a critical card is over when both its covers are open', () => {
  // Awards 4 and 1 are 6000 and 3000, which make 9000, and times 5 that is 45_000.
  const board = open('ScratchCardComponent', {
    cardType: 3,
    scratchedAwards: ['200', '3000', '400', '500', '6000', '700', '800', '900'],
    awardIndex: [4, 1],
    winWithoutMultiplier: 9000,
    multiplier: 5,
    totalWin: 45_000,
  });
  // Indices come out in ascending order, whatever the order in awardIndex.
  const marked = () => [0, 1, 2, 3, 4, 5, 6, 7].filter((i) => part(board, `Points_${i}/ScratchCard_Select`).active);
  const touch = (type: string, x = 0) => part(board, 'Mask_Touch').emit(type, { point: { x, y: 0 }, stop() {} });
  pass(1);
  touch(Node.EventType.TOUCH_START);
  // From the middle to the left is less than half of the cover, which must not open it. The stroke
  // back to 45 crosses nearly the whole width.
  touch(Node.EventType.TOUCH_MOVE, -45);
  pass(1);
  expect(marked()).toEqual([]);
  touch(Node.EventType.TOUCH_MOVE, 45);
  pass(0.5);
  expect(marked()).toEqual([4]);
  // No touch is sent to the second cover; its award is marked in this time all the same, and the
  // card then still waits for its button.
  pass(30);
  expect(marked()).toEqual([1, 4]);
  expect(done).not.toHaveBeenCalled();
  part(board, 'ScratchCard_Sprite').emit(Node.EventType.TOUCH_END);
  pass(1);
  expect(done).toHaveBeenCalledTimes(1);
});

const PLAIN = { ...WON, multiplierFlag: false, multiplierShowList: [] };
test.each([
  ['GoldDrawComponent', { ...PLAIN, drawList: [['20000', '40000']], clickedList: [], awardList: [0, 1] }],
  ['RouletteComponent', { ...PLAIN, wheelList: [['10', '600', '80']], pointerStopIndex: 1 }],
  ['ScratchCardComponent', { cardType: 3, scratchedAwards: ['200'], awardIndex: [0], multiplier: 5, totalWin: 1000 }],
])('%s plays by itself for a player whose cannon does so too', (name, record) => {
  FeatureProxy.getInstance().enableAI = true;
  open(name, record);
  // 10 seconds is short of the 12 that a board leaves an idle player, so nothing may have ended
  // yet.
  pass(10);
  expect(done).not.toHaveBeenCalled();
  pass(30);
  expect(done).toHaveBeenCalledTimes(1);
});
