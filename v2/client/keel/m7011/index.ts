export { Keel7011Adapter } from './Keel7011Adapter';
