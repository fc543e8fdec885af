import type { BlockAttributeValues } from '@veltrane/blocks';
import type { ComponentType } from 'react';
import { style as styleSupport } from '../supports/features/style';
import { useElementSheet } from './use-element-sheet';

interface BlockProps {
	clientId: string;
	name: string;
	attributes: BlockAttributeValues;
}

/** A view of its own, so that only blocks with such styles have its hooks. */
function ElementSheet(block: BlockAttributeValues): null {
	useElementSheet(block);
	return null;
}

/** Keeps the sheet of what a block says of the elements inside it in the store, though a phone draws none. */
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
