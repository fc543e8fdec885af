import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { EMPTY_ARRAY, type Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { applyFilters } from '@veltrane/hooks';
import { useEffect } from 'react';

/** The types of blocks that show parts of the post inside a template. */
const CONTENT_TYPES = applyFilters<readonly string[]>('editor.postContentBlockTypes', [
	'core/post-title',
	'core/post-featured-image',
	'core/post-content',
	'core/template-part',
]);

const TOP_LEVEL = [''];

/** Sets the editing modes of these blocks for as long as the view is mounted. */
function useEditingModes(contentOnly: readonly string[], disabled: readonly string[]): void {
	const registry = useRegistry();
	useEffect(() => {
		const { setBlockEditingMode, unsetBlockEditingMode } = registry.dispatch(blockEditorStore);
		registry.batch(() => {
			contentOnly.forEach((clientId) => setBlockEditingMode(clientId, 'contentOnly'));
			disabled.forEach((clientId) => setBlockEditingMode(clientId, 'disabled'));
		});
		return () =>
			registry.batch(() =>
				[...contentOnly, ...disabled].forEach((clientId) => unsetBlockEditingMode(clientId)),
			);
	}, [registry, contentOnly, disabled]);
}

/**
 * Returns the ids of the blocks that show parts of the post. Blocks inside a list of posts are left out, as
 * they show other posts, and so are blocks inside one of the returned blocks.
 */
function findContentBlocks(select: Select): readonly string[] {
	const { getBlockName, getBlockParents, getBlocksByName } = select(blockEditorStore);
	const shields = (clientId: string) =>
		['core/query', ...CONTENT_TYPES].includes(getBlockName(clientId) ?? '');
	return CONTENT_TYPES.flatMap((name) => getBlocksByName(name)).filter(
		(clientId) => !getBlockParents(clientId).some(shields),
	);
}

function findTemplateBlocks(select: Select): readonly string[] {
	const { getBlockOrder, getBlocksByName } = select(blockEditorStore);
	const parts = getBlocksByName('core/template-part');
	return [...TOP_LEVEL, ...parts.flatMap((clientId) => getBlockOrder(clientId))];
}

/** Makes everything in a locked template read-only, except for the parts of the post. */
export function TemplateLockedEditingModes(): null {
	useEditingModes(useSelect(findContentBlocks, []), useSelect(findTemplateBlocks, []));
	return null;
}

/** Lets the user edit the entries of a menu, but not the navigation block that contains them. */
export function NavigationEditingMode(): null {
	const first = useSelect((select) => select(blockEditorStore).getBlockOrder().slice(0, 1), []);
	useEditingModes(first, EMPTY_ARRAY);
	return null;
}
