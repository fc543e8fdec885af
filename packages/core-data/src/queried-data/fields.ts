import { withWeakMapCache } from '@veltrane/data';
import type { EntityRecord } from '../entities/types';

type Path = string | readonly string[];

const stepsOf = (path: Path): readonly string[] => (typeof path === 'string' ? [path] : path);

/** Returns the value at the end of the path, or undefined if a part of the path is missing. */
export function getNestedValue(object: unknown, path: Path): unknown {
	return stepsOf(path).reduce<unknown>(
		(value, step) =>
			typeof value === 'object' && value !== null && Object.hasOwn(value, step)
				? (value as EntityRecord)[step]
				: undefined,
		object,
	);
}

/**
 * Sets the value at the end of the path. Missing objects on the way are created. Existing ones are copied, as
 * they may be in use elsewhere.
 */
export function setNestedValue(object: EntityRecord, path: Path, value: unknown): void {
	const steps = stepsOf(path);
	let holder = object;
	for (const step of steps.slice(0, -1)) {
		const inner: unknown = Object.hasOwn(holder, step) ? holder[step] : undefined;
		define(holder, step, typeof inner === 'object' ? { ...inner } : {});
		holder = holder[step];
	}
	define(holder, steps.at(-1)!, value);
}

/** Sets an own property, whatever its name is. An assignment to "__proto__" would change the prototype. */
const define = (holder: EntityRecord, name: string, value: unknown) =>
	Object.defineProperty(holder, name, {
		value,
		configurable: true,
		enumerable: true,
		writable: true,
	});

const picksOf = withWeakMapCache((_item: EntityRecord) => new Map<string, EntityRecord>());

/** Returns a record with only these fields of the item. The same item and fields give the same object. */
export function pickFields(item: EntityRecord, fields: readonly string[]): EntityRecord {
	const picks = picksOf(item);
	const key = fields.join();
	let pick = picks.get(key);
	if (!pick) {
		pick = {};
		for (const field of fields) {
			const path = field.split('.');
			setNestedValue(pick, path, getNestedValue(item, path));
		}
		picks.set(key, pick);
	}
	return pick;
}
