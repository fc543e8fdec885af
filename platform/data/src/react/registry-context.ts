import { createContext, useContext } from 'react';
import { defaultRegistry } from '../registry/default-registry';

const RegistryContext = createContext(defaultRegistry);

/** Makes another registry the one that the views inside work in. */
export const RegistryProvider = RegistryContext.Provider;

export const useRegistry = () => useContext(RegistryContext);
