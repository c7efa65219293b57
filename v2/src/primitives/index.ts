export * from './checks';
export * from './domain-error';
export * from './hex';
export * from './tiers';
