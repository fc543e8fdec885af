import { createContext, useContext } from 'react';
import type { Layout } from './types';

export const defaultLayout: Layout = { type: 'default' };

const LayoutContext = createContext(defaultLayout);

export const LayoutProvider = LayoutContext.Provider;

/** The layout of the container that the current block is in. */
export const useLayout = (): Layout => useContext(LayoutContext);
