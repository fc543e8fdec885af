import type { EntityRecord } from '@veltrane/core-data';
import { useRef } from 'react';
import { useEditorActions } from './use-editor';

/**
 * Edits the post in a single undo step until `end` is called, because nobody wants to go back to half an
 * excerpt.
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
