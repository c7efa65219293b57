export * from './KeelFireReceipts';
export * from './KeelNativeReceipts';
export * from './KeelPresentationReceipts';
