import {
	Button,
	Placeholder,
	TextControl,
	__experimentalHStack as HStack,
} from '@veltrane/components/browser';
import { __ } from '@veltrane/i18n';
import { blockTable } from '@veltrane/icons';

export interface Counts {
	rowCount: string;
	columnCount: string;
}

/** The maximum size of a new table. It is limited because each cell is a text field of its own. */
const MOST = { rowCount: 100, columnCount: 20 };

/**
 * Returns the numbers of rows and columns that were typed, within their bounds. A text without a number
 * counts as 2.
 */
export function readCounts(counts: Counts): Record<keyof Counts, number> {
	const read = (key: keyof Counts) =>
		Math.min(MOST[key], Math.max(0, parseInt(counts[key], 10) || 0) || 2);
	return { rowCount: read('rowCount'), columnCount: read('columnCount') };
}

export function CreateForm({
	counts,
	onChange,
	onSubmit,
}: {
	counts: Counts;
	onChange: (counts: Counts) => void;
	onSubmit: () => void;
}) {
	const field = (key: keyof Counts, label: string) => (
		<TextControl
			type="number"
			min={1}
			max={MOST[key]}
			className="blocks-table__placeholder-input"
			label={label}
			value={counts[key]}
			onChange={(typed) => onChange({ ...counts, [key]: typed })}
		/>
	);
	return (
		<Placeholder
			icon={blockTable}
			label={__('Table')}
			instructions={__('Insert a table for sharing data.')}
		>
			<HStack
				as="form"
				align="flex-end"
				justify="flex-start"
				className="blocks-table__placeholder-form"
				onSubmit={(event) => {
					event.preventDefault();
					onSubmit();
				}}
			>
				{field('columnCount', __('Column count'))}
				{field('rowCount', __('Row count'))}
				<Button variant="primary" type="submit">
					{__('Create Table')}
				</Button>
			</HStack>
		</Placeholder>
	);
}
