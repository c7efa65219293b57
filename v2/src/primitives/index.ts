// Without `sources` and `tiers`: they hold the catalogue, and whatever imports it is drawn anew with each changed bet.
export * from './checks';
export * from './domain-error';
export * from './hex';
