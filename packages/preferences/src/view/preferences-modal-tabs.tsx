/*
 * Shows the sections of the dialog with plain elements and handles selection, focus and arrow keys
 * itself. In a wide viewport Tabs keeps the selected name and shows its panel; in a narrow one
 * Screens swaps the list for the opened section. Names identify sections in state, keys and
 * element ids, so they must be unique.
 */
import { useViewportMatch } from '@veltrane/compose';
import { __, isRTL } from '@veltrane/i18n';
import { chevronLeft, chevronRight, Icon } from '@veltrane/icons';
import { useId, useRef, useState, type KeyboardEvent, type ReactNode } from 'react';

import { styles } from './styles';

interface Section {
	name: string;
	tabLabel: string;
	content?: ReactNode;
}

/** The sections of the dialog: tabs beside their panel, or a list that leads to one after another. */
export function PreferencesModalTabs({ sections }: { sections: readonly Section[] }) {
	const isWide = useViewportMatch('medium');
	// Each layout keeps its own state, so crossing the breakpoint drops it: Tabs begins at the
	// first section again, and Screens at the list.
	return isWide ? <Tabs sections={sections} /> : <Screens sections={sections} />;
}

function Tabs({ sections }: { sections: readonly Section[] }) {
	const id = useId();
	// Read only when mounting. An empty list gives undefined, and no tab is selected.
	const [selected, select] = useState(sections[0]?.name);
	// The tab list has one child per section in the same order, so an index into `sections` also
	// finds the button.
	const tabs = useRef<HTMLDivElement>(null);

	function moveBy(steps: number): void {
		const index = sections.findIndex(({ name }) => name === selected);
		// Adding the length keeps the remainder from going negative. With three sections, going up
		// from 0 gives (0 - 1 + 3) % 3 = 2, and going down from 2 gives (2 + 1 + 3) % 3 = 0.
		const next = (index + steps + sections.length) % sections.length;
		select(sections[next]?.name);
		// The button still has tabIndex -1 at this moment, which keeps it out of the Tab order but
		// not from being focused by script.
		(tabs.current?.children[next] as HTMLElement | undefined)?.focus();
	}

	function handleKeyDown(event: KeyboardEvent): void {
		// Other keys give undefined and keep their usual effect.
		const steps = { ArrowUp: -1, ArrowDown: 1 }[event.key];
		if (steps) {
			// Without this, the arrow keys would also scroll the dialog.
			event.preventDefault();
			moveBy(steps);
		}
	}

	// Every panel stays in the document, so `aria-controls` has a target, but only the selected
	// one mounts its content. State inside a section is lost when another tab is chosen.
	return (
		<div className="preferences__tabs" style={styles.tabs}>
			<div
				ref={tabs}
				role="tablist"
				aria-orientation="vertical"
				className="preferences__tabs-tablist"
				style={styles.tabList}
				onKeyDown={handleKeyDown}
			>
				{sections.map(({ name, tabLabel }) => (
					<button
						key={name}
						type="button"
						role="tab"
						id={`${id}-${name}-tab`}
						aria-controls={`${id}-${name}`}
						aria-selected={name === selected}
						tabIndex={name === selected ? 0 : -1}
						className="preferences__tabs-tab"
						style={name === selected ? styles.selectedTab : styles.button}
						onClick={() => select(name)}
					>
						{tabLabel}
					</button>
				))}
			</div>
			{sections.map(({ name, content }) => (
				<div
					key={name}
					role="tabpanel"
					id={`${id}-${name}`}
					aria-labelledby={`${id}-${name}-tab`}
					hidden={name !== selected}
					className="preferences__tabs-tabpanel"
				>
					{name === selected && content}
				</div>
			))}
		</div>
	);
}

function Screens({ sections }: { sections: readonly Section[] }) {
	const [open, setOpen] = useState<string>();
	// Looked up at every rendering: if the opened section disappears from `sections`, the list
	// comes back.
	const section = sections.find(({ name }) => name === open);
	const [back, forward] = isRTL() ? [chevronRight, chevronLeft] : [chevronLeft, chevronRight];
	return (
		<div className="preferences__provider">
			{section ? (
				<>
					<header style={styles.screenHeader}>
						<button
							type="button"
							aria-label={__('Back')}
							style={styles.button}
							onClick={() => setOpen(undefined)}
						>
							<Icon icon={back} />
						</button>
						<h2 style={styles.screenTitle}>{section.tabLabel}</h2>
					</header>
					{section.content}
				</>
			) : (
				sections.map(({ name, tabLabel }) => (
					<button key={name} type="button" style={styles.row} onClick={() => setOpen(name)}>
						<span style={styles.rowLabel}>{tabLabel}</span>
						<Icon icon={forward} />
					</button>
				))
			)}
		</div>
	);
}
