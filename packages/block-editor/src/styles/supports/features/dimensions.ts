import { type BlockAttributeValues, type BlockType, hasBlockSupport } from '@veltrane/blocks';
import { hasFeature } from '../feature';
import { getInlineStyles } from './style';

/** Returns the style for blocks that save their spacing on an inner element. */
export const getSpacingClassesAndStyles = ({ style }: BlockAttributeValues) => ({
	style: getInlineStyles({ spacing: style?.spacing }),
});

/** Returns the style for blocks that save their shadow on an inner element. */
export const getShadowClassesAndStyles = ({ style }: BlockAttributeValues) => ({
	style: getInlineStyles({ shadow: style?.shadow }),
});

/** @public */
export const hasShadowSupport = (type: string | BlockType): boolean =>
	hasBlockSupport(type, 'shadow');

export const hasDimensionsSupport = (type: string | BlockType, feature = 'any'): boolean =>
	hasFeature(type, 'dimensions', feature, ['aspectRatio', 'minHeight']);
