import { createContext } from 'react';

/**
 * Provided by a toolbar of the browser edition, which moves the focus among its items. On a phone, the
 * context is always undefined.
 */
export const ToolbarContext = createContext<object | undefined>(undefined);
