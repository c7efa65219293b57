import { text } from '../../../../client/src/ui/Theme';
import { SceneNode } from '../../../../engine/index';
import { PYM_DRILL, pymWeapon } from '../../../src/pym/weapons';
import type { ServerMs } from '../../../src/records/authority';
import type { Point } from '../../../src/records/geometry';
import type { PymMode, PymWheelView } from '../../../src/records/pym';
import { report } from '../../battle-base/attempt';
import type { Award } from '../../battle-base/award';
import type { BattlePart, RoomEntry, Shooter, TableView } from '../../battle-base/part';
import type { FeatureState, ImpactBody, LaunchBody, TableMember } from '../../battle-base/records';
import type { WorldEvent } from '../../battle-base/records';
import { pymGame } from '../games';
import { Shows } from '../staging/Shows';
import { pymAvailablePaidCannons } from '../weapons/PymPaidCannonRules';
import { BossEntrances } from './BossEntrances';
import { criticalMedal, type CriticalMedal } from './CriticalMedal';
import { PaidCannonDock } from './dock/PaidCannonDock';
import { SeatForts, type Station } from './forts/SeatForts';
import { PassingFigures } from './PassingFigures';
import { TEXTS } from './texts';
import { showHit, specialHits } from './weapon-hits';
import { FortuneWheels } from './wheel/FortuneWheels';
import type { WheelRoom } from './wheel/WheelShow';

interface View {
  readonly field: SceneNode;
  readonly stations: ReadonlyMap<number, Station>;
}

interface Cinematics {
  readonly blocking?: boolean;
  /** True when it shows the award. */
  play(award: Award): boolean;
}

/** What the special presentation asks of the room around it. */
export interface SpecialRoom extends WheelRoom {
  /** The player has taken another cannon: automatic fire ends. */
  paidChange(): void;
  /** Help, menu or a bonus game lie over the controls. */
  controlsBlocked(): boolean;
  cinematics(): Cinematics | undefined;
}

const MOST_MEDALS = 32;

/**
 * The special presentation of a second-family room: paid cannons, the seats' special cannons and
 * what their shots do, fortune wheels, critical medals and the entrances of bosses. It shows what the authority has
 * decided.
 */
export class Dragon7001Features implements BattlePart {
  private readonly layer: SceneNode;
  private readonly status;
  private readonly dock: PaidCannonDock;
  private readonly forts: SeatForts;
  private readonly wheels: FortuneWheels;
  private readonly bosses: BossEntrances;
  /** Medals and entrances. */
  private readonly news: SceneNode;
  private readonly figures = new PassingFigures();
  /** The player's own wait while a wheel hides them. */
  private readonly medals = new Shows<CriticalMedal>(MOST_MEDALS, report, ({ own }) => own && this.blocking);
  private readonly counts = { medals: 0, frostHits: 0 };
  private pack = 0;
  private session = '';
  private own: TableMember | undefined;

  constructor(
    parent: SceneNode,
    private readonly battle: View,
    private readonly room: SpecialRoom,
  ) {
    this.layer = parent.add(new SceneNode('pym-specials').size(1280, 720));
    this.layer.visible = false;
    this.status = text(this.layer, '', 380, 91, 18, '#fff3a8', 520).restyle({ align: 'center' });
    this.forts = new SeatForts(battle.stations, () => this.selected);
    this.dock = new PaidCannonDock(this.layer, {
      blocked: () => room.controlsBlocked() || this.blocking || this.changing || room.cinematics()?.blocking === true,
      choosing: () => {
        room.stop();
        room.paidChange();
      },
      chosen: () => this.own && this.forts.followOwn(this.own),
    });
    // Whatever comes while a wheel turns stays below it.
    this.news = this.layer.add(new SceneNode('news').size(1280, 720));
    this.bosses = new BossEntrances(this.news);
    this.wheels = new FortuneWheels(this.layer, room);
  }

  // ── What the room may ask ──────────────────────────────────────────────────────────────────────────────────────

  /** The paid cannon in use; 0 for none. */
  get selected(): number {
    return this.dock.selected;
  }

  /** The player's special cannon is still coming in. */
  get changing(): boolean {
    return this.own !== undefined && this.forts.isArriving(this.own.seat, performance.now());
  }

  get blocking(): boolean {
    return this.wheels.open;
  }

