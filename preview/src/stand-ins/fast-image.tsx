import type { ImageProps } from 'react-native-web';

import { Image } from '../native/image';

/** `@d11/react-native-fast-image`: in a browser all pictures are cached. */
export default Object.assign((props: ImageProps) => <Image {...props} />, {
	resizeMode: { contain: 'contain', cover: 'cover', stretch: 'stretch', center: 'center' },
});
