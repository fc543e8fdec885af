import { withWeakMapCache } from '@veltrane/data';
import type { EntityRecord } from '../entities/types';

type Path = string | readonly string[];

const stepsOf = (path: Path): readonly string[] => (typeof path === 'string' ? [path] : path);

/** What stands at the end of the path; undefined when a step is missing. */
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
 * Puts the value at the end of the path. The objects on the way are made, or copied when they are there:
 * they may belong to somebody else.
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

/** Sets an own member whatever its name is. */
const define = (holder: EntityRecord, name: string, value: unknown) =>
	Object.defineProperty(holder, name, {
		value,
		configurable: true,
		enumerable: true,
		writable: true,
	});

const picksOf = withWeakMapCache((_item: EntityRecord) => new Map<string, EntityRecord>());

/** A record with these fields of the item alone; the same one for the same item and fields. */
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
