import type { NetworkQuality } from './bundles';

/** What some browsers know of their line. */
interface Line extends EventTarget {
  readonly effectiveType?: string;
  /** Megabits a second. */
  readonly downlink?: number;
}

const [GOOD, POOR] = [8, 1.5];

function judge({ effectiveType, downlink }: Line): NetworkQuality {
  if ((effectiveType && effectiveType !== '4g') || (downlink !== undefined && downlink < POOR)) return 'POOR';
  return downlink !== undefined && downlink >= GOOD ? 'GOOD' : 'NORMAL';
}

/** How many files may be fetched side by side follows from it. */
export const networkQualityService = {
  currentQuality: 'NORMAL' as NetworkQuality,

  /** Follows the line from now on, where the browser tells of it. */
  startProbe(): void {
    const line = (globalThis.navigator as { connection?: Line } | undefined)?.connection;
    if (!line) return;
    const follow = () => (networkQualityService.currentQuality = judge(line));
    follow();
    line.addEventListener('change', follow);
  },
};
