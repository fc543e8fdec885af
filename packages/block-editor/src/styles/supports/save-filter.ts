import type { BlockAttributeValues, BlockType } from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import type { BlockSupportFeature, RootProps } from './feature';
import { perType } from './per-type';

export const SAVE_FILTER = 'blocks.getSaveContent.extraProps';

function removeEmptyClassName(props: RootProps): RootProps {
	if (!props.className) delete props.className;
	return props;
}

/** Gives the features a say in saved blocks, in this order and before anybody else. */
export function createBlockSaveFilter(features: readonly BlockSupportFeature[]): void {
	const featuresOf = perType((type) => features.filter(({ hasSupport }) => hasSupport(type)));
	function addSaveProps(props: RootProps, type: BlockType, attributes: BlockAttributeValues) {
		for (const feature of featuresOf(type)) {
			const isUsed = feature.attributeKeys.some((key) => attributes[key]);
			if (isUsed) feature.addSaveProps(props, type, attributes);
		}
		return props;
	}
	addFilter(SAVE_FILTER, 'core/editor/hooks', addSaveProps, 0);
	addFilter(SAVE_FILTER, 'core/editor/hooks', removeEmptyClassName);
}
