import {
  MIRROR7011_ASSETS,
  mirror7011Font,
  type M7011AssetRef,
  type M7011ScoreStyle,
} from '../../../../v2/src/mirror7011/art';
import { loadAsset, loadBundle } from '../../page/engine/assets';
import { cc } from '../../page/engine/cc';
import type { BitmapFont, Clip, Prefab } from '../../page/engine/members';
import type { Reports } from '../Reports';
import type { ScoreArt } from '../rewards/score';
import type { RoomTable } from './table';

type Refs = Readonly<Record<string, M7011AssetRef>>;

/** What the room makes its pieces of. Some of it comes once the player can fire, and is simply not there before. */
export class RoomArt {
  symbols = new Map<number, Prefab>();
  /** By bullet type. */
  guns = new Map<number, Prefab>();
  bullets = new Map<number, Prefab>();
  firstBullet!: Prefab;
  betControl!: Prefab;
  betInfo!: Prefab;
  nets = new Map<number, Prefab>();
  deaths = new Map<number, Prefab>();
  coin: Prefab | undefined;
  /** By the id of the label that shows them: the player's own wins, and those of others. */
  readonly scoreFonts = new Map<number, BitmapFont>();
  /** The ways in which the boss moves his body. */
  ombrelClips: readonly Clip[] = [];
  ombrelCamera: Clip | undefined;

  constructor(
    readonly table: RoomTable,
    private readonly reports: Reports,
  ) {}

  /** What a first shot needs. All at once: the bundles lie side by side. */
  async loadFirst(): Promise<void> {
    const { table } = this;
    // Some of the art refers to theirs.
    await Promise.all(['bonus1', 'bonus2'].map((name) => loadBundle(name)));
    const { firstGun, firstBullet, betControl, betInfo } = MIRROR7011_ASSETS;
    const part = (name: 'gun' | 'bullet') =>
      prefabs(Object.fromEntries(Object.entries(table.weaponAssets).map(([type, row]) => [type, row[name]])));
    const ones = [firstGun, firstBullet, betControl, betInfo].map((asset) => loadAsset(asset, cc.Prefab));
    const [[gun, bullet, control, info], symbols, guns, bullets] = await Promise.all([
      Promise.all(ones),
      prefabs(table.symbolAssets),
      part('gun'),
      part('bullet'),
    ]);
    Object.assign(this, { symbols, guns, bullets, firstBullet: bullet, betControl: control, betInfo: info });
    if (!guns.has(0)) guns.set(0, gun!);
  }

  /** Nets first: they come with the first hit. */
  async loadLate(): Promise<void> {
    const { table, reports } = this;
    const one = async (into: Map<number, Prefab>, id: string, asset: M7011AssetRef, code: string) => {
      const prefab = await reports.optional(`${code}:${id}`, () => loadAsset(asset, cc.Prefab));
      if (prefab) into.set(Number(id), prefab);
    };
    const nets = Object.entries(table.weaponAssets).flatMap(([type, { net }]) =>
      net && type !== '9' ? [[type, net] as const] : [],
    );
    await Promise.all(nets.map(([type, net]) => one(this.nets, type, net, 'MIRROR7011_HIT_NET_ASSET')));
    this.coin = await this.special('GoldCoin', 'MIRROR7011_CASH_COIN_ASSET');
    await Promise.all((table.rewardScoreLabels ?? []).map(({ id, fntName }) => this.loadScoreFont(id, fntName)));
    await this.loadOmbrel();
    const deaths = Object.entries(table.deathEffects ?? {});
    await Promise.all(deaths.map(([id, asset]) => one(this.deaths, id, asset, 'MIRROR7011_DEATH_EFFECT_ASSET')));
  }

  private async loadScoreFont(id: number, name: string): Promise<void> {
    const font = await this.reports.optional(`MIRROR7011_CASH_SCORE_FONT:${id}`, () => this.font(name));
    if (font) this.scoreFonts.set(id, font);
  }

  private async loadOmbrel(): Promise<void> {
    const { body = [], camera } = this.table.ombrelScene ?? {};
    const load = (asset: M7011AssetRef) =>
      this.reports.optional(`MIRROR7011_OMBREL_CLIP:${asset.path}`, () => loadAsset(asset, cc.AnimationClip));
    const [flight, clips] = await Promise.all([camera && load(camera), Promise.all(body.map(load))]);
    this.ombrelCamera = flight;
    this.ombrelClips = clips.filter((clip) => clip !== undefined);
  }

  /** How a seat's wins are written; nothing while a part of it is missing. */
  scoreFor(self: boolean, style: M7011ScoreStyle | undefined): ScoreArt | undefined {
    const id = self ? 1201 : 1202;
    const label = this.table.rewardScoreLabels?.find((row) => row.id === id);
    const font = this.scoreFonts.get(id);
    return label && font && style ? { font, label, style } : undefined;
  }

  font(name: string): Promise<BitmapFont> {
    return loadAsset(this.table.rewardFonts?.[name] ?? mirror7011Font(name), cc.BitmapFont);
  }

  /** One of the named pieces that bonus games are made of. */
  async special(key: string, code: string): Promise<Prefab | undefined> {
    const asset = this.table.specialAssets?.[key];
    if (asset) return this.reports.optional(code, () => loadAsset(asset, cc.Prefab));
    this.reports.once(code);
    return undefined;
  }
}

async function prefabs(refs: Refs): Promise<Map<number, Prefab>> {
  const loaded = Object.entries(refs).map(
    async ([id, asset]) => [Number(id), await loadAsset(asset, cc.Prefab)] as const,
  );
  return new Map(await Promise.all(loaded));
}
