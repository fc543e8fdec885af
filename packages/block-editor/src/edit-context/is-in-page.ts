import { createContext } from 'react';

/** Whether blocks are shown in a browser's canvas, where a sidebar shows their settings. */
export const IsInPage = createContext(false);
