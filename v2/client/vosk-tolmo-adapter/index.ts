export { SPECS, type TolmoGame, type TolmoSpec } from './games';
