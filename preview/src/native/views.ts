import { createMarquet } from '@veltrane/rich-text/marquet/browser';
import type { ComponentType } from 'react';

import { requireNativeComponent as missingView } from '../stand-ins/react-native';
import { keepFile } from './files';
import { moveFocus } from './windows';

const views: Record<string, unknown> = { Marquet: createMarquet({ keepFile, moveFocus }) };

/** The host's native views, as they are in the browser. */
export function codegenNativeComponent<Props>(name: string): ComponentType<Props> {
	return (views[name] ?? missingView(name)) as ComponentType<Props>;
}
