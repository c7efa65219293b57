export { KeelCorvoAdapter } from './KeelCorvoAdapter';
