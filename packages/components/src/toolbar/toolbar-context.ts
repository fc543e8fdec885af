import { createContext } from 'react';

/** Set where a browser edition's toolbar moves the focus among its items; a phone has none. */
export const ToolbarContext = createContext<object | undefined>(undefined);
