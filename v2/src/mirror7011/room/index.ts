export { mirror7011BoundAim } from './aim';
export { mirror7011Point, mirror7011SymbolAllowed } from './entities';
export { validateMirror7011RoomInit, type Mirror7011RoomInit } from './init';
export { Mirror7011RoomModel } from './Mirror7011RoomModel';
