import { createMarquet } from '@veltrane/rich-text/marquet/browser';
import type { ComponentType } from 'react';

import { requireNativeComponent as missingView } from '../stand-ins/react-native';
import { keepFile } from './files';
import { moveFocus } from './windows';

let marquet: unknown;
const views: Record<string, unknown> = {
	/** Made when it is first asked for: its own modules need this one, and may have been read first. */
	get Marquet() {
		return (marquet ??= createMarquet({ keepFile, moveFocus }));
	},
};

/** The host's native views, as they are in the browser. */
export function codegenNativeComponent<Props>(name: string): ComponentType<Props> {
	return (views[name] ?? missingView(name)) as ComponentType<Props>;
}
