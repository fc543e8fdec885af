import type { RecordKey } from '../entities/types';

interface Change {
	readonly from: unknown;
	readonly to: unknown;
}

/** What one step changed in one record, by field. */
export interface UndoEntry {
	readonly id: { readonly kind: string; readonly name: string; readonly recordId?: RecordKey };
	readonly changes: Readonly<Record<string, Change>>;
}

/** One step of the history. */
export type UndoRecord = readonly UndoEntry[];

const isSameRecord = ({ id: a }: UndoEntry, { id: b }: UndoEntry): boolean =>
	a.kind === b.kind && a.name === b.name && String(a.recordId) === String(b.recordId);

/** The fields that a step is about. The caret goes along with any of them. */
const fieldsOf = ({ changes }: UndoEntry): string[] =>
	Object.keys(changes).filter((field) => field !== 'selection');

const changesSomething = (record: UndoRecord): boolean =>
	record.some((entry) =>
		fieldsOf(entry).some((field) => {
			const { from, to } = entry.changes[field]!;
			return !Object.is(from, to);
		}),
	);

/** Whether both changed a field of the same record. */
const isAboutTheSame = (first: UndoRecord, second: UndoRecord): boolean =>
	second.some((entry) =>
		first.some(
			(other) =>
				isSameRecord(other, entry) && fieldsOf(entry).some((field) => field in other.changes),
		),
	);

/** Both as one step, which leads from before the first to after the second. */
function join(first: UndoRecord, second: UndoRecord): UndoRecord {
	const joined = [...first];
	for (const entry of second) {
		const index = joined.findIndex((other) => isSameRecord(other, entry));
		const earlier = joined[index];
		if (!earlier) {
			joined.push(entry);
			continue;
		}
		const changes = { ...earlier.changes };
		for (const [field, { from, to }] of Object.entries(entry.changes)) {
			changes[field] = { from: field in changes ? changes[field]!.from : from, to };
		}
		joined[index] = { ...earlier, changes };
	}
	return joined;
}

/** Gives the first of the steps that changes a field of the record another value at one of its ends. */
function setEnd(steps: UndoRecord[], order: number[], entry: UndoEntry, end: keyof Change): void {
	for (const [field, { to }] of Object.entries(entry.changes)) {
		const isMet = (other: UndoEntry) => isSameRecord(other, entry) && field in other.changes;
		const index = order.find((at) => steps[at]!.some(isMet));
		if (index !== undefined) {
			steps[index] = steps[index]!.map((other) =>
				isMet(other)
					? {
							...other,
							changes: { ...other.changes, [field]: { ...other.changes[field]!, [end]: to } },
						}
					: other,
			);
		}
	}
}

/**
 * More than anybody takes back by hand. Typing costs a long post some kilobytes a step, but a step that
 * replaced everything holds all that was there before.
 */
export const MOST_STEPS = 300;

/** The editing history of all records together; of its steps the oldest are forgotten in time. */
export interface UndoManager {
	/**
	 * Adds a step, after which nothing can be redone. A staged change, one letter of many, amends the step
	 * that changed the same just before: whoever undoes takes back all of it at once, and never only what
	 * followed by itself. What changes nothing is no step; no record at all closes the latest one.
	 */
	addRecord: (record?: UndoRecord, isStaged?: boolean) => void;
	/** Takes a change that is no step: undo and redo lead back to the present with it. */
	amendPresent: (entry: UndoEntry) => void;
	/** Takes the latest step back and tells what it changed. */
	undo: () => UndoRecord | undefined;
	/** Makes the step that was taken back last again and tells what it changes. */
	redo: () => UndoRecord | undefined;
	/** What undo would take back: another one once that has changed. */
	getLast: () => UndoRecord | undefined;
	hasUndo: () => boolean;
	hasRedo: () => boolean;
	/** Forgets every step. */
	clear: () => void;
}

export function createUndoManager(): UndoManager {
	/** What can be undone comes first, then what can be redone. */
	const steps: UndoRecord[] = [];
	let done = 0;
	/** Whether staged changes may still amend the latest step. */
	let isOpen = false;
	return {
		addRecord(record, isStaged = false) {
			if (!record) {
				isOpen = false;
				return;
			}
			if (!changesSomething(record)) {
				return;
			}
			steps.length = done;
			const last = steps.at(-1);
			if (isStaged && isOpen && last && isAboutTheSame(last, record)) {
				const amended = join(last, record);
				isOpen = changesSomething(amended);
				steps.splice(-1, 1, ...(isOpen ? [amended] : []));
			} else {
				steps.push(record);
				steps.splice(0, steps.length - MOST_STEPS);
				isOpen = true;
			}
			done = steps.length;
		},
		amendPresent(entry) {
			const all = [...steps.keys()];
			setEnd(steps, all.slice(0, done).toReversed(), entry, 'to');
			setEnd(steps, all.slice(done), entry, 'from');
		},
		undo() {
			isOpen = false;
			return done > 0 ? steps[--done] : undefined;
		},
		redo() {
			isOpen = false;
			return done < steps.length ? steps[done++] : undefined;
		},
		getLast: () => steps[done - 1],
		hasUndo: () => done > 0,
		hasRedo: () => done < steps.length,
		clear() {
			steps.length = 0;
			done = 0;
		},
	};
}
