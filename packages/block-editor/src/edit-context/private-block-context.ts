import { createContext } from 'react';

/** Tells a block that the post holds an earlier one of its type, which may be used only once. */
export const PrivateBlockContext = createContext<{ originalBlockClientId?: string }>({});
