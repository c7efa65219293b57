/** Particles as packages describe them: emitters are read, run and drawn as quads, without a page or an engine. */
export { MESH, readEmitter } from './emitter-art';
export type { EmitterArt } from './emitter-art';
export { FlatEmitter } from './flat-emitter';
export type { FlatSettings } from './flat-emitter';
export { writeMeshes, writeQuads } from './quads';
export type { Eye, Vertices } from './quads';
export { countRibbons, writeRibbons } from './ribbons';
export { SolidEmitter } from './solid-emitter';
export { plainColor } from './color-range';
