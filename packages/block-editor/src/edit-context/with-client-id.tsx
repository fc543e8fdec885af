import type { ComponentType } from 'react';
import { useBlockEditContext } from './context';

/** Passes the client id of the current block to a view. */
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
