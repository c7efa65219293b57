/*
 * Opens one game's package, checks its fish table, battle scene and world contract, and then
 * serves the art that is made from it. `open` leads to `read`, which calls the private constructor
 * only after those checks. Requests for clips and skeletons go to two shelves, and many others to
 * helper functions that are handed this object and use its files, assets and scene rows. Textures
 * asked for here come through `files`, which `dispose` releases. The node maps and the list of
 * scene animations are shared, changeable state.
 */
import { failAs } from '../../../../files/file-fate';
import type { Label, SceneNode, Texture } from '../../../../engine/index';
import { isMarlSource, type MarlSourceId } from '../../../src/mirror-marl/sources';
import type { MirrorMarlWorldCatalog } from '../../../src/mirror-marl/world/contract';
import { validateMirrorMarlWorldCatalog } from '../../../src/mirror-marl/world/validate';
import { fieldsOf, list } from '../../../src/packages/model/records';
import { fail, requireValue, type Fields } from '../../../src/primitives';
import { PackageFiles, type LatePictures } from '../../kit/package/PackageFiles';
import { openPackage } from '../../kit/package/packages';
import { readOnce } from '../../kit/package/read-once';
import { ambientParticles, coinParticles, deathParticles, prepareWalletArrival5009 } from '../particles/prepare';
import { MarlSourceAssets, packagePrefix, type MarlSpriteFrame } from '../package/MarlSourceAssets';
import { childrenOf, isNode, isPrefab, nodeNamed, type AssetRef, type Rows } from '../package/rows';
import { animatedBackground, type MarlBackground } from './background';
import { ClipShelf } from './ClipShelf';
import { prepareDragonBonesCard } from './dragon-card';
import { artFrame, paintFrame, type MarlArtFrame } from './frame-art';
import { prepareHealthBar } from './health-bar';
import { prepareLabelAtlas } from './label-atlas';
import { MarlVexaClip } from './MarlVexaClip';
import type { PaintSprite } from './node-animation';
import { frameNames, rebuilt, renderNode, type RebuildOptions } from './rebuild';
import { SkeletonShelf } from './skeletons';
import { atlasFrames, prepareAtlasSprite, prepareAtlasSprites, prepareSlice, prepareSprite } from './sprites';
import { prepareSpriteTrack } from './sprite-track';
import { waitingSeats } from './waiting-seats';

/** Something in a rebuilt scene that goes on by itself while its node lives. */
export interface ScenePlayer {
  readonly node: SceneNode;
  advance(seconds: number): void;
}

/**
 * The art of one fourth-family game. Each picture, clip and skeleton is read once and shared; what is made from it, nodes
 * and players, belongs to whoever asked.
 */
export class MarlVexaArt {
  /** What a rebuilt node's sprite shows can be changed later, and so can its words. */
  readonly spriteSlots = new WeakMap<SceneNode, PaintSprite>();
  readonly labelNodes = new WeakMap<SceneNode, Label>();
  /**
   * `advanceSceneAnimations` puts a new array here on each pass, so a reference to the old one
   * must not be kept. Players leave the list by themselves once their node is destroyed.
   */
  sceneAnimations: ScenePlayer[] = [];
  /**
   * The shelf only stores this reference when it is built. It reads `assets` later, when a clip is
   * asked for.
   */
  private readonly clips = new ClipShelf(this);
  private readonly skeletons = new SkeletonShelf(this);
  /**
   * Holds the promise and not its result, so hall nodes asked for at the same time share one
   * search.
   */
  private hallFrames: Promise<ReadonlyMap<string, string>> | undefined;

  /** The same one for tier screen and room, until another game is opened. */
  static open(sourceId: number): Promise<MarlVexaArt> {
    return openPackage(sourceId, () => MarlVexaArt.read(sourceId));
  }

