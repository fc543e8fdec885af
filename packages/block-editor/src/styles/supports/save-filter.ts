/*
 * Lets the supported features add their props to a saved block, then removes a class name that was
 * left empty.
 */
import type { BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { withWeakMapCache } from '@veltrane/data';
import { addFilter } from '@veltrane/hooks';
import type { BlockSupportFeature, RootProps } from './feature';

export const SAVE_FILTER = 'blocks.getSaveContent.extraProps';

function removeEmptyClassName(props: RootProps): RootProps {
	if (!props.className) delete props.className;
	return props;
}

/** Has the features add their props to saved blocks, in this order and before the filters of plug-ins. */
export function createBlockSaveFilter(features: readonly BlockSupportFeature[]): void {
	const keysOf = withWeakMapCache((type: BlockType) =>
		features
			.filter(({ hasSupport }) => hasSupport(type))
			.flatMap((feature) => feature.attributeKeys.map((key) => ({ key, feature }))),
	);
	function addSaveProps(props: RootProps, type: BlockType, attributes: BlockAttributeValues) {
		let done: BlockSupportFeature | undefined;
		for (const { key, feature } of keysOf(type)) {
			// A feature's keys are adjacent, so remembering the last feature is enough to run it
			// once, even if `textColor` and `style` are both set.
			if (feature === done || !attributes[key]) continue;
			// The result is ignored: a feature has to change `props` in place.
			feature.addSaveProps(props, type, attributes);
			done = feature;
		}
		return props;
	}
	addFilter(SAVE_FILTER, 'core/editor/hooks', addSaveProps, 0);
	addFilter(SAVE_FILTER, 'core/editor/hooks', removeEmptyClassName);
}
