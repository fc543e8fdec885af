import { deprecated } from '@veltrane/deprecated';

/** Returns the view unchanged. Views once needed this function to get the content of their block. */
export function withBlockContentContext<View>(view: View): View {
	deprecated('vt.blocks.withBlockContentContext', { since: '6.1' });
	return view;
}
