import { deprecated } from '@veltrane/deprecated';

/** Once gave a view the content of its block; views get it anyway now. */
export function withBlockContentContext<View>(view: View): View {
	deprecated('vt.blocks.withBlockContentContext', { since: '6.1' });
	return view;
}
