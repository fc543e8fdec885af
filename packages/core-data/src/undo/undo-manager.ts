import { type Block, serialize } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { dequal } from 'dequal/lite';
import type { RecordKey } from '../entities/types';

interface Change {
	readonly from: unknown;
	readonly to: unknown;
}

/** The changes that one step made to one record, by field. */
export interface UndoEntry {
	readonly id: { readonly kind: string; readonly name: string; readonly recordId?: RecordKey };
	readonly changes: Readonly<Record<string, Change>>;
	/**
	 * The blocks before the step, if the step changes them. `changes` has none for a text's first edit. They are
	 * unknown if the step goes on with what was typed as HTML.
	 */
	readonly blocks?: readonly Block[];
}

/** One step of the undo history. */
export type UndoRecord = readonly UndoEntry[];

const isSameRecord = (
	{ id: a }: Pick<UndoEntry, 'id'>,
	{ id: b }: Pick<UndoEntry, 'id'>,
): boolean => a.kind === b.kind && a.name === b.name && String(a.recordId) === String(b.recordId);

/**
 * Returns the fields that a step changes, except for the selection, which is stored along with any other
 * field.
 */
const fieldsOf = ({ changes }: UndoEntry): string[] =>
	Object.keys(changes).filter((field) => field !== 'selection');

type IsSame = (change: Change, entry: UndoEntry) => boolean;

const changesSomething = (record: UndoRecord, isSame: IsSame): boolean =>
	record.some((entry) => fieldsOf(entry).some((field) => !isSame(entry.changes[field]!, entry)));

const isSameObject: IsSame = ({ from, to }) => Object.is(from, to);

/** Whether a save would write both lists alike. Unchanged blocks are the same objects in both. */
const areSavedAlike = (
	from: readonly Block[],
	to: readonly Block[],
	isInnerBlocks = false,
): boolean =>
	from.length === to.length &&
	from.every((block, index) => {
		const other = to[index]!;
		return (
			block === other ||
			(areSavedAlike(block.innerBlocks, other.innerBlocks, true) &&
				serialize(block, { isInnerBlocks }) === serialize(other, { isInnerBlocks }))
		);
	});

/** Whether the user sees no difference between both values of a field. */
const looksSame: IsSame = (change, { changes, blocks }) => {
	const { from, to } = change;
	if (change === changes.blocks && to) {
		const before = (from as Block[] | undefined) ?? blocks;
		return before !== undefined && areSavedAlike(before, to as Block[]);
	}
	// A function writes the text of the blocks, which are in the same step.
	return typeof to === 'function' || dequal(from, to);
};

/** Whether the user would see that the step is undone. Cached, as several buttons ask after each change. */
const isSeen = withWeakMapCache((step: UndoRecord): boolean => changesSomething(step, looksSame));

/** Whether both steps change the same field of the same record. */
const isAboutTheSame = (first: UndoRecord, second: UndoRecord): boolean =>
	second.some((entry) =>
		first.some(
			(other) =>
				isSameRecord(other, entry) && fieldsOf(entry).some((field) => field in other.changes),
		),
	);

/** Joins two steps into one, which leads from the state before the first to the state after the second. */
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
		// Blocks that were made of a text which the first step has changed aren't those before it.
		const blocks = earlier.blocks ?? ('content' in earlier.changes ? undefined : entry.blocks);
		joined[index] = { ...earlier, changes, blocks };
	}
	return joined;
}

/**
 * For each field of the entry, finds the first step in this order that changes the field, and replaces the
 * field's value at one end of the step.
 */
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
 * The number of steps that are stored, more than anybody undoes by hand. A step of typing in a long post
 * takes some kilobytes of memory, but a step that replaced everything keeps the whole content that was there
 * before.
 */
export const MOST_STEPS = 300;

