import { addFilter } from '@veltrane/hooks';
import { clsx } from 'clsx';
import { type ComponentType, createContext, useContext } from 'react';
import { BlockList as Rows } from '../../canvas/block-list';
import { type Layout, LayoutProvider, defaultLayout } from '../../styles/layout';
import { useBlockRefProvider } from './block-refs';
import './canvas.css';

const IsInDocument = createContext(false);

// Links and style rules find a block's element by these attributes, views by the block references.
addFilter(
	'editor.BlockListBlock',
	'core/block-editor/block-element',
	(Block: ComponentType<{ clientId: string }>) =>
		function BlockElement(props: { clientId: string }) {
			const ref = useBlockRefProvider(props.clientId);
			return useContext(IsInDocument) ? (
				<div
					ref={ref}
					id={`block-${props.clientId}`}
					data-block={props.clientId}
					className="block-editor-block-list__block"
				>
					<Block {...props} />
				</div>
			) : (
				<Block {...props} />
			);
		},
);

/** The post's blocks in a document: the phone's list, inside the element that layouts style. */
export const BlockList = ({
	className,
	layout = defaultLayout,
}: {
	className?: string;
	layout?: Layout;
}) => (
	<div className={clsx('block-editor-block-list__layout is-root-container', className)}>
		<IsInDocument value>
			<LayoutProvider value={layout}>
				<Rows />
			</LayoutProvider>
		</IsInDocument>
	</div>
);