  private static async read(sourceId: number): Promise<MarlVexaArt> {
    // The files come first because the assets are opened from their paths and read their texts
    // through them.
    const files = await PackageFiles.open(sourceId);
    const assets = await MarlSourceAssets.open(sourceId, files.paths, (path) => files.text(path));
    const table = assets.named('ResConfig/fish_config.json', 'cc.JsonAsset') ?? fail('MARL_NATIVE_FISH_CONFIG_MISSING');
    const worldFile = `${packagePrefix(sourceId)}world-contract.json`;
    // Asked of the list of paths, so a package without the contract fails under its own code
    // before anything is fetched for it.
    requireValue(files.paths.includes(worldFile), 'MARL_NATIVE_WORLD_MISSING');
    const [{ json: fish }, battle, world] = await Promise.all([
      assets.record(table),
      assets.scene('GameScene'),
      files.json(worldFile),
    ]);
    const rows = list(fish).map(fieldsOf);
    // An empty fish table is refused as well as a battle scene that isn't a list of records.
    if (rows.length === 0 || !Array.isArray(battle)) return fail('MARL_NATIVE_BATTLE_ART_INVALID');
    validateMirrorMarlWorldCatalog(world);
    // The contract has to name the very game that was opened, since the `sourceId` getter answers
    // from the contract from here on.
    requireValue(isMarlSource(sourceId) && world.sourceId === sourceId, 'MARL_NATIVE_WORLD_SOURCE_MISMATCH');
    // Types are turned into numbers, so a row with '12' is found under 12. Where two rows have the
    // same type, the later one wins.
    return new MarlVexaArt(files, assets, new Map(rows.map((row) => [Number(row.Type), row])), world, battle);
  }

  private constructor(
    readonly files: PackageFiles,
    readonly assets: MarlSourceAssets,
    /** The game's own rows of its fish, by type. */
    readonly fish: ReadonlyMap<number, Fields>,
    readonly world: MirrorMarlWorldCatalog,
    /** The records of the battle's scene. */
    readonly battle: Rows,
  ) {}

  get sourceId(): MarlSourceId {
    return this.world.sourceId;
  }

  /** Frees the pictures. Nothing that was made from them may be shown any more. */
  dispose(): void {
    this.files.dispose();
  }

  texture(path: string): Promise<Texture> {
    return failAs(`MARL_NATIVE_TEXTURE_LOAD: ${path}`, this.files.texture(path));
  }

  /** For what is kept as long as a room, or longer. */
  lossless<Type>(read: () => Promise<Type>): Promise<Type> {
    return this.files.lossless(read);
  }

  /** For what counts down from its beginning: all its pictures are there then. */
  whole<Type>(read: () => Promise<Type>): Promise<Type> {
    return this.files.whole(read);
  }

  /** For what the player may open at any time, or never. */
  ahead<Type>(read: () => Promise<Type>): Promise<readonly [Type, LatePictures]> {
    return this.files.ahead(read);
  }

  sourceTexture(ref: AssetRef): Promise<Texture> {
    // Takes a ref and finds its file first. `texture` wants the path itself, and a ref without a
    // file fails here with a code of its own.
    return this.texture(this.assets.textureFile(ref) ?? fail(`MARL_NATIVE_SOURCE_TEXTURE:${ref}`));
  }

  async frame(record: MarlSpriteFrame): Promise<MarlArtFrame> {
    // The record's `image` is already a path, so it needs no lookup by ref.
    return artFrame(record, await this.texture(record.image));
  }

  async frameOf(ref: AssetRef): Promise<MarlArtFrame> {
    return this.frame(await this.assets.frame(ref));
  }

  /** The address of a sound; nothing where the game has none of that name. */
  sound(name: string): string | undefined {
    const file = this.assets.rawFile(`Sound/HuntSounds/${name}.mp3`, 'cc.AudioClip');
    return file && this.files.url(file);
  }

