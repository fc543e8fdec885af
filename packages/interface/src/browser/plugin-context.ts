import type { IconSource } from '@veltrane/components';
import { createContext, useContext } from 'react';

/** The plug-in whose views these are. */
export const PluginContext = createContext<{ name?: string; icon?: IconSource }>({});

export const usePluginContext = () => useContext(PluginContext);

export interface AreaIdentity {
	identifier?: string;
	name?: string;
	icon?: IconSource;
}

/** An area's identifier and icon; its plug-in's stand in for those that it lacks. */
export function useAreaIdentity({ identifier, name, icon }: AreaIdentity) {
	const plugin = usePluginContext();
	const own = identifier ?? `${plugin.name}/${name}`;
	return { identifier: own, elementId: own.replace('/', ':'), icon: icon ?? plugin.icon };
}
