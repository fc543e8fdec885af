import type { Block } from '@veltrane/blocks';
import { BottomSheet, SearchControl, SegmentedControl } from '@veltrane/components';
import { useEvent } from '@veltrane/compose';
import { useDispatch } from '@veltrane/data/react';
import { __ } from '@veltrane/i18n';
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { Platform } from 'react-native';
import { IsInPage } from '../../edit-context/is-in-page';
import { store } from '../../store';
import type { Insertion } from '../insertion-position';
import { InserterSearchResults } from './lists';
import { type MenuItem, createChosenBlock, useInserterBlockItems } from './menu-items';
import { InserterTabs, getTabs } from './tabs';

interface InserterMenuProps {
	isOpen: boolean;
	insertion: Insertion;
	onSelect: (block: Block) => void;
	/** Called when the menu should close. It may be called more than once. */
	onDismiss: () => void;
	/** Called when the menu's closing animation has ended. */
	onGone: () => void;
}

/** The number of items from which on the menu has a search field. */
const WORTH_SEARCHING = 3;

/** The sheet with everything that can be inserted at a position. It marks that position in the post. */
export function InserterMenu({
	isOpen,
	insertion,
	onSelect,
	onDismiss,
	onGone,
}: InserterMenuProps): ReactNode {
	const { rootClientId } = insertion;
	const { items } = useInserterBlockItems(rootClientId);
	const [filterValue, setFilterValue] = useState('');
	const [isKeyboardHidden, setKeyboardHidden] = useState(true);
	const [tabIndex, setTabIndex] = useState(0);
	useInsertionMark(insertion);
	// At a desk, one types what one is looking for at once. On a phone, the keyboard would cover the blocks.
	const isInPage = useContext(IsInPage);

	const hasPatterns = items.some(({ category }) => category === 'reusable');
	const tabs = getTabs().filter(({ name }) => name !== 'reusable' || hasPatterns);
	const isSearchable = items.length >= WORTH_SEARCHING;
	const isBrowsing = isKeyboardHidden && filterValue === '';
	const listProps = {
		rootClientId,
		onSelect: useEvent((item: MenuItem) => {
			// While the script is busy, a second tap can reach a tile after the first has already closed the
			// menu.
			if (isOpen) {
				onSelect(createChosenBlock(item));
			}
		}),
	};
	return (
		<BottomSheet
			accessibilityLabel={__('Block library')}
			isVisible={isOpen}
			onClose={onDismiss}
			onDismiss={onGone}
			onKeyboardShow={() => setKeyboardHidden(false)}
			onKeyboardHide={() => setKeyboardHidden(true)}
			hasNavigation
			setMinHeightToMaxHeight
			allowDragIndicator
			isFullScreen={isSearchable && Platform.OS === 'android'}
			header={
				<>
					{isSearchable && (
						<SearchControl value={filterValue} onChange={setFilterValue} autoFocus={isInPage} />
					)}
					{isBrowsing && tabs.length > 1 && (
						<SegmentedControl
							segments={tabs.map(({ title }) => title)}
							segmentHandler={(title) => setTabIndex(tabs.findIndex((tab) => tab.title === title))}
						/>
					)}
				</>
			}
		>
			{isBrowsing ? (
				<InserterTabs {...listProps} tabs={tabs} tabIndex={tabIndex} />
			) : (
				<InserterSearchResults {...listProps} filterValue={filterValue} />
			)}
		</BottomSheet>
	);
}

function useInsertionMark({ rootClientId, index }: Insertion): void {
	const { showInsertionPoint, hideInsertionPoint } = useDispatch(store);
	useEffect(() => {
		showInsertionPoint(rootClientId, index);
		return hideInsertionPoint;
	}, [rootClientId, index, showInsertionPoint, hideInsertionPoint]);
}
