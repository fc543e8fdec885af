import type { ComponentProps } from 'react';
import WebVideo from 'react-native-video/lib/Video.web';

import { loadable } from '../native/files';

/** `react-native-video`, which also plays what only the phone holds. */
export default function Video({ source, ...props }: ComponentProps<typeof WebVideo>) {
	const uri = source && 'uri' in source ? source.uri : undefined;
	const shown = typeof uri === 'string' ? { ...source, uri: loadable(uri) } : source;
	return <WebVideo {...props} source={shown} />;
}