  /** The record of a node of the battle's scene: any that has the first name, then its children by name. */
  battleSource(path: readonly string[]): Fields {
    // With ['ChangeSceneNode', 'bg'] the first name is looked for in the whole scene and 'bg' only
    // among the direct children of what was found. Of siblings with the same name the first is
    // taken. A step that finds nothing fails with the full path in its message.
    const [first = '', ...names] = path;
    const missing = `MARL_NATIVE_BATTLE_NODE${path.length > 0 ? `: ${path.join('/')}` : ''}`;
    return names.reduce<Fields>(
      (node, name) => childrenOf(this.battle, node).find(({ _name }) => _name === name) ?? fail(missing),
      nodeNamed(this.battle, first) ?? fail(missing),
    );
  }

  battleNode(name: string, keepInactive = false): Promise<SceneNode> {
    return renderNode(this, this.battle, name, { keepInactive });
  }

  battleSubtree(path: readonly string[], options?: RebuildOptions): Promise<SceneNode> {
    return rebuilt(this, this.battle, this.battleSource(path), options);
  }

  async prefabNode(ref: AssetRef, name: string, keepInactive = false): Promise<SceneNode> {
    // The ref may lead to another kind of asset, so the rows are checked before a node is looked
    // for in them.
    const rows = await this.assets.asset(ref);
    return isPrefab(rows) ? renderNode(this, rows, name, { keepInactive }) : fail('MARL_NATIVE_PREFAB_INVALID');
  }

  background(): Promise<MarlBackground> {
    return animatedBackground(this);
  }

  waitingSeats(): Promise<SceneNode[]> {
    return waitingSeats(this);
  }

  healthBar() {
    return prepareHealthBar(this);
  }

  async hallScene(): Promise<Rows> {
    const rows = await this.assets.scene('HallScene');
    return Array.isArray(rows) ? rows : fail('MARL_NATIVE_HALL_SCENE');
  }

  async hallNode(name: string, skip: readonly string[] = []): Promise<SceneNode> {
    const rows = await this.hallScene();
    // Set before the wait, so a second call that comes meanwhile gets the same promise. After a
    // failed search `namedHallFrames` clears it again.
    this.hallFrames ??= this.namedHallFrames(rows);
    const namedFrames = await this.hallFrames;
    // Built with `bestEffort`, and with an empty map if the search for names failed, so that
    // failure alone doesn't stop the hall.
    return renderNode(this, rows, name, { skip, bestEffort: true, namedFrames, animate: true });
  }

  private async namedHallFrames(rows: Rows): Promise<ReadonlyMap<string, string>> {
    try {
      // Collects the names from all nodes of the scene and not just the one being built, because
      // the result is kept for every later hall node.
      return await this.namedSpriteFrames(new Set(rows.filter(isNode).flatMap(frameNames)));
    } catch (error) {
      // Whoever waits on this promise gets the empty map and goes on; the failure shows only in
      // the console.
      console.warn('[tidewyn] marl hall named frames unavailable:', error);
      // The next hall asks again.
      this.hallFrames = undefined;
      return new Map();
    }
  }

  namedSpriteFrames(names: Iterable<string>): Promise<ReadonlyMap<string, string>> {
    return this.assets.packedSpriteFrames(names);
  }

  labelOf(node: SceneNode): Label | undefined {
    return this.labelNodes.get(node);
  }

  /** Shows the first of the pictures that the game has, and tells which. */
  async paintNamedFrame(node: SceneNode, names: readonly string[]): Promise<string | undefined> {
    const frames = await this.namedSpriteFrames(names);
    // The order of `names` is the order of preference. If only the second is among the frames,
    // that one is painted and returned.
    const name = names.find((candidate) => frames.has(candidate));
    if (name === undefined) return undefined;
    const frame = await this.frameOf(frames.get(name)!);
    // A side of 0 takes the picture's own size, each side by itself: a node of 0 by 40 with a
    // picture of 64 by 50 is painted 64 by 40.
    const width = node.width || frame.originalWidth;
    const height = node.height || frame.originalHeight;
    paintFrame(node, frame, { width, height, anchorX: 0.5, anchorY: 0.5, sliced: false, trim: true });
    return name;
  }

