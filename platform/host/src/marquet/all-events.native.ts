import { findNodeHandle } from 'react-native';
import RawEventEmitter, { type RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';

/** Hears every event of every view, also of those that React has forgotten. */
export const hearAll = (hear: (event: RawEvent) => void): { remove(): void } =>
	RawEventEmitter.addListener('*', hear);

/** The number by which events, and other views, name a view; none in a browser. */
export const tagOf = (view: Parameters<typeof findNodeHandle>[0]): number | null | undefined =>
	findNodeHandle(view);

/** Whether a view may have told something that the script has yet to hear. */
export const areEventsLate = true;
