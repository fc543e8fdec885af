import { ListView } from '@veltrane/block-editor/browser';
import { Button, Tabs, isClicked } from '@veltrane/components/browser';
import { __, _x } from '@veltrane/i18n';
import { closeSmall } from '@veltrane/icons';
import { useShortcut } from '@veltrane/keyboard-shortcuts/browser';
import { useEffect, useRef, useState } from 'react';
import { findTabbables, onEscape } from '../basics/dialog-area';
import { useEditor, useEditorActions } from '../basics/use-editor';
import { ListViewOutline } from './document-outline';

const CLASS = 'editor-list-view-sidebar';

/** Moves the focus into the list, or to the tabs if there is no list or the list is empty. */
const focusInside = (panel: Element, list: Element | null) =>
	(findTabbables(list)[0] ?? findTabbables(panel.querySelector('[role=tablist]'))[0])?.focus();

/**
 * The sidebar with the post's blocks as a tree, and with its outline. It takes the focus, unless a click has opened it: the
 * next letters are for the text.
 */
export function ListViewSidebar() {
	const { setIsListViewOpened } = useEditorActions();
	const toggle = useEditor((editor) => editor.getListViewToggleRef());
	const ref = useRef<HTMLDivElement>(null);
	const [list, setList] = useState<HTMLElement | null>(null);
	const takesFocus = useRef(!isClicked());
	useEffect(() => {
		if (!list || !takesFocus.current) return;
		takesFocus.current = false;
		focusInside(ref.current!, list);
	}, [list]);
	function close(): void {
		setIsListViewOpened(false);
		toggle.current?.focus();
	}
	useShortcut('core/editor/toggle-list-view', (event) => {
		// Ignores the key press that has just opened this sidebar.
		if (event.defaultPrevented) return;
		event.preventDefault();
		if (ref.current!.contains(document.activeElement)) close();
		else focusInside(ref.current!, list);
	});
	return (
		<div ref={ref} className={CLASS} onKeyDown={onEscape(close)}>
			<Tabs defaultTabId="list-view" selectOnMove={false}>
				<div className={`${CLASS}__header`}>
					<Button
						size="small"
						className={`${CLASS}__close-button`}
						icon={closeSmall}
						aria-label={__('Close')}
						onClick={close}
					/>
					<Tabs.TabList className={`${CLASS}__tabs-tablist`}>
						<Tabs.Tab tabId="list-view" className={`${CLASS}__tabs-tab`}>
							{_x('List View', 'Post overview')}
						</Tabs.Tab>
						<Tabs.Tab tabId="outline" className={`${CLASS}__tabs-tab`}>
							{_x('Outline', 'Post overview')}
						</Tabs.Tab>
					</Tabs.TabList>
				</div>
				<Tabs.TabPanel tabId="list-view" className={`${CLASS}__tabs-tabpanel`}>
					<div ref={setList} className={`${CLASS}__list-view-container`}>
						<div className={`${CLASS}__list-view-panel-content`}>
							<ListView dropZoneElement={list} />
						</div>
					</div>
				</Tabs.TabPanel>
				<Tabs.TabPanel tabId="outline" className={`${CLASS}__tabs-tabpanel`}>
					<div className={`${CLASS}__list-view-container`}>
						<ListViewOutline />
					</div>
				</Tabs.TabPanel>
			</Tabs>
		</div>
	);
}
