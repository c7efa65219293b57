/*
 * Maps the number of each server message to the handler that applies it. GameMain looks a handler
 * up by number and passes itself along with the payload; a number without an entry is ignored.
 * Handlers either write to the model, whose changes GameMain.show() turns into display, or call
 * the systems directly. A seat's new balance mostly goes through main.pay().
 */
import type { LaunchRecord } from '../../../v2/client/vosk-pelko-adapter/hosted/bullets';
import type { FishId } from '../../../v2/client/vosk-pelko-adapter/hosted/fish';
import { showDragonWarning } from '../effects/banners';
import type { HitEvent } from '../effects/EffectView';
import type { Seat } from '../room/PelkoModel';
import { play } from '../room/sounds';
import type { FishRow } from '../sea/Fish';
import type { Fish1GameMain } from './GameMain';

/**
 * Message 5 reads `s` as the seat, `p` as the user id, with 0 for an empty seat, `po` as the
 * credit and `w` as the weapon level.
 */
interface SeatRow {
  readonly s: number;
  readonly p: number;
  readonly n: string;
  readonly po: number;
  readonly w: number;
}

/**
 * Here `p` is the credit left after the shot, not a user id as in SeatRow.
 */
interface Shot {
  readonly s: number;
  readonly p: number;
  readonly id: FishId;
  readonly w: number;
  readonly l: FishId;
  readonly si: { readonly x: number; readonly y: number; readonly a: string; readonly c: boolean; readonly f: boolean };
}

/**
 * Here `p` is the type of the prop, and `f` a fish to be added when the use brings one.
 */
interface PropUse {
  readonly p: number;
  readonly s: number;
  readonly error?: string;
  readonly f?: FishRow;
}

const [FROZEN, BOSS] = [1, 2];
const [SUMMON, FREEZE, RAGE] = [1, 2, 3];

/** What the game does with each of its server's messages, by their numbers. */
export const MESSAGES = {
  /** Weapons by level. */
  3({ _bulletSystem }, weapons: Readonly<Record<number, { readonly sp: number }>>) {
    // Integer keys are listed in ascending order, so index 0 holds the speed of the lowest level.
    _bulletSystem.speeds = Object.values(weapons).map(({ sp }) => sp);
  },
  5(main, rows: Readonly<Record<number, SeatRow>>) {
    const { _model: model, stage } = main;
    const taken = Object.values(rows).filter(({ p }) => p !== 0);
    const own = taken.find(({ p }) => p === model._uid);
    // Applies only when the player's seat is new to the model. A later list therefore neither
    // turns the stage again nor resets the level he has chosen since.
    if (own && !model.isOwn(own.s)) {
      model._playerTableId = own.s;
      model._weaponLevel = own.w;
      stage.turn(own.s < 2);
    }
    // For the player's own seat the model's level wins over the one in the row, so an older value
    // from the server does not undo his choice.
    const seats = taken.map(({ s, p, n, po, w }): [number, Seat] => [
      s,
      { userID: p, name: n, credit: po, weaponLevel: model.isOwn(s) ? model._weaponLevel : w },
    ]);
    for (const { s, n } of taken) model.names.set(s, n);
    if (own) model._credit = own.po;
    // Assigned last: GameMain.show() answers this change with gui.seat(), which needs the player's
    // table id from above.
    model._aryRoomInfo = Object.fromEntries(seats);
  },
  9: (main, { s, p }: { readonly s: number; readonly p: number }) => main.pay(s, p),
  10({ _model: model }, { s }: { readonly s: number }) {
    // The null marks the seat as empty, and main.pay() then skips it.
    model._aryRoomInfo = { ...model._aryRoomInfo, [s]: null };
  },
  12({ _fishSystem }, { fs }: { readonly fs: readonly FishRow[] }) {
    for (const row of fs) _fishSystem.add(row);
  },
  14(main, { s, p, id, w, l, si }: Shot) {
    main.pay(s, p, w);
    const info = { actionId: si.a, isFree: si.f, isCrazy: si.c, endX: si.x, endY: si.y };
    // Through the object: the page around the game has put itself around it.
    main._bulletSystem.beforeaddBullets({ sn: id, siteIndex: s, info, lockTarget: l } satisfies LaunchRecord);
  },
  15(main, { s, p, ids }: { readonly s: number; readonly p: number; readonly ids: readonly FishId[] }) {
    main.pay(s, p);
    for (const id of ids) main._bulletSystem.removeSingleBullet(id);
  },
  16(main, hit: HitEvent & { readonly p: number }) {
    main._bulletSystem.strike(hit.id, hit.w, main._fishSystem.getFishById(hit.hf.fid));
    // It knows whether the balance has to wait for what it shows.
    main._aniEffectViewSystem.hitFish(hit);
    main.pay(hit.s, hit.p);
  },
  17({ _model: model }, { pl }: { readonly pl: Readonly<Record<number, number>> }) {
    // Gives all three types an entry, with 0 for those left out: { 2: 5 } becomes 0 summons, 5
    // freezes and 0 rages.
    const counts = [SUMMON, FREEZE, RAGE].map((type) => [type, { count: pl[type] ?? 0 }]);
    model._props = Object.fromEntries(counts);
  },
  18(main, { s, st }: { readonly s: number; readonly st: number }) {
    // Any state other than these two counts as calm, which also lifts an earlier freeze.
    main.setStatus(s === FROZEN ? 'frozen' : s === BOSS ? 'boss' : 'calm', st);
  },
  19(main, { p: type, s: seat, error, f }: PropUse) {
    const { _model: model } = main;
    // A failed use changes nothing, and only the player who tried it is told.
    if (error !== undefined) {
      if (model.isOwn(seat)) main._guiSystem.refuse(error);
      return;
    }
    if (f) main._fishSystem.add(f);
    if (type !== RAGE) play(type === SUMMON ? 'summon' : 'freeze');
    // The player's own use is timed for every type, while for other seats only rage is.
    if (model.isOwn(seat)) model.usePropByTime(type);
    else if (type === RAGE) model.otherUseCrazyPropByTime(seat);
    if (type === RAGE) model._useCrazyProp = { index: seat, open: true };
    main._guiSystem._cannonGuiCenter.shine(seat);
  },
  20({ stage, _fishSystem: fish }) {
    showDragonWarning(stage);
    fish.fear();
  },
} satisfies Readonly<Record<number, (main: Fish1GameMain, payload: never) => void>>;
