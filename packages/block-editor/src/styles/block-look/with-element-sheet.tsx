import type { BlockAttributeValues } from '@veltrane/blocks';
import type { ComponentType } from 'react';
import { style as styleSupport } from '../supports/features/style';
import { useElementSheet } from './use-element-sheet';

interface BlockProps {
	clientId: string;
	name: string;
	attributes: BlockAttributeValues;
}

/** A component of its own, so that only blocks that style their elements run its hooks. */
function ElementSheet(block: BlockAttributeValues): null {
	useElementSheet(block);
	return null;
}

/** Keeps the style sheet for the elements inside a block in the store, though a phone doesn't draw it. */
export const withElementSheet = (BlockView: ComponentType<BlockProps>): ComponentType<BlockProps> =>
	function BlockWithElementSheet(props) {
		const { clientId, name, attributes } = props;
		const { style } = attributes;
		return (
			<>
				<BlockView {...props} />
				{style?.elements && styleSupport.hasSupport(name) && (
					<ElementSheet clientId={clientId} name={name} style={style} />
				)}
			</>
		);
	};
