import { type Block, doBlocksMatchTemplate, synchronizeBlocksWithTemplate } from '@veltrane/blocks';
import type { Action } from '../state/actions';
import type { Thunk } from './thunk';

export const setTemplateValidity = (isValid: boolean): Action => ({
	type: 'SET_TEMPLATE_VALIDITY',
	isValid,
});

/** Replaces all blocks of the post. */
export function resetBlocks(blocks: readonly Block[]): Thunk {
	return ({ dispatch }) => {
		dispatch({ type: 'RESET_BLOCKS', blocks });
		dispatch.validateBlocksToTemplate(blocks);
	};
}

/** Checks whether the blocks match the post's template. Returns the result if it has changed, else undefined. */
export function validateBlocksToTemplate(blocks: readonly Block[]): Thunk<boolean | undefined> {
	return ({ select, dispatch }) => {
		const template = select.getTemplate();
		const isValid =
			!template || select.getTemplateLock() !== 'all' || doBlocksMatchTemplate(blocks, template);
		if (isValid === select.isValidTemplate()) {
			return undefined;
		}
		dispatch.setTemplateValidity(isValid);
		return isValid;
	};
}

/** Changes the post's blocks so that they match its template. */
export function synchronizeTemplate(): Thunk {
	return ({ select, dispatch }) => {
		dispatch({ type: 'SYNCHRONIZE_TEMPLATE' });
		dispatch.resetBlocks(
			synchronizeBlocksWithTemplate([...select.getBlocks()], select.getTemplate()),
		);
	};
}
