import type { RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';

/** In a browser, a view that React takes away is gone at once, and tells nothing more. */
export const hearAll = (_hear: (event: RawEvent) => void): { remove(): void } => ({ remove() {} });

export const tagOf = (_view: unknown): number | null | undefined => undefined;

/** Whether a view may have told something that the script has yet to hear. In a browser they are one. */
export const areEventsLate = false;
