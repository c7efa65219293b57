export { KeelMarlAdapter } from './KeelMarlAdapter';
