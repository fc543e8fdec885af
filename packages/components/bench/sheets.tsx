import { compare, type Comparison } from '@veltrane/bench';
import { installHost } from '@veltrane/host';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';

import { BottomSheet } from '../src';

const rows = Array.from({ length: 30 }, (_, index) => (
	<BottomSheet.Cell key={index} label={`Row ${index}`} value="Value" onPress={() => {}} />
));

/** Returns a function that renders the view, forces its layout and removes it again. */
function showing(view: ReactNode): () => void {
	const root = createRoot(document.body.appendChild(document.createElement('div')));
	return () => {
		flushSync(() => root.render(view));
		document.body.getBoundingClientRect();
		flushSync(() => root.render(null));
	};
}

export function benchSheets(): Comparison[] {
	installHost({});
	const yardstick = showing(rows);
	return [
		compare({
			label: 'opening a sheet with 30 rows / drawing the rows',
			ours: showing(<BottomSheet isVisible>{rows}</BottomSheet>),
			yardstick,
			limit: 2,
		}),
		compare({
			label: '30 rows and a hidden sheet with as many / the rows',
			ours: showing([rows, <BottomSheet key="sheet">{rows}</BottomSheet>]),
			yardstick,
			limit: 1.2,
		}),
	];
}
