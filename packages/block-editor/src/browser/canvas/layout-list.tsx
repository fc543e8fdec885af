import { getBlockSupport } from '@veltrane/blocks';
import { useColors } from '@veltrane/components/style';
import { useSelect } from '@veltrane/data/react';
import { clsx } from 'clsx';
import { type ReactNode, useContext, useMemo } from 'react';
import { ContainerAppender } from '../../canvas/appender';
import { BlockListBlock } from '../../canvas/block';
import { BlockList, type BlockListProps } from '../../canvas/block-list';
import { EmptyListAppender } from '../../canvas/block-list/empty-list-appender';
import { type Arrangement, ArrangementContext } from '../../canvas/inner-blocks/arrangement';
import { store } from '../../store';
import type { Layout } from '../../styles/layout';
import { getUsedLayout } from '../styles/layout-styles';

/**
 * Renders the inner blocks of a container as children of a single element, as the CSS of the container's
 * layout expects.
 */
function LayoutList(props: BlockListProps): ReactNode {
	const { rootClientId = '', filterInnerBlocks, renderAppender } = props;
	const className = useContext(ArrangementContext)?.className;
	const { background } = useColors();
	const clientIds = useSelect(
		(select) => {
			const order = select(store).getBlockOrder(rootClientId);
			return filterInnerBlocks?.(order) ?? order;
		},
		[filterInnerBlocks, rootClientId],
	);
	const { maxWidth, textAlign } = useSelect(
		(select) => ({
			maxWidth: select(store).getSettings().maxWidth,
			textAlign: select(store).getBlockAttributes(rootClientId)?.textAlign as string | undefined,
		}),
		[rootClientId],
	);
	return (
		<>
			<div className={clsx('block-editor-block-list__layout is-inner-container', className)}>
				{clientIds.map((clientId) => (
					<BlockListBlock
						key={clientId}
						clientId={clientId}
						rootClientId={rootClientId}
						blockWidth={props.blockWidth || maxWidth}
						parentWidth={props.parentWidth}
						contentStyle={props.contentStyle}
						parentBlockAlignment={textAlign}
						onAddBlock={props.onAddBlock}
						onDeleteBlock={props.onDeleteBlock}
						marginVertical={0}
						marginHorizontal={0}
					/>
				))}
				{clientIds.length === 0 && <EmptyListAppender {...props} />}
				{props.renderFooterAppender && (
					<div className="block-editor-block-list__footer">{props.renderFooterAppender()}</div>
				)}
			</div>
			{renderAppender && clientIds.length > 0 && (
				// Like the icon on it, the button's ground depends on the container's background.
				<div className="block-editor-block-list__appender" style={{ background }}>
					<ContainerAppender rootClientId={rootClientId} renderAppender={renderAppender} />
				</div>
			)}
		</>
	);
}

/** Renders the inner blocks of a container. The tiles of a gallery are arranged as on a phone. */
const List = (props: BlockListProps): ReactNode =>
	props.gridProperties ? <BlockList {...props} /> : <LayoutList {...props} />;

/**
 * Returns the layout, the classes and the list component for the inner blocks of a container, or undefined
 * for a block without layout classes.
 */
export const useArrangement = (
	name: string,
	layout: Layout | undefined,
	className: string | undefined,
): Arrangement | undefined =>
	useMemo(() => {
		if (!className) return undefined;
		// The type's layout support is included, as it says what the inner blocks may change of their own
		// layout.
		const support = getBlockSupport(name, 'layout') as Layout | undefined;
		return { layout: { ...support, ...getUsedLayout(layout, name) }, className, List };
	}, [name, layout, className]);
