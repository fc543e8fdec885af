import { type BlockType, hasBlockSupport } from '@veltrane/blocks';
import { declareAttributes } from '../feature';

/** Adds the attribute `settings`, with which a container overrides the theme's settings for its inner blocks. */
export const addSettingsAttribute = (type: BlockType): BlockType =>
	hasBlockSupport(type, '__experimentalSettings')
		? declareAttributes(type, { settings: { type: 'object' } })
		: type;
