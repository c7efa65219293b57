/*
 * Alternates between a quiet pause and a formation that has the pond to itself. The step either
 * ends a running wave at its set time or starts the next once the pause is over and the pond is
 * free. The pause counts from the end of the last wave, or from the creation of the room.
 */
import type { ServerMs } from '../../../../v2/src/records/authority';
import { VOSK_FORMATIONS } from '../../../../v2/src/vosk/paths/formations';
import { formationPathId } from '../../../../v2/src/vosk/paths/path-table';
import { tell } from '../../../rooms/events';
import type { Room } from '../../../rooms/room';
import { isShown } from '../bonuses';
import { isTaken, release, speciesOf, takePond } from '../newcomers';
import type { TablePart } from '../table';

const BETWEEN_MS = 150_000;
const SHOWN_AFTER_MS = 8000;
/** The client's title plays for so long before the fish show. */
const TITLE_MS = 3000;

/** From time to time all fish leave and a formation comes in their place. Those that are won already fall first. */
export class Waves implements TablePart {
  /**
   * Starts at -1 so that the first wave is formation 0; after the last one it wraps round to 0.
   */
  private formationId = -1;
  private quietSince: ServerMs;
  private endsAt: ServerMs | undefined;

  constructor(private readonly room: Room) {
    this.quietSince = room.now;
  }

  step(now: ServerMs): void {
    const { room } = this;
    if (this.endsAt !== undefined) {
      // Fish in room.prey are promised to bombs still to land, so the wave waits until they are
      // settled before it clears the pond.
      if (now >= this.endsAt) this.finish(now);
    } else if (now >= this.quietSince + this.pauseMs && !isTaken(room, now) && room.prey.size === 0) this.start(now);
  }

  private get pauseMs(): number {
    return isShown(this.room, 'Wave') ? SHOWN_AFTER_MS : BETWEEN_MS;
  }

  private start(at: ServerMs): void {
    const { room } = this;
    const formationId = (this.formationId + 1) % VOSK_FORMATIONS.length;
    this.formationId = formationId;
    room.fish.clear();
    const fish = VOSK_FORMATIONS[formationId]!.map(({ fishType }, row) =>
      release(room, speciesOf(room, fishType), formationPathId(formationId, row), at + TITLE_MS),
    );
    // The wave lasts until its longest-lived fish expires, even if all are caught sooner. The pond
    // is taken for the same span.
    this.endsAt = Math.max(...fish.map(({ expiresAt }) => expiresAt));
    takePond(room, this.endsAt);
    const rows = fish.map((each) => room.rules.fishRow(each, at));
    tell(room, { kind: 'vosk-wave', phase: 'started', at, sourceFormationId: formationId, fish: rows });
  }

  private finish(at: ServerMs): void {
    this.endsAt = undefined;
    this.quietSince = at;
    tell(this.room, { kind: 'vosk-wave', phase: 'ended', at, sourceFormationId: this.formationId });
  }
}
