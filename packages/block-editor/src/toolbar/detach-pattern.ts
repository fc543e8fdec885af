import type { Registry } from '@veltrane/data';
import { decodeEntities } from '@veltrane/html';
import { __, _x, sprintf } from '@veltrane/i18n';
import { store } from '../store';
import { announceChange } from './announce-change';

/** Gives the post blocks of its own in the place of a pattern that it shares with others, and says so. */
export function detachPattern(registry: Registry, clientId: string): void {
	const ref = registry.select(store).getBlockAttributes(clientId)?.ref;
	const pattern = registry.select('core').getEditedEntityRecord('postType', 'vt_block', ref);
	const title = decodeEntities(pattern?.title || _x('Pattern', 'block title'));
	registry.dispatch(store).clearSelectedBlock();
	// The pattern's views let go of its blocks first.
	setTimeout(() =>
		announceChange(
			registry,
			() => registry.dispatch('core/reusable-blocks')?.__experimentalConvertBlockToStatic(clientId),
			/* translators: %s: name of a pattern. */
			sprintf(__('%s detached'), title),
		),
	);
}
