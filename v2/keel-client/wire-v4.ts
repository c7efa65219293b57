/** The wire format between client and authority: binary messages, one MessagePack map in each. */
export * from './batch-decoder';
export * from './client-frame';
export * from './codec';
export * from './frames';
