export * from './checks';
export * from './domain-error';
export * from './sources';
