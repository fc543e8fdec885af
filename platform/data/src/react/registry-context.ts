import { createContext, useContext } from 'react';
import { defaultRegistry } from '../registry/default-registry';

const RegistryContext = createContext(defaultRegistry);

/** Sets the registry for the views inside. */
export const RegistryProvider = RegistryContext.Provider;

export const useRegistry = () => useContext(RegistryContext);
