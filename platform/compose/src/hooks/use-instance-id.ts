import { useState } from 'react';

const instances = new Map<object | string, number>();

function nextInstance(key: object | string): number {
	const instance = (instances.get(key) ?? 0) + 1;
	instances.set(key, instance);
	return instance;
}

/**
 * A number that no other use under the same `key` has, the same for the life of the view; with a
 * `prefix` the two joined by a hyphen. Never 0, so that it can't be taken for a missing id.
 */
export function useInstanceId(key: object | string): number;
export function useInstanceId(key: object | string, prefix: string): string;
export function useInstanceId(key: object | string, prefix?: string): number | string {
	const [instance] = useState(() => nextInstance(key));
	return prefix ? `${prefix}-${instance}` : instance;
}
