/* What others win on boards replays by itself, small and silent, beside the winner's cannon. */
import type { Constructor } from '../../../../../../hosted/engine/class-registry';
import { FortProxy } from '../../battle/forts/FortProxy';
import { isBonusBundleReady } from '../../effects/shows/bonus-bundles';
import { BaseFXMedalComponent } from '../../effects/medals';
import { opacityOf } from '../../effects/presentation';
import { SoundEventComponent } from '../../effects/sound/SoundEventComponent';
import { CanvasUtil } from '../../util/CanvasUtil';
import { NumberUtil } from '../../util/numbers';
import { Board, type Phase } from '../board';

interface Replayed<Data> {
  readonly phases: readonly Phase<Data>[];
  readonly build: (board: Board<Data>, record: Data) => void;
  /** From what has come with the hit. */
  readonly recordOf?: (extra: Partial<Data>) => Data;
}

/** Boards keep clear of the cannon, of the screen's edge, and of the buttons at the right one. */
const PLACE = { above: 262, fromLeft: 285, fromRight: 395 };

export const replayedBoard = <Data>({
  phases,
  build,
  recordOf = (extra) => extra as Data,
}: Replayed<Data>): Constructor<BaseFXMedalComponent> =>
  class extends BaseFXMedalComponent {
    private board: Board<Data> | undefined;

    protected override playFX(): void {
      const { row, data, node } = this;
      const fort = FortProxy.getInstance().getPlace(data.seatId);
      // A board that is built before its art has come would stay empty for ever.
      if (!fort || !isBonusBundleReady()) return this.onComplete();
      const record = recordOf(data.extra as Partial<Data>);
      const { x, y } = CanvasUtil.getVecPosition(fort);
      const edge = CanvasUtil.getCanvasUITransform().width / 2;
      node.setPosition(NumberUtil.clamp(x, PLACE.fromLeft - edge, edge - PLACE.fromRight), y + PLACE.above);
      node.setScale(row.otherScale, row.otherScale, 1);
      this.opacity = opacityOf(row, data.isSelf);
      this.board ??= this.make(record);
      this.board.start(record);
    }

    private make(record: Data): Board<Data> {
      const board = new Board<Data>(this, phases, () => this.onComplete());
      build(board, record);
      for (const sounds of this.node.getComponentsInChildren(SoundEventComponent))
        sounds.setPlaySoundCallback(() => {});
      return board;
    }

    protected override onCompleteFX(): void {
      this.board?.stop();
      super.onCompleteFX();
    }
  };
