import { type ComponentType, type ReactNode, useState } from 'react';
import { createRegistry } from '../registry/registry';
import type { Registry, StoreDescriptor } from '../types';
import { RegistryProvider, useRegistry } from './registry-context';

interface SubRegistryProps {
	/** Whether the view inside uses instances of its own of the stores, as the blocks of a preview do. */
	useSubRegistry?: boolean;
}

/**
 * Passes a view the registry that it uses: the surrounding one, or a new one that has its own instances of
 * these stores.
 */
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
