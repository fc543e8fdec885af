import { type BlockTransforms, createBlock } from '@veltrane/blocks';
import type { CalendarAttributes } from './index';

export const transforms: BlockTransforms<CalendarAttributes> = {
	from: [
		{ type: 'block', blocks: ['core/archives'], transform: () => createBlock('core/calendar') },
	],
	to: [{ type: 'block', blocks: ['core/archives'], transform: () => createBlock('core/archives') }],
};
