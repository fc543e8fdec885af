import { expect, it } from 'vitest';
import { shouldOverwriteState } from './undo-rules';

const edit = (edits: object) => ({ type: 'EDIT_POST', edits });

it.each([
	[edit({ title: 'b', slug: 'b' }), edit({ slug: 'a', title: 'a' }), true],
	[edit({ title: 'b' }), edit({ slug: 'a', title: 'a' }), false],
	[edit({ title: 'b' }), undefined, false],
	[{ type: 'RESET_EDITOR_BLOCKS' }, undefined, true],
	[{ type: 'RESET_EDITOR_BLOCKS', shouldCreateUndoLevel: true }, undefined, false],
])('%j after %j is the same step: %j', (action, previous, isSame) => {
	expect(shouldOverwriteState(action, previous)).toBe(isSame);
});
