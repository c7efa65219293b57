/*
 * Checks both directions between game and page with the real proxies and mediators registered, so
 * that a notification runs the whole way to the state or the global function it ends in.
 */
import { expect, test, vi } from 'vitest';
import { registerModules } from '../framework/modules';
import { notify } from '../framework/mvc';
import { SoundEvent } from '../effects/sound/events';
import { SoundMediator, SoundProxy } from '../effects/sound/SoundProxy';
import { WebEvent } from './events';
import { WebMediator } from './WebMediator';
import { WebProxy } from './WebProxy';

test('the page knows whether the game is heard, whoever has switched it', () => {
  registerModules({
    sound: { proxy: SoundProxy, mediator: SoundMediator },
    web: { proxy: WebProxy, mediator: WebMediator },
  });
  const page = WebProxy.getInstance();
  notify(SoundEvent.SWITCH);
  expect(page.isSoundOff()).toBe(true);
  // This call doesn't set the flag itself. It goes through the sound module, whose answer comes
  // back to the proxy by `onSoundSwitched`.
  page.onCloseSound(true);
  expect(page.isSoundOff()).toBe(false);
  page.onCloseSound(false);
  expect(page.isSoundOff()).toBe(true);
});

test('the page is told the kind of a frame, and its address', () => {
  const openFrame = vi.fn();
  vi.stubGlobal('openFrame', openFrame);
  registerModules({ web: { proxy: WebProxy, mediator: WebMediator } });
  notify(WebEvent.OPEN_FRAME, [1, 'https://campaign']);
  expect(openFrame).toHaveBeenCalledExactlyOnceWith(1, 'https://campaign');
});
