import { createMarquet } from '@veltrane/rich-text/marquet/browser';
import type { ComponentType } from 'react';

import { requireNativeComponent as missingView } from '../stand-ins/react-native';
import { keepFile } from './files';
import { moveFocus } from './windows';

let marquet: unknown;
const views: Record<string, unknown> = {
	/**
	 * Created on first use, because the modules of the rich-text view import this one and may not have run
	 * yet.
	 */
	get Marquet() {
		return (marquet ??= createMarquet({ keepFile, moveFocus }));
	},
};

/** Returns the browser's implementation of a native view of the host. */
export function codegenNativeComponent<Props>(name: string): ComponentType<Props> {
	return (views[name] ?? missingView(name)) as ComponentType<Props>;
}
