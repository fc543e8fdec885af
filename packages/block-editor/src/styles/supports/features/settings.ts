import { type BlockType, hasBlockSupport } from '@veltrane/blocks';
import { declareAttributes } from '../feature';

/** What a container allows and offers to the blocks inside it, in place of the theme. */
export const addSettingsAttribute = (type: BlockType): BlockType =>
	hasBlockSupport(type, '__experimentalSettings')
		? declareAttributes(type, { settings: { type: 'object' } })
		: type;
