/** Something that lies open over the hall until the hall closes it. Steps that have waited ask whether it still does. */
export class Overlay {
  private readonly ends: (() => void)[] = [];
  private closed = false;

  get isOpen(): boolean {
    return !this.closed;
  }

  /** What was opened last ends first. */
  onClose(end: () => void): void {
    this.ends.unshift(end);
  }

  close(): void {
    this.closed = true;
    for (const end of this.ends.splice(0)) end();
  }
}
