import { useState } from 'react';

const instances = new Map<object | string, number>();

function nextInstance(key: object | string): number {
	const instance = (instances.get(key) ?? 0) + 1;
	instances.set(key, instance);
	return instance;
}

/**
 * Returns a number that no other use with the same `key` has, and that stays the same for the life of the
 * view. With a `prefix`, returns both joined by a hyphen. The number is never 0, which could be taken for a
 * missing id.
 */
export function useInstanceId(key: object | string): number;
export function useInstanceId(key: object | string, prefix: string): string;
export function useInstanceId(key: object | string, prefix?: string): number | string {
	const [instance] = useState(() => nextInstance(key));
	return prefix ? `${prefix}-${instance}` : instance;
}
