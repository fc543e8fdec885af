import type { IconSource } from '@veltrane/components';
import { createContext, useContext } from 'react';

/** The plug-in to which the views inside belong. */
export const PluginContext = createContext<{ name?: string; icon?: IconSource }>({});

export const usePluginContext = () => useContext(PluginContext);

export interface AreaIdentity {
	identifier?: string;
	name?: string;
	icon?: IconSource;
}

/** Returns an area's identifier and icon. If one is missing, it comes from the area's plug-in. */
export function useAreaIdentity({ identifier, name, icon }: AreaIdentity) {
	const plugin = usePluginContext();
	const own = identifier ?? `${plugin.name}/${name}`;
	return { identifier: own, elementId: own.replace('/', ':'), icon: icon ?? plugin.icon };
}