  prepareClips(names: readonly string[], required = true) {
    return this.clips.prepare(names, required);
  }

  hasClip(name: string): boolean {
    return this.clips.has(name);
  }

  /**
   * Needs a finished `prepareClips` for the name and throws otherwise; `clipIfAny` is for names
   * the game may lack.
   */
  clip(name: string) {
    return this.clips.play(name);
  }

  /** One that shows nothing where the game lacks it. */
  clipIfAny(name: string) {
    // The duration of 1 has no picture behind it, but it keeps a looping `draw` from taking the
    // time modulo 0.
    return this.clips.has(name) ? this.clips.play(name) : new MarlVexaClip({ duration: 1, frames: [] });
  }

  originalClip(ref: AssetRef) {
    return this.clips.playRef(ref);
  }

  loadClipRef(ref: AssetRef) {
    return this.clips.loadRef(ref);
  }

  originalTransformClip(ref: AssetRef, content: SceneNode) {
    return this.clips.moving(ref, content);
  }

  advanceSceneAnimations(seconds: number): void {
    // Written as a negation so that NaN is turned away together with zero and negative steps.
    if (!(seconds > 0)) return;
    // Dead nodes go before the pass begins. A node that one player destroys during the pass still
    // has its own player advanced, and leaves the list at the next call.
    this.sceneAnimations = this.sceneAnimations.filter(({ node }) => !node.destroyed);
    for (const player of this.sceneAnimations) player.advance(seconds);
  }

  prepareSprite(ref: AssetRef) {
    return prepareSprite(this, ref);
  }

  async sprite(ref: AssetRef): Promise<SceneNode> {
    // What is prepared is a function that makes nodes. Prepare once and call it repeatedly where
    // many are needed; this is the short way to a single one.
    return (await this.prepareSprite(ref))();
  }

  /**
   * The last parameter falls back to the child's name, so a caller gives `path` only where the two
   * differ.
   */
  prepareSpriteTrack(ref: AssetRef, prefab: AssetRef, child = '', path = child) {
    return prepareSpriteTrack(this, ref, prefab, child, path);
  }

  prepareAtlasSprite(path: string, name: string) {
    return prepareAtlasSprite(this, path, name);
  }

  /** What an atlas calls its pictures. */
  async atlasNames(path: string): Promise<string[]> {
    return Object.keys(await atlasFrames(this, path));
  }

  prepareAtlasSprites(ref: AssetRef) {
    return prepareAtlasSprites(this, ref);
  }

  prepareSlice(ref: AssetRef) {
    return prepareSlice(this, ref);
  }

  prepareLabelAtlas(ref: AssetRef) {
    return prepareLabelAtlas(this, ref);
  }

  prepareSpine(ref: AssetRef, isPrefab = false) {
    return this.skeletons.prepare(ref, isPrefab);
  }

  async spine(ref: AssetRef, isPrefab = false) {
    return (await this.prepareSpine(ref, isPrefab))();
  }

  spineDesignSize(ref: AssetRef, animation?: string) {
    return this.skeletons.designSize(ref, animation);
  }

  /**
   * The keys join skeleton and atlas. The results are held as unknown, and
   * `prepareDragonBonesCard` below gives them back the type of what `begin` reads.
   */
  private readonly dragonCards = new Map<string, Promise<unknown>>();

  /**
   * The helper gets the cache as a function, so that cards are kept as long as this art and not
   * per call.
   */
  prepareDragonBonesCard(names: readonly string[]) {
    return prepareDragonBonesCard(
      this,
      names,
      (key, begin) => readOnce(this.dragonCards, key, begin) as ReturnType<typeof begin>,
    );
  }

  coinParticles() {
    return coinParticles(this);
  }

  prepareWalletArrival5009(particles: Parameters<typeof prepareWalletArrival5009>[1]) {
    return prepareWalletArrival5009(this, particles);
  }

  deathParticles() {
    return deathParticles(this);
  }

  ambientParticles() {
    return ambientParticles(this);
  }
}
