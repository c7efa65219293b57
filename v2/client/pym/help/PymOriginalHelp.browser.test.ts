/*
 * Opens the help dialog on a running stage and reads it back through its labels, its buttons and
 * `evidence`. `open` builds it with stubbed art and spies, and each test awaits `ready` before it
 * checks the pages. One stage and one picture of 8 by 8 serve all tests, so the stage is emptied
 * before each of them.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { assets, Label, startStage, type Stage, type Texture } from '../../../../engine/index';
import { helpFrames } from '../../../src/pym/help-frames';
import { PymOriginalHelp } from './PymOriginalHelp';

let stage: Stage;
let picture: Texture;
beforeAll(async () => {
  stage = await startStage({ autoStart: false });
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 8;
  picture = assets.adopt('help picture', canvas);
});
afterAll(() => stage.destroy());
beforeEach(() => stage.root.destroyChildren());

/**
 * `lacking` names the frames that the art answers with undefined. By default nothing is lacking,
 * loading succeeds at once and there is no catalog.
 */
function open({ lacking = [] as readonly string[], load = async () => {}, catalog = undefined as unknown } = {}) {
  const options = { stopFire: vi.fn(), onError: vi.fn(), onClose: vi.fn(), catalog };
  const art = {
    pack: vi.fn(() => 7001),
    frame: (key: string) =>
      lacking.includes(key) ? undefined : { texture: picture, width: 8, height: 8, offsetX: 0, offsetY: 0 },
    load: vi.fn(load),
    sheets: (names: readonly string[]) => names,
    sound: () => undefined,
  };
  const help = new PymOriginalHelp(stage.root, 7001, options, art);
  const texts = () => [...stage.root.walk()].flatMap((node) => (node instanceof Label && node.text ? [node.text] : []));
  // Finds the node that directly holds a label with exactly this caption. Without one the press
  // throws, so it also proves that the button is there.
  const press = (caption: string) =>
    [...stage.root.walk()]
      .find((node) => node.children.some((child) => child instanceof Label && child.text === caption))!
      .click();
  return { help, texts, press, ...options, ...art };
}

const place = ({ help }: ReturnType<typeof open>) => {
  const { tab, page, pages } = help.evidence();
  return `${tab} ${page}/${pages}`;
};

test('each tab stays at its page, and ends have one way on', async () => {
  const made = open();
  // Chosen before the pictures are ready, the tab must still be the open one afterwards.
  made.help.selectTab(1);
  await made.help.ready;
  expect(place(made)).toBe('payTable 1/7');
  expect(made.texts()).not.toContain('上一页');
  made.press('下一页');
  made.press('下一页');
  made.help.selectTab(3);
  expect([place(made), made.texts().includes('下一页')]).toEqual(['rule 1/1', false]);
  made.help.selectTab(0);
  // Two presses led from page 1 to page 3, and the visit to tab 3 in between must not reset that.
  expect(place(made)).toBe('payTable 3/7');
  // The dots come with the rest.
  expect(made.help.evidence().originalFrames).toContain('Battle_Help_Item01_png');
  expect(made.onError).not.toHaveBeenCalled();
});

test('a page without its picture keeps its text, and the picture is reported once', async () => {
  const made = open({ lacking: ['Battle_Help_GameFeature7_01_png'] });
  await made.help.ready;
  made.help.selectTab(1);
  // Shows the same page a second time: the missing picture is met again, yet the list of errors
  // below must hold a single entry.
  made.help.selectTab(1);
  expect(made.texts()).toEqual(expect.arrayContaining(['冰霜炮', '原版此页图示暂缺；文字说明保留。']));
  expect(made.onError.mock.calls).toMatchObject([
    [{ code: 'PYM_HELP_SOURCE_IMAGE_MISSING', detail: { imageId: 610 } }],
  ]);
});

test('a pack with other pictures leaves a plain window, in which the rules of this server come first', async () => {
  const made = open({ lacking: ['Battle_Help_Board_png', 'Battle_Help_BTN_png', 'Battle_Help_Menu_BTN01_png'] });
  await made.help.ready;
  expect(made.texts()).toContain('本服当前有效规则');
  made.press('特色游戏');
  expect([place(made), made.texts().includes('下一页')]).toEqual(['gameFeature 1/8', true]);
  // Lacking the window's own pictures counts as another kind of pack and not as an error, unlike
  // the single missing picture of a page above.
  expect(made.onError).not.toHaveBeenCalled();
});

test('a pack that has none of the pictures is explained in words, with the prizes of this server', async () => {
  // Nine fish, numbered 0 to 8, are one more than the first page takes, so fish 8 stands alone on
  // page 2.
  const fish = Array.from({ length: 9 }, (_, symbolId) => ({ symbolId, multiple: 2 }));
  const made = open({ lacking: Object.keys(helpFrames(7001)), catalog: { sourceId: 7001, targetRtpBps: 9600, fish } });
  await made.help.ready;
  // Reads the second page of a tab. Its text is known by the empty line between paragraphs.
  const read = (tab: number) => {
    made.help.selectTab(tab);
    made.press('下一页');
    return [place(made), made.texts().find((text) => text.includes('\n\n'))];
  };
  expect([0, 1, 2].map(read)).toEqual([
    ['payTable 2/2', '本服当前鱼种倍率\n\n鱼种8：2倍'],
    ['gameFeature 2/3', expect.stringMatching(/^免费钻头：.*\n\n招财首领：.*\n\n幸运转盘（一）：/s)],
    ['interface 2/3', expect.stringMatching(/^调整炮倍：.*\n\n离桌：.*\n\n音量：/s)],
  ]);
  expect(made.onError).not.toHaveBeenCalled();
});

test('the dialog says so when another pack has come meanwhile, and can still be closed', async () => {
  const made = open();
  // The loading itself succeeds here, so the failure comes from the changed pack alone.
  made.pack.mockReturnValue(7003);
  await made.help.ready;
  expect(made.texts()).toContain('原版帮助资源暂未加载，请关闭后重试。');
  expect(made.onError.mock.calls).toMatchObject([[{ code: 'PYM_HELP_ASSET_LOAD_FAILED' }]]);
  made.press('关闭帮助');
  expect(made.onClose).toHaveBeenCalledTimes(1);
  expect(stage.root.children).toEqual([]);
});

test('this server has rules of its own, at hand before the pages are', async () => {
  const made = open();
  // Pressed before `ready`, the choice must survive the arrival of the pages. With no catalog, the
  // line at the top says that the server's figures aren't provided.
  made.press('查看本服规则');
  await made.help.ready;
  expect(made.texts()).toEqual(
    expect.arrayContaining(['返回原版帮助', '本服当前有效规则', '本服参数暂未提供 · 以下为当前有效规则']),
  );
  made.help.showCurrent(false);
  expect(made.texts()).not.toContain('本服当前有效规则');
});
