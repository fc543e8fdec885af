import { isUnmodifiedDefaultBlock } from '@veltrane/blocks';
import { useRegistry, useSelect } from '@veltrane/data/react';
import { addFilter } from '@veltrane/hooks';
import { clsx } from 'clsx';
import { type MouseEvent, useDeferredValue, useEffect, useState } from 'react';
import { BlockListBlock } from '../../canvas/block';
import { EmptyListAppender } from '../../canvas/block-list/empty-list-appender';
import { BlockListFooter } from '../../canvas/block-list/footer';
import { IsInPage } from '../../edit-context/is-in-page';
import { store } from '../../store';
import { type Layout, LayoutProvider, defaultLayout } from '../../styles/layout';
import { OUTERMOST } from '../styles/wrapper-filter';
import { withBlockElement, withoutBoxStyle } from './block-element';
import { useBlockElement } from './block-refs';
import { useDropZone, useKeptPage } from './drop-zone';
import { useGoToBlock, useKeyboardOfSelection } from './keyboard';
import './canvas.css';

// The priority keeps the block's element outside of the filter `withLook`, which adds styles for native views
// and leaves out all presets that phones don't support.
addFilter(
	'editor.BlockListBlock',
	'core/block-editor/block-element',
	withBlockElement,
	OUTERMOST - 1,
);
addFilter('editor.BlockEdit', 'core/block-editor/block-element', withoutBoxStyle);

/**
 * Scrolls to the selected block if it is out of sight. The canvas doesn't scroll to a partly visible block, as the pointer
 * may be on it. Only a new block is shown as a whole, unless it has the caret, which the browser keeps in sight.
 */
function ShowSelected({ clientId }: { clientId: string }): null {
	const element = useBlockElement(clientId);
	// Any other block has its element before it is selected.
	const [isNew] = useState(!element);
	useEffect(() => {
		if (!element) return undefined;
		const observer = new IntersectionObserver(([entry]) => {
			const isWhole = isNew && !(document.activeElement as HTMLElement).isContentEditable;
			const isSeen = isWhole ? entry!.intersectionRatio === 1 : entry!.isIntersecting;
			if (!isSeen) element.scrollIntoView({ block: 'nearest' });
			observer.disconnect();
		});
		observer.observe(element);
		return () => observer.disconnect();
	}, [element, isNew]);
	return null;
}

/** Gives the keyboard to the selected block, and shows the block. */
function FollowSelection() {
	useKeyboardOfSelection();
	const clientId = useSelect((select) => select(store).getSelectedBlockClientId(), []);
	return clientId && <ShowSelected key={clientId} clientId={clientId} />;
}

/**
 * Returns a handler for clicks on the list itself. The phone's footer takes clicks right below the last block, and adds a
 * paragraph. The rest of the page below does the same here.
 */
function useClickBelow() {
	const registry = useRegistry();
	const goToBlock = useGoToBlock();
	return (event: MouseEvent) => {
		const { target, currentTarget, clientY } = event;
		// Whoever selects words may let go of the button here. A double click selects nothing, but no caret either.
		if (target !== currentTarget || String(getSelection())) return;
		const end = currentTarget.querySelector(':scope > .block-editor-block-list__end')!;
		if (clientY <= end.getBoundingClientRect().bottom) return;
		const { getBlock, getBlockOrder } = registry.select(store);
		const last = getBlock(getBlockOrder().at(-1) ?? '');
		if (last && isUnmodifiedDefaultBlock(last)) goToBlock(last.clientId);
		else registry.dispatch(store).insertDefaultBlock();
	};
}

/** The number of blocks in the first render. The other blocks of a long post follow in a deferred render. */
const FIRST_BLOCKS = 40;

export interface BlockListProps {
	className?: string;
	layout?: Layout;
	/** The element that accepts dropped blocks and files, and inserts them between the blocks of the post. */
	dropZoneElement?: HTMLElement | null;
	__unstableDisableDropZone?: boolean;
}

/** The blocks of the post in a browser, as children of the element that the CSS of layouts applies to. */
export function BlockList({
	className,
	layout = defaultLayout,
	dropZoneElement,
	__unstableDisableDropZone,
}: BlockListProps) {
	const { clientIds, maxWidth, isOpen, isPreview } = useSelect((select) => {
		const { getBlockOrder, getSettings, getBlockEditingMode } = select(store);
		const { maxWidth, readOnly, __unstableIsPreviewMode } = getSettings();
		return {
			clientIds: getBlockOrder(),
			maxWidth,
			isOpen: !readOnly && getBlockEditingMode() === 'default',
			isPreview: Boolean(__unstableIsPreviewMode),
		};
	}, []);
	const isWhole = useDeferredValue(true, false);
	useKeptPage();
	const clickBelow = useClickBelow();
	useDropZone(__unstableDisableDropZone ? null : dropZoneElement, 'data-block');
	return (
		<div
			className={clsx('block-editor-block-list__layout is-root-container', className)}
			onClick={isOpen ? clickBelow : undefined}
		>
			<IsInPage value>
				<LayoutProvider value={layout}>
					{(isWhole ? clientIds : clientIds.slice(0, FIRST_BLOCKS)).map((clientId) => (
						<BlockListBlock
							key={clientId}
							clientId={clientId}
							blockWidth={maxWidth}
							marginVertical={0}
							marginHorizontal={0}
						/>
					))}
					{isOpen && (
						<div className="block-editor-block-list__end">
							{clientIds.length === 0 && <EmptyListAppender />}
							<BlockListFooter />
						</div>
					)}
				</LayoutProvider>
			</IsInPage>
			{!isPreview && <FollowSelection />}
		</div>
	);
}
