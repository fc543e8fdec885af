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

/**
 * Adds the style sheet for the elements inside a block to the store. The phone's views don't use the sheet,
 * but the store's selector `getStyleOverrides` must return it there too.
 */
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
