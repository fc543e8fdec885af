/*
 * Puts the plug-in's two categories at the end of the block editor's list, and in one host app
 * registers a collection too. The host is read from the editor's settings, so these must be in
 * place before `registerCategories` runs.
 */
import { store as blockEditorStore } from '@veltrane/block-editor/store';
import { getCategories, registerBlockCollection, setCategories } from '@veltrane/blocks';
import { select } from '@veltrane/data';
import { __ } from '@veltrane/i18n';
import { ZephraLogo } from '../icons/logo';

export const getHostAppNamespace = (): string | undefined =>
	select(blockEditorStore).getSettings().hostAppNamespace;

/** Registers the plug-in's block categories after all others, with titles in the current language. */
export function registerCategories(): void {
	const icon = <ZephraLogo />;
	if (getHostAppNamespace() === 'Veltrane') {
		registerBlockCollection('zephra', { title: __('Zephra powered', 'zephra'), icon });
	}
	const own = [
		{ slug: 'earn', title: __('Earn', 'zephra'), icon },
		{ slug: 'grow', title: __('Grow', 'zephra'), icon },
	];
	// Dropping equal slugs first lets a repeated call replace the titles without adding
	// duplicates.
	const others = getCategories().filter(({ slug }) => !own.some((each) => each.slug === slug));
	setCategories([...others, ...own]);
}
