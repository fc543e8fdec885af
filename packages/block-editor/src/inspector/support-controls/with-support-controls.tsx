import { type BlockAttributeValues, getBlockType } from '@veltrane/blocks';
import { type ComponentType, type ReactNode, useMemo } from 'react';
import { useBlockEditContext } from '../../edit-context';
import {
	blockEditingModeKey,
	mayDisplayControlsKey,
	mayDisplayParentControlsKey,
} from '../../edit-context/context';
import { ColorPanel, TypographyPanel } from '../style-panels';
import { align } from '../../styles/supports/features/align';
import { anchor } from '../../styles/supports/features/root-attributes';
import { style } from '../../styles/supports/features/style';
import { AlignmentButton } from './alignment-button';
import { AnchorField } from './anchor-field';

interface EditProps {
	name: string;
	attributes: BlockAttributeValues;
	setAttributes: (attributes: BlockAttributeValues) => void;
}

/** Drawn anew only when the look of the block changes: its text does with every key stroke. */
function StylePanels({ name, attributes, setAttributes }: EditProps): ReactNode {
	const { style: own, textColor, backgroundColor, gradient, fontSize } = attributes;
	return useMemo(() => {
		const look = { style: own, textColor, backgroundColor, gradient, fontSize };
		const props = { name, attributes: look, setAttributes };
		return (
			<>
				<ColorPanel {...props} />
				<TypographyPanel {...props} />
			</>
		);
	}, [name, setAttributes, own, textColor, backgroundColor, gradient, fontSize]);
}

/** Beside the view of a block, what its type gains by its supports: in the toolbar and in the settings. */
export const withSupportControls = (
	BlockEdit: ComponentType<EditProps>,
): ComponentType<EditProps> =>
	function EditWithSupportControls(props) {
		const { name, attributes, setAttributes } = props;
		const context = useBlockEditContext();
		const type = context[blockEditingModeKey] === 'default' ? getBlockType(name) : undefined;
		const isOwnTurn = context[mayDisplayControlsKey];
		const isShared = isOwnTurn || context[mayDisplayParentControlsKey];
		return (
			<>
				{type && isShared && align.hasSupport(type) && (
					<AlignmentButton name={name} align={attributes.align} setAttributes={setAttributes} />
				)}
				{type && isOwnTurn && anchor.hasSupport(type) && (
					<AnchorField anchor={attributes.anchor} setAttributes={setAttributes} />
				)}
				{type && isOwnTurn && style.hasSupport(type) && <StylePanels {...props} />}
				<BlockEdit {...props} />
			</>
		);
	};
