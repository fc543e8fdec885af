import { createContext } from 'react';

/** For a block whose type may be used only once: the id of an earlier block of that type in the post. */
export const PrivateBlockContext = createContext<{ originalBlockClientId?: string }>({});