  get presenting(): boolean {
    return this.wheels.presenting;
  }

  get obscuring(): boolean {
    return this.wheels.open;
  }

  get unseen(): number {
    return this.wheels.unseen;
  }

  /** A wheel has the stage and isn't ending yet: a cinematic would hide it. */
  get wheelBusy(): boolean {
    return this.wheels.busy;
  }

  evidence() {
    const { pack, counts, wheels, dock } = this;
    return { pack, ...counts, ...wheels.counts, ...dock.evidence() };
  }

  // ── What the room tells ────────────────────────────────────────────────────────────────────────────────────────

  configure({ pack, snapshot, scope, own }: RoomEntry): void {
    const { features, paidBulletTypes } = snapshot;
    this.pack = pack;
    this.session = scope.sessionId;
    this.own = own;
    this.layer.visible = pack !== 0;
    this.forts.configure(pack);
    this.dock.configure(pack, pymAvailablePaidCannons(pack, features, paidBulletTypes));
  }

  members({ room, own, freeAmmo, power }: TableView): void {
    if (!this.pack) return;
    this.own = own;
    this.dock.update(freeAmmo, power);
    this.forts.members(room.members as TableMember[], own);
  }

  setMode(mode: PymMode): void {
    this.forts.setMode(mode, this.own);
  }

  /** Names the test that the room is set up for, where it is. */
  setDirected(directed: unknown): void {
    const name = (directed as { case?: unknown } | undefined)?.case;
    this.status.text = name === undefined ? '' : TEXTS.directedTest(String(name));
  }

  launch(launch: LaunchBody, { own, now }: Shooter): void {
    if (this.pack) this.forts.launch(launch, own, now);
  }

  impact({ combat }: ImpactBody, { own, now }: Shooter): void {
    const type = combat.mechanic.dragon7001?.type ?? 0;
    if (!this.pack || !type) return;
    for (const { ends, ...point } of specialHits(combat)) this.showHit(point, { type, ends, own }, now);
    this.forts.flights.end(combat.mechanic.endedProjectileIds ?? []);
  }

  sync(wheels: FeatureState[]): void {
    this.wheels.sync(wheels as unknown as PymWheelView[], this.session);
  }

  wheel(state: unknown): void {
    this.wheels.receive(state as PymWheelView, this.session);
  }

  /** Wheels and criticals. The driver names each capture once. */
  capture(award: Award): void {
    const { pack, capture } = award;
    const { wheel, critical } = capture.payout;
    if (wheel) this.wheel(wheel);
    const look = pymGame(pack).captures.criticalMedal;
    if (!critical || !look || this.playTorvane(award)) return;
    this.medals.makeRoom();
    this.medals.add(criticalMedal(this.news, award, critical, look));
    this.counts.medals += 1;
  }

  /** True when a cinematic shows the award. */
  playTorvane(award: Award): boolean {
    const cinematics = this.room.cinematics();
    const shown = cinematics?.play(award) === true;
    if (shown && cinematics.blocking) this.room.stop();
    return shown;
  }

  /** Answers how long a boss's entrance takes, where one is shown. */
  world(event: WorldEvent, server: ServerMs): number | undefined {
    return this.pack ? this.bosses.show(event, server, performance.now()) : undefined;
  }

  tick(now: number): void {
    if (!this.pack) return;
    this.dock.tick();
    for (const { type, own, landing } of this.forts.tick(now)) {
      // A drill that flies out ends in an explosion, whether or not it hits something there.
      if (type === PYM_DRILL) this.showHit(landing, { type, ends: true, own }, now);
    }
    this.figures.tick(now);
    this.medals.tick(now);
    this.bosses.tick(now);
    this.wheels.tick(now);
  }

  clear(): void {
    this.pack = 0;
    this.session = '';
    this.own = undefined;
    this.layer.visible = false;
    this.dock.leave();
    this.forts.clear();
    this.figures.clear();
    this.medals.clear();
    this.bosses.clear();
    this.wheels.clear();
  }

  private showHit(point: Point, hit: { type: number; ends: boolean; own: boolean }, now: number): void {
    const effects = showHit(this.battle.field, point, { pack: this.pack, ...hit });
    for (const effect of effects) this.figures.add(effect, now + effect.durationMs);
    if (pymWeapon(this.pack, hit.type)?.frostMs) this.counts.frostHits += effects.length;
  }
}
