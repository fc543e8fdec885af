import type { Registry } from '@veltrane/data';
import { decodeEntities } from '@veltrane/html';
import { __, _x, sprintf } from '@veltrane/i18n';
import { store } from '../store';
import { announceChange } from './announce-change';

/** Replaces a synced pattern by blocks that belong to this post alone, and shows a notice. */
export function detachPattern(registry: Registry, clientId: string): void {
	const ref = registry.select(store).getBlockAttributes(clientId)?.ref;
	const pattern = registry.select('core').getEditedEntityRecord('postType', 'vt_block', ref);
	const title = decodeEntities(pattern?.title || _x('Pattern', 'block title'));
	registry.dispatch(store).clearSelectedBlock();
	// Deferred so that the pattern's views are unmounted before their blocks are replaced.
	setTimeout(() =>
		announceChange(
			registry,
			() => registry.dispatch('core/reusable-blocks')?.__experimentalConvertBlockToStatic(clientId),
			/* translators: %s: name of a pattern. */
			sprintf(__('%s detached'), title),
		),
	);
}
