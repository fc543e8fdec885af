export { bridge as default, installHost, isInitialColorSchemeDark } from './device';
export type { HostHandle, StandInOptions } from './device/stand-in';
export * from './bridge/contract';
export * from './bridge/log-exception';
export { readMediaId, watchFilesOfHost } from './bridge/read-media';
export * from './bridge/requests';
export * from './bridge/subscriptions';
