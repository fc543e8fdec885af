import { RestSite } from '../host/site/rest/site';
import { SiteStyles } from '../site-styles/site-styles';
import { createTheme } from '../host/site/rest/theme';

const query = new URLSearchParams(location.search);
const theme = createTheme(Number(query.get('sizes') ?? 4));
const parentLayout = { type: query.get('parent') ?? undefined, allowSizingOnChildren: true };

new RestSite()
	.connect()
	.routes.unshift([/^GET \/vt\/v2\/global-styles\/themes\/\w+$/, () => theme]);

/** `&sizes=` says how many sizes of room the theme has, `&parent=flex` or `grid` what the style's block stands in. */
export default function SiteStylesPage() {
	return <SiteStyles parentLayout={parentLayout} />;
}
