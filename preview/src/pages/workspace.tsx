import { RestSite } from '../host/site/rest/site';
import { Workspace } from '../workspace/workspace';

// The host has its own library, for files that are chosen through it.
const site = new RestSite((path) => window.host!.site.request('GET', path));
site.connect().uploadTime = 2000;

const query = new URLSearchParams(location.search);

/** The browser edition of the editor. In the address, `&type=` and `&id=` select the record to edit. */
export default function WorkspacePage() {
	return <Workspace type={query.get('type') ?? undefined} id={query.get('id') ?? 101} />;
}
