import type { ComponentType } from 'react';
import { useBlockEditContext } from './context';

/** Gives a view the client id of the block that it stands in. */
export function withClientId<Props extends { clientId?: string }>(
	View: ComponentType<Props>,
): ComponentType<Props> {
	function WithClientId(props: Props) {
		const { clientId } = useBlockEditContext();
		return <View {...props} clientId={clientId} />;
	}
	WithClientId.displayName = 'withClientId';
	return WithClientId;
}
