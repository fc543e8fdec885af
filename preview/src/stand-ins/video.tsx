import type { ComponentProps } from 'react';
import WebVideo from 'react-native-video/lib/Video.web';

import { loadable } from '../native/files';

/** `react-native-video`, extended to play files on the simulated phone and to support `resizeMode="cover"`. */
export default function Video({
	source,
	resizeMode,
	style,
	...props
}: ComponentProps<typeof WebVideo>) {
	const uri = source && 'uri' in source ? source.uri : undefined;
	const shown = typeof uri === 'string' ? { ...source, uri: loadable(uri) } : source;
	const fit = resizeMode === 'cover' && ({ objectFit: 'cover' } as object);
	return <WebVideo {...props} source={shown} style={[fit, style]} />;
}
