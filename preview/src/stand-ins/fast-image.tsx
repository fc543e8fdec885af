import type { ImageProps } from 'react-native-web';

import { Image } from '../native/image';

/** Replaces `@d11/react-native-fast-image` by plain images, because browsers cache all pictures. */
export default Object.assign((props: ImageProps) => <Image {...props} />, {
	resizeMode: { contain: 'contain', cover: 'cover', stretch: 'stretch', center: 'center' },
});
