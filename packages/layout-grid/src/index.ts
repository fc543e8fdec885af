import { lazyView } from '@veltrane/compose';
import { addLayoutGridHooks } from './set-up';
import { COLUMN, GRID } from './names';
import { getColumnView, getGridView } from './views';

/** Registers the grid at every mount whose host allows it. Called once per runtime. */
export default function setUpLayoutGrid(): void {
	addLayoutGridHooks({
		[GRID]: lazyView(getGridView),
		[COLUMN]: lazyView(getColumnView),
	});
}
