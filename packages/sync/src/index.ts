/** @public */
export { connectIndexDb } from './connect-index-db';
/** @public */
export { createWebRTCConnection } from './connect-webrtc';
export { getSyncProvider } from './get-sync-provider';
export { type SyncConfig, type SyncProvider, createSyncProvider } from './sync-provider';
