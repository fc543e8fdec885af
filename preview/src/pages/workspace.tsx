import { RestSite } from '../host/site/rest/site';
import { Workspace } from '../workspace/workspace';

new RestSite().connect().uploadTime = 2000;

const query = new URLSearchParams(location.search);

/** The browser edition of the editor. In the address, `&type=` and `&id=` select the record to edit. */
export default function WorkspacePage() {
	return <Workspace type={query.get('type') ?? undefined} id={query.get('id') ?? 101} />;
}
