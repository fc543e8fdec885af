import { createRegistry } from '@veltrane/data';
import { store as preferencesStore } from '@veltrane/preferences';
import { expect, it } from 'vitest';
import { store } from './store';

function open() {
	const registry = createRegistry([store, preferencesStore]);
	return { ...registry.select(store), ...registry.dispatch(store), registry };
}

it('shows an area, hides it, and keeps which one it was', () => {
	const core = open();
	const { getActiveComplementaryArea, isComplementaryAreaLoading } = core;
	expect([getActiveComplementaryArea('core'), isComplementaryAreaLoading('core')]).toEqual([
		undefined,
		false,
	]);
	core.enableComplementaryArea('core', '');
	core.setDefaultComplementaryArea('core', 'edit-post/document');
	expect(getActiveComplementaryArea('core')).toBeUndefined();
	core.enableComplementaryArea('core/edit-post', 'edit-site/block-inspector');
	expect(getActiveComplementaryArea('core')).toBe('edit-post/block');
	core.disableComplementaryArea('core');
	expect(getActiveComplementaryArea('core')).toBeNull();
	core.registry.dispatch(preferencesStore).set('core', 'isComplementaryAreaVisible', true);
	expect(getActiveComplementaryArea('core')).toBe('edit-post/block');
});

it('counts items as pinned until they are taken away', () => {
	const core = open();
	expect(core.isItemPinned('core', 'a/b')).toBe(true);
	core.unpinItem('core', 'a/b');
	core.pinItem('core', 'a/c');
	expect([core.isItemPinned('core', 'a/b'), core.isItemPinned('core', 'a/c')]).toEqual([
		false,
		true,
	]);
});

it('has one dialog open at a time', () => {
	const core = open();
	core.openModal('a');
	core.openModal('b');
	expect([core.isModalActive('a'), core.isModalActive('b')]).toEqual([false, true]);
	core.closeModal();
	expect(core.isModalActive('b')).toBe(false);
});
