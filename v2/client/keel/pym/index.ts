export { KeelPymAdapter } from './KeelPymAdapter';
