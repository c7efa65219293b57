/** Frames a second, for developers. */
export class Statistics {
  private element: HTMLElement | undefined;
  private frames = 0;
  private seconds = 0;

  show(visible: boolean): void {
    // Keeps a repeated call from adding a second element.
    if (visible === !!this.element) return;
    this.element?.remove();
    this.element = undefined;
    if (!visible) return;
    const element = document.createElement('output');
    element.style.cssText =
      'position:fixed;left:4px;bottom:4px;z-index:9;color:#fff;font:14px monospace;pointer-events:none';
    this.element = document.body.appendChild(element);
  }

  count(seconds: number): void {
    this.frames++;
    this.seconds += seconds;
    // Averages over at least a second: 30 frames in 1.2 seconds read 25 fps.
    if (this.seconds < 1) return;
    if (this.element) this.element.textContent = `${Math.round(this.frames / this.seconds)} fps`;
    // Starts anew while hidden, too, so a later `show` doesn't average over the hidden time.
    this.frames = this.seconds = 0;
  }
}
