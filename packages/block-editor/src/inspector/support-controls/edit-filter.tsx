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

/**
 * The props of a feature's controls. Each of the feature's attributes that has a value is passed as a further
 * prop.
 */
export interface FeatureEditProps {
	name: string;
	clientId: string;
	isSelected?: boolean;
	setAttributes: (attributes: BlockAttributeValues) => void;
	__unstableParentLayout?: Layout;
}

/** A block support with controls for its attributes. */
export interface EditFeature {
	hasSupport(name: string): boolean;
	attributeKeys?: readonly string[];
	edit: ComponentType<FeatureEditProps>;
	/** Whether the controls are also shown while a block inside is selected. */
	shareWithChildBlocks?: boolean;
	/** Limits the controls to the phone or to the browser edition, where the two have different ones. */
	only?: 'phone' | 'page';
}

type EditProps = FeatureEditProps & { attributes: BlockAttributeValues };

/** Adds the controls of these features to the view of each block that supports them and can be fully edited. */
export function createBlockEditFilter(features: readonly EditFeature[]): void {
	// Memoized, as the block renders with every key stroke, while the controls' props rarely change.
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
