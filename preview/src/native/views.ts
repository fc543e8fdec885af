import type { ComponentType } from 'react';

import { requireNativeComponent as missingView } from '../stand-ins/react-native';
import { Marquet } from './marquet/marquet';

const views: Record<string, unknown> = { Marquet };

/** The host's native views, as they are in the browser. */
export function codegenNativeComponent<Props>(name: string): ComponentType<Props> {
	return (views[name] ?? missingView(name)) as ComponentType<Props>;
}
