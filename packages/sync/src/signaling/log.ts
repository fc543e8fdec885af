import { createModuleLogger } from 'lib0/logging';

/** The log of the transport between peers, which a page can switch on. */
export const log = createModuleLogger('y-webrtc');
