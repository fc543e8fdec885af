import { createModuleLogger } from 'lib0/logging';

/** Writes to the log of the transport that connects editors. A page can switch this log on. */
export const log = createModuleLogger('y-webrtc');
