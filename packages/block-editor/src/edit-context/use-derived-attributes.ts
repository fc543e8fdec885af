import type { BlockAttributeValues } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { useCallback } from 'react';
import { type DerivedOptions, deriveAttributes } from '../store/derive-attributes';

/**
 * Returns a function that sets attributes of this block that follow from something else, such as a finished
 * upload. Only this block changes, even if several blocks are selected, and there is no undo step.
 */
export function useDerivedAttributes(
	clientId: string,
): (attributes: BlockAttributeValues, options?: DerivedOptions) => void {
	const registry = useRegistry();
	return useCallback(
		(attributes, options) => deriveAttributes(registry, clientId, attributes, options),
		[clientId, registry],
	);
}
