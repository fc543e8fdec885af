import { store } from '@veltrane/block-editor/store';
import { followUploads } from '@veltrane/block-editor/uploads';
import { createBlock, registerBlockType } from '@veltrane/blocks';
import { createRegistry, defaultRegistry } from '@veltrane/data';
import { installHost } from '@veltrane/host';
import { expect, test } from 'vitest';
import { type ReelixAttributes, metadata } from './metadata';
import { beginUpload, getUploadChanges } from './uploads';
import '../testing';

const { attributes, title } = metadata;
registerBlockType('test/film', { title, attributes, save: () => null, getUploadChanges } as never);
const { emit } = installHost({ mediaUploadSync() {}, requestImageUploadCancel() {} });

const file = { id: 9001, url: 'file:///a.webm' };

/**
 * Opens a post with a block whose upload is cancelled at once, and returns the attributes that the block is
 * left with.
 */
function giveUp(film: Partial<ReelixAttributes>): object {
	const registry = createRegistry([store], defaultRegistry);
	const follower = followUploads(registry, () => false);
	const block = createBlock('test/film', film);
	registry.dispatch(store).insertBlock(block);
	if (film.guid) {
		const changes = beginUpload(film as ReelixAttributes, { ...file, type: 'video' });
		registry.dispatch(store).updateBlockAttributes(block.clientId, changes);
	}
	registry.dispatch(store).updateBlockAttributes(block.clientId, { caption: 'Typed since' });
	follower.settle();
	emit('mediaUpload', { mediaId: file.id, state: 1 });
	emit('mediaUpload', { mediaId: file.id, state: 4 });
	const left = registry.select(store).getBlockAttributes(block.clientId)!;
	follower.remove();
	return left;
}

test('a film comes back when the upload in its place is given up, and never into another post', () => {
	const hosted = { id: 1, guid: 'AbCd1234', title: 'Waves' };
	expect(giveUp({ ...hosted, caption: 'Sea' })).toMatchObject({
		...hosted,
		caption: 'Typed since',
	});
	expect(giveUp({ id: file.id, src: file.url })).not.toHaveProperty('guid', hosted.guid);
});

test("a film of the core's block may be told by its key alone", () => {
	const registry = createRegistry([store], defaultRegistry);
	const follower = followUploads(registry, () => false);
	registry.dispatch(store).insertBlock(createBlock('core/video', { id: 9002, src: file.url }));
	follower.settle();
	const end = { state: 2, mediaServerId: 7, metadata: { id: 'a1B2c3D4' } };
	emit('mediaUpload', { mediaId: 9002, ...end });
	expect(registry.select(store).getBlocks()[0]!.attributes).toMatchObject({
		id: 7,
		guid: 'a1B2c3D4',
	});
	follower.remove();
});
