import { startedStage } from '../../../../client/src/platform/RuntimeHost';
import { SafeAreaProbe } from '../../../../client/src/ui/SafeAreaProbe';
import type { ShellClass } from '../native-shell';

/** Measures the screen as it stands before the player: an upright window shows the stage on its side. */
export class PageInsets implements ShellClass {
  private readonly probe = new SafeAreaProbe();

  call(method: string): unknown {
    const stage = startedStage();
    if (method !== 'snapshot' || !stage) return '';
    const { left = 0, right = 0, top = 0, bottom = 0 } = this.probe.insets(stage.turn);
    return [stage.width, stage.height, left, right, top, bottom].join(',');
  }
}
