import type {
  FacingRule,
  SourcePackId,
  SourcePackSymbol,
  SymbolArt,
  SymbolDispatch,
  SymbolKind,
  SymbolPayout,
} from '../records/source-pack';

type Size = readonly [width: number, height: number];

/** One line of a game's symbol table: what sets a symbol apart. `sourceSymbol` fills in the rest. */
export interface SymbolRow {
  readonly id: number;
  readonly name: string;
  readonly kind?: SymbolKind;
  /** Payout multiple, or the lowest and the highest. */
  readonly multiple: number | readonly [min: number, max: number];
  /** Collision rectangle. */
  readonly body: Size;
  /** Drawn size, where it differs from the body. */
  readonly sprite?: Size;
  /** Source units per second. */
  readonly speed: number;
  readonly face?: FacingRule;
  /** Degrees per frame, for a symbol that spins. */
  readonly spin?: number;
  /** A skeleton of its own where none is named. */
  readonly art?: MovieArt | SkeletonArt;
  /** Labels of the art; death and stone show the swimming fish unless they are named. */
  readonly swim: string;
  readonly die?: string;
  readonly stone?: string;
  readonly layer?: 1 | 2;
  readonly speech?: number;
  /** Share of its speed while frozen, and how fast its art plays then. */
  readonly frost: readonly [speed: number, play: number];
}

interface MovieArt {
  readonly movie: string;
  readonly clip: string;
  readonly frameRate: number;
  readonly offset: Size;
  readonly scale?: number;
}

interface SkeletonArt {
  readonly skeleton: string;
  readonly timeScale?: number;
}

function artOf({ id, name, art = { skeleton: `Symbol_${id}` } }: SymbolRow): SymbolArt {
  const head = { id: 1000 + id, enumName: `Symbol${1000 + id}`, enumNote: name };
  if ('skeleton' in art) {
    const { skeleton, timeScale = 1 } = art;
    const body = { dragonBonesName: skeleton, armatureName: `Symbol_${id}`, count: 1, offsetX: 0, offsetY: 0 };
    return { type: 'dragonbones', config: { ...head, ...body, blendType: 'normal', timeScale, scale: 1 } };
  }
  const { movie, clip, frameRate, offset, scale = 1 } = art;
  const body = { jsonName: movie, clipName: clip, offsetX: offset[0], offsetY: offset[1] };
  return {
    type: 'movieclip',
    config: { ...head, ...body, blendType: 'normal', frameRate, filterDataID: 0, scaleX: scale, scaleY: scale },
  };
}

const payoutOf = (multiple: SymbolRow['multiple']): SymbolPayout =>
  typeof multiple === 'number' ? { kind: 'fixed', multiple } : { kind: 'range', min: multiple[0], max: multiple[1] };

/** The full record of a symbol. */
export function sourceSymbol(pack: SourcePackId, row: SymbolRow, dispatch: SymbolDispatch): SourcePackSymbol {
  const { id, name, body, sprite = body, speed, face = 1, spin = 0, swim, layer = 1, speech = 0, frost } = row;
  const payout = payoutOf(row.multiple);
  const art = artOf(row);
  const perFrame = speed / 60;
  return {
    id,
    key: `dragon${pack}_${id}`,
    payoutKey: `${pack}:${id}`,
    name,
    kind: row.kind ?? 'fish',
    payout,
    geometry: {
      coordinateSpace: 'original-960x540',
      width: sprite[0],
      height: sprite[1],
      scale: 1,
      collider: { type: 'rectangle', width: body[0], height: body[1], offsetX: 0, offsetY: 0 },
      hitStrategyId: 1,
    },
    motion: {
      sourceSpeed: perFrame,
      sourcePixelsPerSecond: speed,
      faceVectorType: face,
      ...(pack === 7001 && { faceStrategy: 'NormalFaceVector' as const }),
      rotation: spin,
    },
    art,
    dispatch,
    sourceSymbol: {
      id,
      enumNote: name,
      enumName: `Symbol${id}`,
      componentName: 'SymbolComponent',
      payout: String(payout.kind === 'fixed' ? payout.multiple : payout.min),
      groupLayer: layer,
      scale: 1,
      speed: perFrame,
      width: sprite[0],
      height: sprite[1],
      spaceWidth: sprite[0],
      spaceHeight: sprite[1],
      collisionRectangleOffsetX: 0,
      collisionRectangleOffsetY: 0,
      collisionRectangleWidth: body[0],
      collisionRectangleHeight: body[1],
      faceVectorType: face,
      rotation: spin,
      symbolResType: art.type === 'movieclip' ? 2 : 1,
      symbolResID: 1000 + id,
      moveLabelName: swim,
      fadeoutTime: 1000,
      dieLabelName: row.die ?? swim,
      stoneLabelName: row.stone ?? swim,
      isHitShake: art.type === 'movieclip',
      hitShakeDenominator: 2,
      isHitFilter: true,
      hitFilterDataID: 3,
      bgmSoundID: 0,
      speakSoundGroupIDByNormalBullet: speech,
      speakSoundGroupIDBySpecalBullet: speech,
      frzSpeed: frost[0],
      frzPlaySpeed: frost[1],
      afterFrzLock: 1000,
      frzFilterDataID: 15,
      frzEffectDBId: 0,
      frzEffectScale: 1,
      lockPointType: 1,
      lockPointShiftX: 0,
      lockPointShiftY: 0,
      symbolCheckHitType: 1,
      touchCheckHitType: 1,
      ...(pack !== 7001 && { isDragon: pack === 7004 && id >= 301 && id <= 305 }),
    },
  };
}
