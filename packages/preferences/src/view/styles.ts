/*
 * Holds the inline styles that the views look up by key. Colours derive from `currentColor`, so
 * they follow the text colour in light and dark schemes alike. The dialog keeps 16 pixels free on
 * either side: a viewport 390 pixels wide gives 358, while one of 1000 gives the full 750. The
 * `satisfies` check at the end validates every entry but keeps the exact keys, so a misspelt key
 * fails to compile.
 */
import type { CSSProperties } from 'react';

/**
 * Mixing with transparent lets the background show through, so secondary text is fainter on any
 * ground.
 */
const quiet = 'color-mix(in srgb, currentColor 65%, transparent)';

/**
 * The base for whatever is a button but shouldn't look like one. Users spread it first and then
 * override: `row` sets `paddingInline` to 0 and so keeps only the 8 pixels above and below. The
 * order matters, because a later `padding` would undo that. `start` aligns the text by the
 * direction of the language.
 */
const plainButton: CSSProperties = {
	font: 'inherit',
	color: 'inherit',
	background: 'none',
	border: 0,
	borderRadius: 2,
	padding: '8px 12px',
	cursor: 'pointer',
	textAlign: 'start',
};

/** Set in line, with the page's own colours: bundlers of phones take no style sheets. */
export const styles = {
	menuItem: {
		...plainButton,
		display: 'grid',
		gridTemplateColumns: '1fr auto 24px',
		alignItems: 'center',
		columnGap: 12,
		width: '100%',
		minHeight: 40,
	},
	info: { display: 'block', fontSize: 12, color: quiet },
	shortcut: { font: 'inherit', color: quiet },
	check: { gridColumn: 3 },
	dialog: {
		boxSizing: 'border-box',
		width: 'min(750px, calc(100vw - 32px))',
		maxHeight: 'calc(100vh - 32px)',
		padding: 24,
		border: 0,
		borderRadius: 8,
		font: '14px/1.5 system-ui, sans-serif',
	},
	dialogHeader: { display: 'flex', justifyContent: 'space-between', marginBottom: 24 },
	dialogTitle: { margin: 0, fontSize: 20, fontWeight: 500 },
	button: plainButton,
	section: { margin: '0 0 24px', padding: 0, border: 0, minWidth: 0 },
	sectionLegend: { padding: 0, marginBottom: 8 },
	sectionTitle: { margin: 0, fontSize: 14, fontWeight: 600 },
	help: { margin: '4px 0 0', fontSize: 12, color: quiet },
	option: { marginBottom: 16 },
	optionLabel: { display: 'flex', alignItems: 'center', gap: 8 },
	tabs: { display: 'grid', gridTemplateColumns: '160px 1fr', gap: 24 },
	tabList: { display: 'flex', flexDirection: 'column', gap: 4 },
	selectedTab: {
		...plainButton,
		background: 'color-mix(in srgb, currentColor 10%, transparent)',
	},
	row: {
		...plainButton,
		display: 'flex',
		alignItems: 'center',
		justifyContent: 'space-between',
		width: '100%',
		minHeight: 48,
		paddingInline: 0,
	},
	rowLabel: { overflow: 'hidden', textOverflow: 'ellipsis', whiteSpace: 'nowrap' },
	screenHeader: { display: 'flex', alignItems: 'center', marginBottom: 16 },
	screenTitle: { margin: 0, fontSize: 16, fontWeight: 500 },
} satisfies Record<string, CSSProperties>;
