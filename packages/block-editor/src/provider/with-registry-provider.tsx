import { type Registry, createRegistry } from '@veltrane/data';
import { RegistryProvider, useRegistry } from '@veltrane/data/react';
import { type ComponentType, type ReactNode, useState } from 'react';
import { store } from '../store';

interface SubRegistryProps {
	/** Whether the blocks inside live in a store of their own, as those of a preview do. */
	useSubRegistry?: boolean;
}

/** Gives the view the registry that it works in: the one around, or one made for it alone. */
export function withRegistryProvider<Props extends { registry: Registry }>(
	View: ComponentType<Props>,
): ComponentType<Omit<Props, 'registry'> & SubRegistryProps> {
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
			registry = createRegistry([store], surrounding);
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
}
