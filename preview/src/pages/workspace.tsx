import { RestSite } from '../host/site/rest/site';
import { Workspace } from '../workspace/workspace';

new RestSite().connect().uploadTime = 2000;

const query = new URLSearchParams(location.search);

/** `&type=` and `&id=` choose another record of the site. */
export default function WorkspacePage() {
	return <Workspace type={query.get('type') ?? undefined} id={query.get('id') ?? 101} />;
}
