import { clsx } from 'clsx';
import type { ReactNode } from 'react';
import * as Aria from 'react-aria-components';

interface PartProps {
	className?: string;
	children?: ReactNode;
}

export interface TabsProps extends PartProps {
	selectedTabId?: string;
	defaultTabId?: string;
	onSelect?: (tabId: string) => void;
	orientation?: 'horizontal' | 'vertical';
	/** Whether the arrow keys select tabs. If not, they only move the focus. */
	selectOnMove?: boolean;
}

const Root = ({
	selectedTabId,
	defaultTabId,
	onSelect,
	orientation,
	selectOnMove = true,
	className,
	children,
}: TabsProps) => (
	<Aria.Tabs
		selectedKey={selectedTabId}
		defaultSelectedKey={defaultTabId}
		onSelectionChange={(key) => onSelect?.(String(key))}
		orientation={orientation}
		keyboardActivation={selectOnMove ? 'automatic' : 'manual'}
		className={clsx('components-tabs', className)}
	>
		{children}
	</Aria.Tabs>
);

const TabList = ({ className, ...props }: PartProps & { 'aria-label'?: string }) => (
	<Aria.TabList {...props} className={clsx('components-tabs__list', className)} />
);

const Tab = ({ tabId, className, children }: PartProps & { tabId: string }) => (
	<Aria.Tab id={tabId} className={clsx('components-tabs__tab', className)}>
		{children}
	</Aria.Tab>
);

const TabPanel = ({ tabId, className, children }: PartProps & { tabId: string }) => (
	<Aria.TabPanel id={tabId} className={clsx('components-tabs__panel', className)}>
		{children}
	</Aria.TabPanel>
);

/**
 * Tabs and their panels. Components between `Tabs` and its parts are rendered a second time, invisibly, to
 * find the tabs. So components with effects must be inside a `Tabs.TabPanel`.
 */
export const Tabs = Object.assign(Root, { TabList, Tab, TabPanel });
