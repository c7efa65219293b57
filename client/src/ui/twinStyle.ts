export const TWIN_CLASS = 'tidewyn-accessible-button';

/** The player sees the canvas button through its twin; only the keyboard's focus shows. */
const RULES = [
  `.${TWIN_CLASS} {
    all: unset;
    position: fixed;
    box-sizing: border-box;
    overflow: hidden;
    color: transparent;
    font-size: 1px;
    cursor: pointer;
    user-select: none;
    -webkit-user-select: none;
    -webkit-tap-highlight-color: transparent;
    forced-color-adjust: none;
    border-radius: 10px;
  }`,
  `.${TWIN_CLASS}:disabled { cursor: default; }`,
  `.${TWIN_CLASS}:focus-visible { outline: 3px solid #ffe08a; box-shadow: 0 0 0 5px #0c1824; }`,
];

let isAdded = false;

/** Adds the rules to the page once, in ways that a strict page allows as well. */
export function ensureFocusStyle(): void {
  if (isAdded) return;
  isAdded = true;
  const { adoptedStyleSheets, styleSheets } = document;
  // Safari makes sheets from 16.4 on; before, the page's own one takes the rules.
  // oxlint-disable-next-line no-restricted-globals
  const sheet = adoptedStyleSheets ? new CSSStyleSheet() : styleSheets[0];
  for (const rule of RULES) sheet?.insertRule(rule, sheet.cssRules.length);
  if (adoptedStyleSheets && sheet) adoptedStyleSheets.push(sheet);
}
