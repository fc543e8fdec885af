import { createContext } from 'react';

/** Whether blocks stand in a browser's canvas, where each has an element and a sidebar has their settings. */
export const IsInPage = createContext(false);
