const STYLE = `position:absolute;z-index:1;top:max(16px,env(safe-area-inset-top));
  right:max(16px,env(safe-area-inset-right));min-width:88px;min-height:44px;padding:0 16px;border:1px solid #9fd4ea;
  border-radius:10px;font:inherit;font-size:18px;color:#f3f5ee;background:#0b3f60e6;cursor:pointer;`;

/** The way out of whatever covers the page. Its style is its own: the app's views have no style sheet for it. */
export function cornerButton(caption: string, press: () => void): HTMLButtonElement {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = caption;
  button.style.cssText = STYLE;
  button.addEventListener('click', press);
  return button;
}
