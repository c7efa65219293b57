import { startedStage } from '../../../client/src/platform/RuntimeHost';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { AccessibleButton } from '../../../client/src/ui/AccessibleButton';
import { sound } from '../../../engine/index';
import { requireValue } from '../../src/primitives';
import { onEscape, onEscapeInPage } from '../hall/escape';
import type { PageMessage } from '../hosts/dialects';
import { isOwnedGameFrameFocus } from '../hosts/frame-focus';
import { LoadingLayer } from '../hosts/LoadingLayer';
import { offerCancel } from '../hosts/offer-cancel';
import type { RoomPageHost } from '../hosts/RoomPageHost';
import { originalSourcePause } from '../hosts/source-pause';
import { takeAway } from '../hosts/take-away';
import { registry } from '../SubgameAssets';
import { rendererRoute } from '../keel/renderer-route';
import { calls, state } from '../main';
import { showPageFor } from '../main/page';
import { offerWayOn, takeBack } from '../main/status-line';
import { LOADING, RETURNING } from '../main/texts';

/** What the hosted pages' rooms differ in when they open and close. */
export interface PageKind {
  /** Of the element that holds the frame. */
  readonly id: string;
  /** Ends the page's fire. */
  readonly stop?: PageMessage;
  /** Forgets what the bridge has kept of the room. */
  end(): void;
}

interface OpenPage {
  readonly kind: PageKind;
  readonly root: HTMLElement;
  readonly host: RoomPageHost;
  ignoreEscape(): void;
}

/** The player is in one room at a time. */
let open: OpenPage | undefined;
/** Takes the exit of a halted page away. */
let withdrawExit: (() => void) | undefined;
/** Takes the question away whether the player wants to leave. */
let withdrawQuestion: (() => void) | undefined;

/** Makes sure that the game's release holds the page, before anything of a room is begun. */
export const requirePage = (address: string): void => requireValue(registry.holds(address), 'FEATURE_NOT_AVAILABLE');

/** Covers the client with a game's page. */
export function openPage<Host extends RoomPageHost>(kind: PageKind, mount: (root: HTMLElement) => Host): Host {
  const root = document.createElement('div');
  root.id = kind.id;
  // Below the status line and the loading dialog.
  root.style.cssText = 'position:fixed;inset:0;z-index:20;background:#062a44';
  document.body.append(root);
  let host: Host;
  try {
    host = mount(root);
  } catch (error) {
    root.remove();
    throw error;
  }
  const cancel = () => {
    calls.log(RETURNING);
    host.giveUp();
  };
  const escape = () => (state.screen === 'entering' ? cancel() : askToLeave());
  open = { kind, root, host, ignoreEscape: onEscape(escape) };
  onEscapeInPage(host, escape);
  hideClient();
  showLoading(root, host);
  offerCancel(root, host.playable, cancel);
  // The page's own picture takes its place.
  state.entryLoad?.finish();
  return host;
}

/** For whoever finds no exit in the game itself. Asked once more, the question goes away. */
function askToLeave(): void {
  if (state.screen !== 'battle' || withdrawExit) return;
  const withdraw = withdrawQuestion;
  withdrawQuestion = undefined;
  if (withdraw) return withdraw();
  withdrawQuestion = offerWayOn('要离桌返回大厅吗？', '离桌', () => {
    withdrawQuestion = undefined;
    leave();
  });
}

/** Covers the page until there is something to play: each page has other things to show meanwhile, or nothing. */
function showLoading(root: HTMLElement, { playable }: RoomPageHost): void {
  const { sourceId } = rendererRoute(state.currentType!);
  const loading = new LoadingLayer(root, sourceId!, '正在加载');
  // The layer says so itself.
  takeBack(LOADING);
  const clear = () => loading.clear();
  playable.then(clear, clear);
}

function hideClient(): void {
  state.hall?.dispose();
  state.hall = undefined;
  if (state.design) state.design.visible = false;
  startedStage()?.releasePictures();
  showPageFor('room');
  fishingAudio.suspend();
  sound.stopAll();
}

/** The page has started: the player's keys are the game's now. */
export function handOver({ iframe }: RoomPageHost): void {
  calls.log('');
  AccessibleButton.syncAll();
  iframe.focus();
}

export function closePage(): void {
  if (!open) return;
  const { kind, root, host, ignoreEscape } = open;
  open = undefined;
  ignoreEscape();
  withdrawExit?.();
  withdrawQuestion?.();
  withdrawExit = withdrawQuestion = undefined;
  kind.end();
  host.dispose();
  takeAway(root);
}

export function stopPageFire(): void {
  const stop = open?.kind.stop;
  if (stop) open!.host.receive(stop);
}

/**
 * Halts the page's engine while the table stands still, and lets it go on. Its fire ends with that. A halted page answers
 * no press, so the client itself offers the exit meanwhile.
 */
export function pausePage(paused: boolean): void {
  // A page that is halted while it loads would never show its room. The clock ticks on, and halts it then.
  if (paused && state.screen === 'entering') return;
  originalSourcePause(open?.host.iframe, paused);
  if (!open || paused === (withdrawExit !== undefined) || (paused && state.screen !== 'battle')) return;
  if (paused) stopPageFire();
  withdrawExit?.();
  // The exit takes the question's place.
  withdrawQuestion = undefined;
  withdrawExit = paused ? offerWayOn('本桌暂停中，可以先结算离桌。', '离桌', leave) : undefined;
}

const leave = () => void calls.leaveRoom();

/** The player is still in the room, and a page that has stopped or never started may have no button to leave by. */
export function offerToLeave(): void {
  offerWayOn('离桌没有成功，您还在桌上。', '重新离桌', leave);
}

export function cancelLeaving(): void {
  if (open) offerToLeave();
}

/** The game stops firing when the player turns to another window. Moving into its own frame doesn't count. */
export function watchFocus(): void {
  window.addEventListener('blur', () => {
    if (open && !isOwnedGameFrameFocus(document, [open.host.iframe])) stopPageFire();
  });
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) stopPageFire();
  });
}
