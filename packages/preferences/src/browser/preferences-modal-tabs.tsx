/*
 * Lays out one list of sections in two ways and picks between them by the width of the viewport.
 * SideTabs receives the remembered tab and reports each selection back to PreferencesModalTabs,
 * while Screens leaves its position to the navigator. Both use a section's name as React key and
 * as tab id or path, so names must be unique within the list.
 */
import {
	FlexBlock,
	Icon,
	Tabs,
	__experimentalHStack as HStack,
	__experimentalHeading as Heading,
	__experimentalNavigatorBackButton as NavigatorBackButton,
	__experimentalNavigatorButton as NavigatorButton,
	__experimentalNavigatorProvider as NavigatorProvider,
	__experimentalNavigatorScreen as NavigatorScreen,
} from '@veltrane/components/browser';
import { useViewportMatch } from '@veltrane/compose';
import { __, isRTL } from '@veltrane/i18n';
import { chevronLeft, chevronRight } from '@veltrane/icons';
import { type ReactNode, useState } from 'react';

interface Section {
	name: string;
	tabLabel: string;
	content?: ReactNode;
}

/**
 * The sections of the dialog. A wide window shows tabs beside a panel, and a narrow one a list from which the
 * user opens one section at a time.
 */
export function PreferencesModalTabs({ sections }: { sections: readonly Section[] }) {
	// The selected tab is kept here because the tabs are unmounted while a tablet is held upright.
	const [selected, select] = useState<string>();
	// Crossing the breakpoint unmounts one layout and mounts the other. SideTabs then gets the
	// last reported tab back as its default, but Screens starts again at its list.
	return useViewportMatch('medium') ? (
		<SideTabs sections={sections} selected={selected} onSelect={select} />
	) : (
		<Screens sections={sections} />
	);
}

function SideTabs({
	sections,
	selected,
	onSelect,
}: {
	sections: readonly Section[];
	/**
	 * Undefined until `onSelect` has reported a tab for the first time.
	 */
	selected: string | undefined;
	onSelect: (name: string) => void;
}) {
	return (
		<Tabs
			orientation="vertical"
			className="preferences__tabs"
			defaultTabId={selected}
			onSelect={onSelect}
		>
			<Tabs.TabList className="preferences__tabs-tablist">
				{sections.map(({ name, tabLabel }) => (
					<Tabs.Tab key={name} tabId={name} className="preferences__tabs-tab">
						{tabLabel}
					</Tabs.Tab>
				))}
			</Tabs.TabList>
			{sections.map(({ name, content }) => (
				<Tabs.TabPanel key={name} tabId={name} className="preferences__tabs-tabpanel">
					{content}
				</Tabs.TabPanel>
			))}
		</Tabs>
	);
}

/**
 * The list lives at the path "/" and each section one step below it: the section named "bar" opens
 * at "/bar". The buttons and the screens build this path separately, so the two templates must
 * stay equal.
 */
function Screens({ sections }: { sections: readonly Section[] }) {
	// In a right-to-left language the chevrons trade places, so that "back" points right and
	// "forward" points left.
	const [back, forward] = isRTL() ? [chevronRight, chevronLeft] : [chevronLeft, chevronRight];
	return (
		<NavigatorProvider initialPath="/" className="preferences__provider">
			<NavigatorScreen path="/">
				{sections.map(({ name, tabLabel }) => (
					<NavigatorButton key={name} path={`/${name}`} className="preferences__row">
						<FlexBlock as="span">{tabLabel}</FlexBlock>
						<Icon icon={forward} />
					</NavigatorButton>
				))}
			</NavigatorScreen>
			{sections.map(({ name, tabLabel, content }) => (
				<NavigatorScreen key={name} path={`/${name}`}>
					<HStack justify="flex-start" className="preferences__screen-header">
						<NavigatorBackButton icon={back} aria-label={__('Back')} />
						<Heading>{tabLabel}</Heading>
					</HStack>
					{content}
				</NavigatorScreen>
			))}
		</NavigatorProvider>
	);
}
