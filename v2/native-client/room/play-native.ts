import { originalButton } from '../../client/hall/skin';
import type { ActionButton } from '../../../client/src/ui/Theme';
import { LINE_LOST, PUT_OUT } from '../../client/main/player-texts';
import { IDLE_TOO_LONG } from '../../client/main/texts';
import { fetchProjection } from '../../client/keel/gateway/projections';
import type { KeelGameGateway } from '../../client/keel/KeelGameGateway';
import { familyOf } from '../../src/primitives/sources';
import type { HallRoom } from '../../src/records/hall';
import type { App } from '../app';
import type { NativeHall } from '../hall/NativeHall';
import { bringFirstPictures } from '../kit/package/packages';
import { LAYER } from '../layers';
import { friendly, friendlyError } from '../texts';
import type { EntryLoading } from './EntryLoading';
import type { FetchNativeRoom, NativeRoom } from './native-room';
import { STATUS_Y, StatusLine } from './StatusLine';

const ENDS: Readonly<Record<string, string>> = {
  manual: PUT_OUT,
  idle: IDLE_TOO_LONG,
  room_closed: '该场次已关闭',
};
export const UNSETTLED = '结算尚未确认，请在游戏内重试离场';

/** Takes the player into a room that the app draws, and back out of it. */
export async function playNative(
  app: App,
  hall: NativeHall,
  room: HallRoom,
  fetchRoom: FetchNativeRoom,
  loading: EntryLoading,
): Promise<void> {
  await new NativeStay(app, hall, room).enter(fetchRoom, loading);
}

class NativeStay {
  private readonly line: StatusLine;
  private gateway: KeelGameGateway | undefined;
  private room: NativeRoom | undefined;
  private retry: ActionButton | undefined;
  /** The room is being left: it hears and says nothing more. */
  private ending = false;

  constructor(
    private readonly app: App,
    private readonly hall: NativeHall,
    private readonly template: HallRoom,
  ) {
    this.line = new StatusLine(app.root, STATUS_Y[familyOf(template.keel!.sourceId)!]);
  }

  async enter(fetchRoom: FetchNativeRoom, loading: EntryLoading): Promise<void> {
    try {
      loading.tell('正在加载原生场景…');
      const { sourceId } = this.template.keel!;
      void bringFirstPictures(sourceId, loading.told);
      const create = fetchRoom().then((prepare) => prepare(this.template));
      // The gateway needs its projection as soon as the player has his seat.
      await loading.wait(Promise.all([create, fetchProjection(sourceId)]));
      loading.commit();
      loading.advance();
      loading.tell('正在连接鱼场…');
      const gateway = await this.app.session.open(
        (packet) => {
          if (!this.ending) this.room?.receive(packet);
        },
        (reason) => this.disconnected(reason),
        this.line.tellSilence,
      );
      this.gateway = gateway;
      loading.advance();
      this.room = (await create)({
        root: this.app.root,
        gateway,
        room: this.template,
        closed: (reason) => void this.end(Object.hasOwn(ENDS, reason) ? ENDS[reason]! : reason),
        status: (words) => this.tell(words),
        openRules: (onClose) => this.app.openRules(this.app.root, onClose),
      });
      this.hall.show(false);
      await this.room.enter();
      loading.advance();
    } catch (error) {
      if (this.ending) return;
      // The player has his seat: he leaves it when the server lets him.
      if (this.gateway?.scope) this.offerRetry();
      else if (this.room) await this.end(friendlyError(error));
      else await this.giveUp(error);
    }
  }

  private tell(words: string): void {
    if (!this.ending) this.line.tell(words && friendly(words));
  }

  private disconnected(reason: string): void {
    if (!this.room) return;
    const shown = this.template.keel?.sourceId === 7011 && /^[A-Z0-9_]{1,64}$/.test(reason) ? `（${reason}）` : '';
    void this.end(LINE_LOST + shown);
  }

  private offerRetry(): void {
    this.tell(UNSETTLED);
    this.retry = originalButton(this.app.root, '重试离场', 544, 653, 192, () => void this.end(''), 46);
    this.retry.node.z = LAYER.retry;
  }

  private async giveUp(error: unknown): Promise<void> {
    this.line.remove();
    await this.app.session.close();
    throw error;
  }

  /** The one way out. A room that can't be settled stays, so that the player can try again. */
  private async end(words: string): Promise<void> {
    if (this.ending) return;
    this.ending = true;
    let reason = words;
    try {
      await this.app.session.close();
    } catch (error) {
      if (this.gateway?.connection.ready) {
        this.ending = false;
        return this.tell(friendlyError(error));
      }
      // The line has ended meanwhile, and with it the room.
      reason = LINE_LOST;
    }
    this.room?.dispose();
    this.app.closeRules();
    this.line.remove();
    this.retry?.node.destroy();
    // Game 7011 has kept the hall's place; after the others' rooms it begins anew.
    await this.hall.welcomeBack(reason, this.template.keel?.sourceId !== 7011);
  }
}
