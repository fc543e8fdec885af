import type { EntityRecord } from '@veltrane/core-data';
import { useRef } from 'react';
import { useEditorActions } from './use-editor';

/**
 * Edits the post in one step for undo until `end` is called: half an excerpt is nothing to go back to.
 */
export function useStep() {
	const { editPost } = useEditorActions();
	const isBegun = useRef(false);
	return {
		edit(edits: EntityRecord): void {
			editPost(edits, { isCached: isBegun.current });
			isBegun.current = true;
		},
		end(): void {
			isBegun.current = false;
		},
	};
}
