import { lazyView } from '@veltrane/compose';
import { addLayoutGridHooks } from './set-up';
import { COLUMN, GRID } from './names';
import { getColumnView, getGridView } from './views';

/** Has every mount register the grid if its host grants it; called once in the life of the runtime. */
export default function setUpLayoutGrid(): void {
	addLayoutGridHooks({
		[GRID]: lazyView(getGridView),
		[COLUMN]: lazyView(getColumnView),
	});
}
