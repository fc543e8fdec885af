import type { addAction } from '@veltrane/hooks';
import { getZephraData } from './site/initial-state';

/** Makes every later mount offer the tiled gallery, which is otherwise unavailable. For tests. */
export function offerTiledGallery(add: typeof addAction): void {
	const offer = () => {
		const data = getZephraData()!;
		data.available_blocks = { ...data.available_blocks, 'tiled-gallery': { available: true } };
	};
	add('native.post-register-core-blocks', 'test', offer, 1);
}
