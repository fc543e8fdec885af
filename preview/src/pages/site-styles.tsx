import { RestSite } from '../host/site/rest/site';
import { SiteStyles } from '../site-styles/site-styles';
import { createTheme } from '../host/site/rest/theme';

const query = new URLSearchParams(location.search);
const theme = createTheme(Number(query.get('sizes') ?? 4));
const parentLayout = { type: query.get('parent') ?? undefined, allowSizingOnChildren: true };

new RestSite()
	.connect()
	.routes.unshift([/^GET \/vt\/v2\/global-styles\/themes\/\w+$/, () => theme]);

/**
 * The panels for styles. In the address, `&sizes=` sets how many preset sizes for spacing the theme has, and
 * `&parent=` whether the styled block is in a `flex` or a `grid` container.
 */
export default function SiteStylesPage() {
	return <SiteStyles parentLayout={parentLayout} />;
}
