import type { BlockAttributeValues } from '@veltrane/blocks';
import { addFilter } from '@veltrane/hooks';
import { type ComponentType, memo, useContext } from 'react';
import { useBlockEditContext } from '../../edit-context';
import {
	blockEditingModeKey,
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
} from '../../edit-context/context';
import { IsInPage } from '../../edit-context/is-in-page';
import type { Layout } from '../../styles/layout';
import { pickAttributes } from '../../styles/supports/feature';

/** What the controls of a feature get, beside those of its attributes that hold something. */
export interface FeatureEditProps {
	name: string;
	clientId: string;
	isSelected?: boolean;
	setAttributes: (attributes: BlockAttributeValues) => void;
	__unstableParentLayout?: Layout;
}

/** A feature with controls. */
export interface EditFeature {
	hasSupport(name: string): boolean;
	attributeKeys?: readonly string[];
	edit: ComponentType<FeatureEditProps>;
	/** Its controls also show while a block inside is selected. */
	shareWithChildBlocks?: boolean;
	/** For controls of which a phone and a page each have their own. */
	only?: 'phone' | 'page';
}

type EditProps = FeatureEditProps & { attributes: BlockAttributeValues };

/** Shows the controls of the features beside the view of each block that supports them and can be edited fully. */
export function createBlockEditFilter(features: readonly EditFeature[]): void {
	// A block's text changes with every key stroke; what its controls show doesn't.
	const controls = features.map((feature) => ({ ...feature, Edit: memo(feature.edit) }));
	const withBlockEditHooks = (BlockEdit: ComponentType<EditProps>) =>
		function EditWithSupportControls(props: EditProps) {
			const { name, clientId, isSelected, setAttributes, __unstableParentLayout } = props;
			const context = useBlockEditContext();
			const place = useContext(IsInPage) ? 'page' : 'phone';
			const isShown = ({ hasSupport, shareWithChildBlocks, only = place }: EditFeature) =>
				only === place &&
				(context[mayDisplayControlsKey] ||
					(shareWithChildBlocks && context[mayDisplayParentControlsKey])) &&
				context[blockEditingModeKey] === 'default' &&
				hasSupport(name);
			return (
				<>
					{controls.map(
						(feature, index) =>
							isShown(feature) && (
								<feature.Edit
									key={index}
									{...{ name, clientId, isSelected, setAttributes, __unstableParentLayout }}
									{...pickAttributes(props.attributes, feature.attributeKeys)}
								/>
							),
					)}
					<BlockEdit {...props} />
				</>
			);
		};
	addFilter('editor.BlockEdit', 'core/editor/hooks', withBlockEditHooks);
}
