import { createModuleLogger } from 'lib0/logging';

/** Writes to the log of the transport between peers, which a page can switch on. */
export const log = createModuleLogger('y-webrtc');
