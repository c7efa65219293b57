/*
 * Plays 21008 through a KeelCorvoAdapter and feeds a CorvoView with both the replies to his
 * commands and the states the match hands him. Entering starts in the constructor and act waits
 * for it. States that come in the meantime are put aside and replayed in their order, so the view
 * learns of them only after the join.
 */
import { between, oneOf, type Random } from '../../authority/random';
import { KeelCorvoAdapter } from '../../v2/client/keel/corvo';
import { checkMirrorCorvoMessages, checkMirrorCorvoReply } from '../../v2/src/mirror-corvo/bridge';
import { extraBetCode, EXTRA_BET_MODES } from '../../v2/src/mirror-corvo/extra-bets';
import { corvoGeometryVersion } from '../../v2/src/mirror-corvo/geometry';
import type { MirrorCorvoMessage } from '../../v2/src/mirror-corvo/records';
import type { CorvoRoomState } from '../../v2/src/mirror-corvo/room-state';
import type { Fields } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { CorvoView } from './corvo-view';
import type { MatchGateway, MatchPlayer } from './match';

/** Plays the third family's game as its page does. */
export class CorvoPlayer implements MatchPlayer {
  readonly view = new CorvoView();
  /** What each player had won when this one came. */
  readonly before: ReadonlyMap<string, number>;
  private readonly adapter: KeelCorvoAdapter;
  private readonly entered: Promise<void>;
  /** States that came while he was entering; none after that. */
  private missed: AuthorityRoomState[] | undefined = [];
  private lastState: AuthorityRoomState | undefined;
  private requests = 0;
  private bullets = 0;

  constructor(
    readonly gateway: MatchGateway,
    private readonly random: Random,
  ) {
    Object.assign(gateway, { selectTier: () => undefined });
    this.adapter = new KeelCorvoAdapter(gateway);
    // Plain numbers taken now, because purses go on winning. The view counts only the wins it
    // hears of, so a player's total is this figure plus the view's.
    this.before = new Map(gateway.table.seats.map(({ player, purse }) => [player.displayId, purse.won]));
    this.entered = this.enter();
  }

  receive(state: AuthorityRoomState): void {
    if (this.missed) this.missed.push(state);
    else this.view.take(checkMirrorCorvoMessages(this.adapter.receive(state)));
    // Set even when the state is only put aside. isUpToDate compares objects, so it is false as
    // soon as the gateway holds a state that hasn't come through here.
    this.lastState = state;
  }

  async act(): Promise<unknown> {
    await this.entered;
    // One draw decides both questions: 0.3 fires, 0.41 turns to the lightning, 0.7 does nothing.
    const chance = this.random();
    if (chance < 0.4) return this.fire();
    return chance < 0.42 ? this.useLightning() : undefined;
  }

  /** Whether he was told all that his room's newest state says. */
  get isUpToDate(): boolean {
    return this.lastState === this.gateway.room;
  }

  /** The view of a player who comes in at this moment. */
  async newcomer(): Promise<CorvoView> {
    // A fresh view and adapter, so that nothing this player has already learnt can help the
    // newcomer.
    const view = new CorvoView();
    view.take(await this.ask('EV_GS_JOIN_FISHING', { roomIndex: 0 }, new KeelCorvoAdapter(this.gateway)));
    return view;
  }

  private async enter(): Promise<void> {
    await this.ask('login', { gameId: 21008, geometryVersion: corvoGeometryVersion });
    await this.send('EV_GS_JOIN_FISHING', { roomIndex: 0 });
    const missed = this.missed!;
    // Must be cleared before the replay. Otherwise receive would push each state back onto the
    // list being walked, and the loop would never end.
    this.missed = undefined;
    for (const state of missed) this.receive(state);
  }

  private fire(): Promise<void> {
    const { random, gateway, room } = this;
    // A running gauss of his own session dictates mode, bullet type and bet. Without one, mode and
    // bet are drawn, and any mode but 1 counts as an extra bet.
    const gauss = room.features.find(({ sessionId }) => sessionId === gateway.scope.sessionId);
    const mode = gauss ? gauss.extraBetMode : oneOf(random, EXTRA_BET_MODES);
    return this.send('EV_GS_FIRE', {
      bulletID: `n${++this.bullets}`,
      bulletType: gauss ? '3' : extraBetCode(mode),
      totalBet: gauss ? gauss.basisPower : oneOf(random, gateway.selected.powers),
      fortAngle: between(random, -80, 80),
      lockFishID: random() < 0.4 ? this.target() : '',
      extension: JSON.stringify({ isExtraBet: mode !== 1, extraBetBulletType: extraBetCode(mode) }),
    });
  }

  /** Any fish, but rather one that brings more than its multiple. */
  private target(): string {
    const { fish } = this.room;
    const special = fish.filter(({ symbolId }) => symbolId >= 100);
    // If special fish are there, about six times in ten only they are drawn from, else all fish
    // are. An empty room must not reach oneOf, which would have nothing to choose.
    const wanted = special.length > 0 && this.random() < 0.6 ? special : fish;
    return wanted.length > 0 ? oneOf(this.random, wanted).id : '';
  }

  private useLightning(): Promise<void> {
    const { random, gateway, room } = this;
    const own = room.lightningStates!.find(({ sessionId }) => sessionId === gateway.scope.sessionId);
    // Two stages: without a grant he sends a hit that names a lightning bet, and with one he fires
    // the beam at the grant's own power.
    const grant = own?.grant;
    if (!grant) {
      const lightningBet = oneOf(random, gateway.selected.powers);
      return this.send('EV_GS_HIT', { bulletType: '4', fishID: '204', totalBet: 0, lightningBet });
    }
    // Shares its counter with fire, so no bullet id comes twice from one player: after n7 follows
    // n8, whichever weapon it is.
    const beam = { bulletID: `n${++this.bullets}`, bulletType: '4', fortAngle: between(random, -50, 50) };
    return this.send('EV_GS_FIRE', { ...beam, totalBet: grant.basisPower });
  }

  private get room(): CorvoRoomState {
    return this.gateway.room as CorvoRoomState;
  }

  private async send(command: string, body: Fields): Promise<void> {
    this.view.take(await this.ask(command, body));
  }

  private async ask(command: string, body: Fields, adapter = this.adapter): Promise<MirrorCorvoMessage[]> {
    const { selected, scope } = this.gateway;
    const { releaseId: templateId } = selected;
    // The rising number tells his requests apart. Those made for a newcomer count too.
    const operationId = `corvo_${'0'.repeat(32)}_${++this.requests}`;
    const kind = command === 'login' ? 'login' : 'extension';
    const reply = await adapter.request({ templateId, operationId, kind, command, body, scope });
    return checkMirrorCorvoReply(reply).messages;
  }
}
