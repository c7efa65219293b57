/** All that a bowl can show, from empty to full, open and back. */
const CLIPS = [
  'IDLE_LV1',
  ...Array.from({ length: 7 }, (_, level) => [`UP_LV${level + 2}`, `IDLE_LV${level + 2}`]).flat(),
  'WIN_BONUS',
  'IN_LV1',
  'IDLE_LV1',
];

/** Shows developers the clips of the bowls, one after the other. */
export class TestRun {
  private step: number | undefined;

  constructor(
    private readonly play: (clip: string, ended: () => void) => void,
    /** The bowls go back to what they were. */
    private readonly done: () => void,
  ) {}

  get isPlaying(): boolean {
    return this.step !== undefined;
  }

  start(): void {
    if (this.isPlaying) return console.warn('[JuBaoPenTestSequenceManager] Sequence is already playing');
    this.show(0);
  }

  stop(): void {
    if (!this.isPlaying) return;
    this.step = undefined;
    this.done();
  }

  private show(step: number): void {
    const clip = CLIPS[step];
    if (clip === undefined) return this.stop();
    this.step = step;
    this.play(clip, () => {
      if (this.step === step) this.show(step + 1);
    });
  }
}
