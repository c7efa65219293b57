/*
 * Opens the rules dialog, loads the rooms' rules anew each time and shows the lines of the chosen
 * room. Opening and refreshing both go through `load`, which first calls `drop` to end the load
 * before it. `serial` decides whose result may reach the page, and `rows` holds what `render`
 * looks the choice up in. Closing the dialog drops a running load too.
 */
import { requireValue } from '../src/primitives';
import type { Rules, RulesRow } from './keel/rules';
import { READING_RULES, ruleLines } from './rule-lines';

const LIMIT_MS = 8000;
const DOUBLE_CLICK_MS = 500;
/** Of a double tap's second press, in pixels of the page: it may come down beside the button. */
const REACH = 30;

const FAILED = '当前服务未提供规则数据或连接失败。下方常识说明仍可阅读，但不能据此假定个人规则已经启用。请稍后重试。';

/**
 * Serves as option value and as lookup key in `render`, so both sides have to build it here. Of
 * two rows with the same key, the first is found.
 */
const keyOf = ({ productId, roomTypeId }: RulesRow) => `${productId}:${roomTypeId}`;

/**
 * Drives the page's rules dialog. `loadRules` must end with a failure once its signal is raised. Returns what ends the
 * dialog.
 */
export function installRulesDisclosure(
  loadRules: (signal: AbortSignal) => Promise<Rules>,
  page: Pick<Document, 'getElementById' | 'createElement'> = document,
): { dispose(): void } {
  const element = <E extends HTMLElement>(id: string) => {
    const found = page.getElementById(id);
    requireValue(found, 'RULES_UI_MISSING');
    return found as E;
  };
  const open = element<HTMLButtonElement>('open-rules');
  const dialog = element<HTMLDialogElement>('rules-dialog');
  const close = element<HTMLButtonElement>('close-rules');
  const refresh = element<HTMLButtonElement>('refresh-rules');
  const status = element('rules-status');
  const choice = element<HTMLSelectElement>('rules-room');
  const detail = element('rules-detail');

  const life = new AbortController();
  let rows: RulesRow[] = [];
  /** Only the newest load may write. */
  let serial = 0;
  let running: AbortController | undefined;

  function render(): void {
    detail.replaceChildren();
    const row = rows.find((each) => keyOf(each) === choice.value);
    if (row) for (const [label, text] of ruleLines(row)) addLine(label, text);
  }

  function addLine(label: string, text: string): void {
    const term = page.createElement('dt');
    const description = page.createElement('dd');
    term.textContent = label;
    description.textContent = text;
    detail.append(term, description);
  }

  /** On phones the hall's way to another account lies beneath the button: whoever presses it twice must not be logged out. */
  function takeSecondPress(): void {
    const { left, top, right, bottom } = close.getBoundingClientRect();
    // A button of 40 by 40 pixels gets a cover of 100 by 100, with 30 more on each side.
    const [width, height] = [right - left + 2 * REACH, bottom - top + 2 * REACH];
    const cover = page.createElement('div');
    cover.style.cssText = `position:fixed;z-index:9999;left:${left - REACH}px;top:${top - REACH}px;width:${width}px;height:${height}px`;
    // Placed beside the dialog, since anything inside would vanish with it when it closes.
    dialog.after(cover);
    setTimeout(() => cover.remove(), DOUBLE_CLICK_MS);
  }

  // Raising `serial` silences a load even if its answer has already arrived; the abort alone
  // couldn't do that.
  function drop(): void {
    serial += 1;
    running?.abort();
    running = undefined;
  }

  async function load(): Promise<void> {
    drop();
    // Read after `drop`, which has just raised it: this load is current until the next `drop`.
    const own = serial;
    const limit = (running = new AbortController());
    // After 8 seconds the signal makes `loadRules` fail. `serial` is unchanged then, so the
    // failure text is shown.
    const timer = setTimeout(() => limit.abort(), LIMIT_MS);
    const isCurrent = () => own === serial && dialog.open;
    refresh.disabled = true;
    rows = [];
    choice.replaceChildren();
    detail.replaceChildren();
    status.textContent = READING_RULES;
    try {
      const rules = await loadRules(limit.signal);
      if (!isCurrent()) return;
      requireValue(rules.schema === 1 && Array.isArray(rules.rooms), 'RULES_INVALID');
      rows = rules.rooms;
      choice.append(...rows.map((row) => optionOf(row)));
      status.textContent = `服务端规则说明版本 ${rules.revision}；查询时间 ${dateText(rules.at)}。`;
      // Filling the list from code fires no change event, so the first details have to be drawn
      // here.
      render();
    } catch {
      if (!isCurrent()) return;
      // The error may have come after some of the page was filled, so everything is emptied again.
      rows = [];
      choice.replaceChildren();
      detail.replaceChildren();
      status.textContent = FAILED;
    } finally {
      clearTimeout(timer);
      // A load that was replaced must not enable the button while its successor is running.
      if (own === serial) refresh.disabled = false;
    }
  }

  function optionOf(row: RulesRow): HTMLOptionElement {
    const option = page.createElement('option');
    option.value = keyOf(row);
    option.textContent = `${row.productName} / ${row.name}`;
    return option;
  }

  const { signal } = life;
  open.addEventListener(
    'click',
    () => {
      if (!dialog.open) dialog.showModal();
      void load();
    },
    { signal },
  );
  // Enabled once its listener stands, so the page can deliver the button disabled.
  open.disabled = false;
  close.addEventListener(
    'click',
    () => {
      // Must come before `close`: a closed dialog isn't laid out, and its button would measure
      // zero.
      takeSecondPress();
      dialog.close();
    },
    { signal },
  );
  refresh.addEventListener('click', () => void load(), { signal });
  choice.addEventListener('change', render, { signal });
  // This event also follows the Escape key, which doesn't pass through the close button.
  dialog.addEventListener('close', () => {
    drop();
    // The dropped load no longer does this itself, because `serial` has moved on.
    refresh.disabled = false;
    open.focus();
  });

  return {
    dispose() {
      drop();
      dialog.close();
      life.abort();
    },
  };
}

/**
 * Uses the browser's time zone; `h23` writes midnight as 00, not 24.
 */
function dateText(at: number): string {
  return new Date(at).toLocaleString('zh-CN', {
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    second: '2-digit',
    hourCycle: 'h23',
  });
}
