/** An action that an editor with an undo history of its own has recorded. */
interface RecordedAction {
	type: string;
	edits?: object;
	shouldCreateUndoLevel?: boolean;
}

export function hasSameKeys(a: object, b: object): boolean {
	const keys = Object.keys(a);
	return keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key));
}

export const isUpdatingSamePostProperty = (
	action: RecordedAction,
	previous: RecordedAction,
): boolean => action.type === 'EDIT_POST' && hasSameKeys(action.edits ?? {}, previous.edits ?? {});

/** Whether an action belongs to the same undo step as the one before it. */
export function shouldOverwriteState(action: RecordedAction, previous?: RecordedAction): boolean {
	if (action.type === 'RESET_EDITOR_BLOCKS') {
		return !action.shouldCreateUndoLevel;
	}
	return previous?.type === action.type && isUpdatingSamePostProperty(action, previous);
}
