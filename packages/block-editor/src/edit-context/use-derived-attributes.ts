import type { BlockAttributeValues } from '@veltrane/blocks';
import { useRegistry } from '@veltrane/data/react';
import { useCallback } from 'react';
import { type DerivedOptions, deriveAttributes } from '../store/derive-attributes';

/**
 * Gives a function that writes what follows from something else, such as a finished upload, into this block
 * alone, whatever is selected. Undo doesn't stop at it.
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
