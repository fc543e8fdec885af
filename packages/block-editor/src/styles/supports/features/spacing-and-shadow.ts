import type { BlockAttributeValues } from '@veltrane/blocks';
import { getInlineStyles } from './style';

/** For blocks that save their spacing on an element inside. */
export const getSpacingClassesAndStyles = ({ style }: BlockAttributeValues) => ({
	style: getInlineStyles({ spacing: style?.spacing }),
});

/** For blocks that save their shadow on an element inside. */
export const getShadowClassesAndStyles = ({ style }: BlockAttributeValues) => ({
	style: getInlineStyles({ shadow: style?.shadow }),
});