/** The undo history of all records together. The oldest steps are dropped when there are too many. */
export interface UndoManager {
	/**
	 * Adds a step, after which nothing can be redone. A staged change, such as one letter while the user
	 * types, is joined to the latest step if that changed the same field. So one undo reverts all letters
	 * that were typed, together with the changes that followed from them automatically. A record without
	 * changes adds no step. A call without a record closes the latest step.
	 */
	addRecord: (record?: UndoRecord, isStaged?: boolean) => void;
	/**
	 * Makes a change a part of the present state without adding a step. When undo and redo lead back to this
	 * state, they keep the change.
	 */
	amendPresent: (entry: UndoEntry) => void;
	/** Moves back by one step, and returns the step for the caller to revert. */
	undo: () => UndoRecord | undefined;
	/** Moves forward by one step, and returns the step for the caller to apply again. */
	redo: () => UndoRecord | undefined;
	/** Returns the latest step. It is a new object whenever the step has changed. */
	getLast: () => UndoRecord | undefined;
	hasUndo: () => boolean;
	hasRedo: () => boolean;
	/** Removes the steps that change any of these fields of a record. */
	forget: (id: UndoEntry['id'], fields: readonly string[]) => void;
	/** Removes all steps. */
	clear: () => void;
}

export function createUndoManager(): UndoManager {
	/** The first `done` steps can be undone, the others can be redone. */
	const steps: UndoRecord[] = [];
	let done = 0;
	/** Whether staged changes can still be joined to the latest step. */
	let isOpen = false;
	/**
	 * Makes a step a part of its neighbour, so that undo and redo still lead to the same states. A step without
	 * this neighbour is removed.
	 */
	function absorb(place: number, neighbour: number): void {
		const first = Math.min(place, neighbour);
		if (steps[neighbour]) steps.splice(first, 2, join(steps[first]!, steps[first + 1]!));
		else steps.splice(place, 1);
	}
	/**
	 * Leaves no step next to the present state that the user wouldn't see, such as one in which a letter was
	 * typed and deleted. That isn't checked while a step grows, as it would slow down typing in long posts.
	 */
	function settle(): void {
		for (; done > 0 && !isSeen(steps[done - 1]!); done--) {
			absorb(done - 1, done - 2);
			isOpen = false;
		}
		while (done < steps.length && !isSeen(steps[done]!)) absorb(done, done + 1);
	}
	return {
		addRecord(record, isStaged = false) {
			if (!record) {
				isOpen = false;
				return;
			}
			const last = steps[done - 1];
			if (isStaged && isOpen && last && isAboutTheSame(last, record)) {
				steps[done - 1] = join(last, record);
			} else if (changesSomething(record, isSameObject)) {
				steps.length = done;
				steps.push(record);
				steps.splice(0, steps.length - MOST_STEPS);
				done = steps.length;
				isOpen = true;
			}
		},
		amendPresent(entry) {
			settle();
			const all = [...steps.keys()];
			setEnd(steps, all.slice(0, done).toReversed(), entry, 'to');
			setEnd(steps, all.slice(done), entry, 'from');
		},
		undo() {
			settle();
			isOpen = false;
			return done > 0 ? steps[--done] : undefined;
		},
		redo() {
			settle();
			isOpen = false;
			return done < steps.length ? steps[done++] : undefined;
		},
		getLast: () => steps[done - 1],
		hasUndo() {
			settle();
			return done > 0;
		},
		hasRedo() {
			settle();
			return done < steps.length;
		},
		forget(id, fields) {
			const isKept = (step: UndoRecord) =>
				!step.some(
					(entry) => isSameRecord(entry, { id }) && fields.some((field) => field in entry.changes),
				);
			const kept = steps.filter(isKept);
			if (kept.length === steps.length) return;
			done = steps.slice(0, done).filter(isKept).length;
			steps.splice(0, steps.length, ...kept);
			isOpen = false;
		},
		clear() {
			steps.length = 0;
			done = 0;
		},
	};
}
