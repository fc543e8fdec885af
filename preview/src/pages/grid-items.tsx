/*
 * Connects a `RestSite` as the module loads, then shows `GridItemTools` inside a `Workspace` for
 * page 107.
 */
import { RestSite } from '../host/site/rest/site';
import { GridItemTools } from '../workspace/grid-item-tools';
import { Workspace } from '../workspace/workspace';

new RestSite().connect();

export default function GridItemsPage() {
	return (
		<Workspace type="page" id={107}>
			<GridItemTools />
		</Workspace>
	);
}
