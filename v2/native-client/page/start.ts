/*
 * Starts the client in a page: provides a shell where there is none, publishes the status, and
 * puts appScreen on window before main2 runs, so the screen can be read even while the app is
 * starting.
 */
import { isNativeRuntime } from '../../../client/src/platform/RuntimeHost';
import { publishClientStatus } from '../../client/main/client-status';
import { main2 } from '../Main';
import { useNativeShell } from '../shell/native-shell';
import { pageShell } from '../shell/page-shell';
import { appScreen } from './app-screen';

async function start(): Promise<void> {
  // A native shell is there before its page.
  if (!isNativeRuntime()) useNativeShell(await pageShell());
  publishClientStatus();
  Object.assign(window, { appScreen });
  await main2();
}

start().catch((error: unknown) => {
  console.error('捕鱼 Native 启动失败', (error instanceof Error && error.message) || 'START_FAILED');
});
