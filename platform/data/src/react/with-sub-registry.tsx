import { type ComponentType, type ReactNode, useState } from 'react';
import { createRegistry } from '../registry/registry';
import type { Registry, StoreDescriptor } from '../types';
import { RegistryProvider, useRegistry } from './registry-context';

interface SubRegistryProps {
	/** Whether what is inside lives in stores of its own, as the blocks of a preview do. */
	useSubRegistry?: boolean;
}

/** Gives a view the registry that it works in: the one around, or one with these stores for it alone. */
export const withSubRegistry =
	(stores: readonly StoreDescriptor<unknown, unknown>[]) =>
	<Props extends { registry: Registry }>(
		View: ComponentType<Props>,
	): ComponentType<Omit<Props, 'registry'> & SubRegistryProps> => {
		function WithRegistryProvider({
			useSubRegistry = true,
			...props
		}: Omit<Props, 'registry'> & SubRegistryProps): ReactNode {
			const surrounding = useRegistry();
			const [children] = useState(() => new WeakMap<Registry, Registry>());
			if (!useSubRegistry) {
				return <View {...({ registry: surrounding, ...props } as unknown as Props)} />;
			}
			let registry = children.get(surrounding);
			if (!registry) {
				registry = createRegistry(stores, surrounding);
				children.set(surrounding, registry);
			}
			return (
				<RegistryProvider value={registry}>
					<View {...({ registry, ...props } as unknown as Props)} />
				</RegistryProvider>
			);
		}
		WithRegistryProvider.displayName = `withRegistryProvider(${View.displayName || View.name})`;
		return WithRegistryProvider;
	};
