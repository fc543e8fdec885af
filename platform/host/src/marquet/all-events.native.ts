import { findNodeHandle } from 'react-native';
import RawEventEmitter, { type RawEvent } from 'react-native/Libraries/Core/RawEventEmitter';

/** Calls `hear` for every event of every native view, including views that React has already removed. */
export const hearAll = (hear: (event: RawEvent) => void): { remove(): void } =>
	RawEventEmitter.addListener('*', hear);

/** Returns the number by which events refer to a view. Undefined in a browser. */
export const tagOf = (view: Parameters<typeof findNodeHandle>[0]): number | null | undefined =>
	findNodeHandle(view);

/** Whether a view may have sent events that the script hasn't received yet. */
export const areEventsLate = true;
