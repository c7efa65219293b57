import { isRecord } from '../../src/primitives';
import { addToPage, pageElement } from './page';
import { CAPTURE_TEST } from './texts';

const ID = 'capture-qa-badge';
const STYLE = `position:fixed;top:0;left:50%;transform:translateX(-50%);z-index:2147483000;max-width:95%;padding:4px 14px;
  box-sizing:border-box;overflow:hidden;text-overflow:ellipsis;white-space:nowrap;pointer-events:none;font-size:14px;
  color:#231500;background:#ffdb72;border-radius:0 0 10px 10px;`;

/** Tells players of a test group that every hit captures. Without a record the badge goes; one it can't read changes nothing. */
export function setCaptureQaBadge(info: unknown): void {
  if (!info) return pageElement(ID)?.remove();
  const isTest = isRecord(info) && info.mode === 'confirmed-hit-capture' && isTestGroup(info.group);
  const badge = isTest && !pageElement(ID) ? addToPage(ID) : undefined;
  if (!badge) return;
  badge.style.cssText = STYLE;
  badge.setAttribute('role', 'status');
  badge.textContent = CAPTURE_TEST;
}

const isTestGroup = (group: unknown): boolean => typeof group === 'string' && /^fxqa_[a-z0-9_]{4,40}$/.test(group);
