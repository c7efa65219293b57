import { describe, expect, test, vi } from 'vitest';
import type { Fields } from '../../../src/primitives';
import { FakeLoader } from '../../vosk-page/testing/FakeLoader';
import { installPelkoCannonDecimalGlyphs, pelkoCannonDigitFrames } from './cannon-glyphs';
import { installPelkoModuleHooks } from './install';
import { disablePelkoPropUnlock } from './prop-unlock';

const OFFLINE = 'VOSK_ORIGINAL_NETWORK_DISABLED';

function hookGame() {
  const loader = new FakeLoader();
  const asked: unknown[][] = [];
  const bindResizeTool = vi.fn();
  const hooks = installPelkoModuleHooks(loader, vi.fn(), vi.fn(), { bindResizeTool });
  // `push` returns the new length, so this both records the request and answers `true`.
  const connect = () => hooks.setController({ request: (route, payload) => asked.push([route, payload]) > 0 });
  return { loader, asked, hooks, connect, bindResizeTool };
}

test('the game asks the page instead of its own server', async () => {
  const { loader, asked, connect } = hookGame();
  class FishGameConnectBase {
    async prepareBeforeConnect() {
      return { lang: '' };
    }
    connect() {}
    sendServer(_route: string, _data?: Fields): unknown {
      return undefined;
    }
  }
  const connection = new (loader.script('FishGameConnectBase', FishGameConnectBase))();
  expect((await connection.prepareBeforeConnect()).lang).toBe('cn');
  expect(() => connection.connect()).toThrow(OFFLINE);
  // There is no controller yet, so this is dropped rather than kept for later: `asked` below holds
  // the spin alone.
  connection.sendServer('early');
  connect();
  // A request without data goes out with an empty record.
  expect([connection.sendServer('fp.fpHandler.Spin'), asked]).toEqual([true, [['fp.fpHandler.Spin', {}]]]);
});

test('the game’s utilities keep to the page, and its way out leads to the client', () => {
  const { loader, asked, connect } = hookGame();
  const general: Record<string, () => unknown> = { isLocalTesting: () => true };
  const analyze = vi.fn();
  const util = loader.script('index', { general, analytic: { analyze } });
  // The hook has added `exit`, which the record above lacks. Before `connect` it asks for nothing,
  // so one `LeaveRoom` is expected from two calls.
  general.exit!();
  connect();
  general.exit!();
  util.analytic.analyze();
  expect([general.isLocalTesting!(), general.getCookie!(), asked]).toEqual([
    false,
    null,
    [['fp.fpHandler.LeaveRoom', {}]],
  ]);
  expect(general.loginWithDemo).toThrow(OFFLINE);
  expect(analyze).not.toHaveBeenCalled();
});

test('its debugging and its lobby are off, its sounds have their folder', () => {
  const { loader, bindResizeTool } = hookGame();
  const play = vi.fn();
  // One body for several modules: which of its methods change depends on the name it registers
  // under.
  class Script {
    connect(): unknown {
      return 'own';
    }
    lobbySetPlayerRoom(): unknown {
      return 'own';
    }
    play(key: string, volume: number) {
      play(key, volume);
    }
  }
  // A new subclass for each name keeps the changes apart. With a shared class, the `connect`
  // switched off for `connector` would also fail for `connector2`.
  const script = (name: string) => new (loader.script(name, class extends Script {}))();
  expect(() => script('connector').connect()).toThrow(OFFLINE);
  // `Script` has no such method; the hook puts it there all the same.
  expect(() => (script('FishVM') as unknown as { localDebugMode(): void }).localDebugMode()).toThrow(OFFLINE);
  expect([script('Fish1GuisSystemView').lobbySetPlayerRoom(), script('connector2').connect()]).toEqual([
    undefined,
    'own',
  ]);
  const sounds = script('SoundsManager');
  sounds.play('bigfishkill-1', 2);
  sounds.play('button', 3);
  expect(play.mock.calls).toEqual([
    ['sounds/bigfishkill-1', 2],
    ['button', 3],
  ]);
  // Registering is enough: the class goes to the viewport as soon as the module is there.
  script('ResizeTool');
  expect(bindResizeTool).toHaveBeenCalledTimes(1);
});

describe('the digits on the cannons', () => {
  const frame = (name: string, width = 10) => ({ name, originalSize: { width, height: 10 } });
  const digits = (prefix: string) => Array.from({ length: 10 }, (_, digit) => frame(prefix + digit));
  // The cannon's set lacks both symbols, the chosen one's only the comma, so the two borrow
  // differently.
  const atlas = [
    ...digits('num_cannon_'),
    ...digits('num_choose_'),
    frame('num_choose_point'),
    frame('num_score_comma'),
    frame('num_score_point'),
  ];
  class LoadingResManager {
    getSpriteFrames(prefix: string) {
      return atlas.filter(({ name }) => name.startsWith(prefix));
    }
  }
  // Names what was added: the manager's own filter never returns a score frame for a cannon's
  // prefix.
  const borrowed = (prefix: string) =>
    new LoadingResManager().getSpriteFrames(prefix).flatMap(({ name }) => (name.startsWith('num_score') ? [name] : []));

  test('borrow what they lack from the score’s, as long as anybody wants it', () => {
    // Two users of the same class, hence one wrapper with a count of 2.
    const ends = [1, 2].map(() => installPelkoCannonDecimalGlyphs(LoadingResManager));
    expect(borrowed('num_cannon_')).toEqual(['num_score_comma', 'num_score_point']);
    expect(borrowed('num_choose_')).toEqual(['num_score_comma']);
    ends[0]!();
    // Ending twice counts once. Otherwise the count would fall from 2 to 0 here and the second
    // user would lose the glyphs.
    ends[0]!();
    expect(borrowed('num_cannon_')).toHaveLength(2);
    ends[1]!();
    expect(borrowed('num_cannon_')).toEqual([]);
  });

  test('are complete or not drawn', () => {
    // `with` copies the list, so the other digits stay good and the one of width 0 is to blame.
    const frames = digits('num_cannon_').with(4, frame('num_cannon_4', 0));
    expect(() => pelkoCannonDigitFrames('num_cannon_', frames, atlas)).toThrow('PELKO_CANNON_GLYPH:num_cannon_4');
    // The same faulty list passes under another prefix, as the very same array: other digits are
    // neither checked nor copied.
    expect(pelkoCannonDigitFrames('num_big_', frames, atlas)).toBe(frames);
  });
});

test('the page’s flag stays as the game needs it', () => {
  const page = { __propFix: 0 };
  disablePelkoPropUnlock(page);
  // The first call has fixed the flag at 1. The second finds it locked with a value that will do
  // and leaves it, where defining it anew with other attributes would throw.
  disablePelkoPropUnlock(page);
  expect(Object.getOwnPropertyDescriptor(page, '__propFix')).toMatchObject({ value: 1, writable: false });
  // Frozen at 0, the flag can no longer be set, so the conflict is reported instead of passed
  // over.
  expect(() => disablePelkoPropUnlock(Object.freeze({ __propFix: 0 }))).toThrow('PELKO_PROP_GUARD_CONFLICT');
});
