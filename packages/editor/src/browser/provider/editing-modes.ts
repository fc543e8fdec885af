import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { EMPTY_ARRAY, type Select } from '@veltrane/data';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { applyFilters } from '@veltrane/hooks';
import { useEffect } from 'react';

/** The blocks of a template that show what belongs to the post. */
const CONTENT_TYPES = applyFilters<readonly string[]>('editor.postContentBlockTypes', [
	'core/post-title',
	'core/post-featured-image',
	'core/post-content',
	'core/template-part',
]);

const TOP_LEVEL = [''];

/** Holds blocks in editing modes for as long as the view is there. */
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

/** Not those in lists of posts, which show other posts, and not those within one another. */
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

/** In a locked template, lets nothing be edited but what belongs to the post. */
export function TemplateLockedEditingModes(): null {
	useEditingModes(useSelect(findContentBlocks, []), useSelect(findTemplateBlocks, []));
	return null;
}

/** Lets a menu's entries be edited, and not the block that shows it. */
export function NavigationEditingMode(): null {
	const first = useSelect((select) => select(blockEditorStore).getBlockOrder().slice(0, 1), []);
	useEditingModes(first, EMPTY_ARRAY);
	return null;
}
