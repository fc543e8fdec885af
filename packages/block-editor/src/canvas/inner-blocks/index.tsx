import { __unstableGetInnerBlocksProps } from '@veltrane/blocks';
import { type ReactNode, type Ref, useRef } from 'react';
import { InnerBlocksDefaultAppender } from '../appender';
import { useBlockEditContext } from '../../edit-context';
import { ButtonBlockAppender } from '../../inserter';
import { ControlledInnerBlockList, InnerBlockList, isControlled } from './inner-block-list';
import type { InnerBlocksOptions } from './types';

export { MAX_NESTING_DEPTH } from './deep-nesting-warning';
export type { InnerBlocksOptions } from './types';

/** Renders the inner blocks of the current block. */
export function InnerBlocks(options: InnerBlocksOptions): ReactNode {
	const { clientId } = useBlockEditContext();
	const props = { ...options, clientId: options.clientId ?? clientId ?? '' };
	return isControlled(props) ? (
		<ControlledInnerBlockList {...props} />
	) : (
		<InnerBlockList {...props} />
	);
}

InnerBlocks.DefaultBlockAppender = InnerBlocksDefaultAppender;
InnerBlocks.ButtonBlockAppender = ButtonBlockAppender;

/** Marks where the inner blocks are inserted into the markup that a container saves. */
InnerBlocks.Content = (): ReactNode => __unstableGetInnerBlocksProps().children as ReactNode;

/** Adds the inner blocks to the props of a wrapper that the container renders itself. */
export function useInnerBlocksProps<Props extends { ref?: Ref<unknown> }>(
	props: Props = {} as Props,
	options: InnerBlocksOptions = {},
): Props & { ref: Ref<unknown>; children: ReactNode } {
	const { clientId = '' } = useBlockEditContext();
	const ownRef = useRef<unknown>(null);
	return {
		...props,
		ref: props.ref ?? ownRef,
		children: <InnerBlocks {...options} clientId={clientId} />,
	};
}

useInnerBlocksProps.save = __unstableGetInnerBlocksProps;
