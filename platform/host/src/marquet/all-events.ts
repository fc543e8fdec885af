import type { RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';

/** Does nothing: in a browser, a view that React removes disappears at once and sends no more events. */
export const hearAll = (_hear: (event: RawEvent) => void): { remove(): void } => ({ remove() {} });

export const tagOf = (_view: unknown): number | null | undefined => undefined;

/**
 * Whether a view may have sent events that the script hasn't received yet. Never so in a browser, where views
 * and script run in the same thread.
 */
export const areEventsLate = false;
