/**
 * The slugs of the plug-in's extensions by release stage, and of those for screens that edit no post. Only
 * `beta` has an effect here: it marks the titles of its blocks.
 */
export const extensionLists: Readonly<Record<string, readonly string[]>> = {
	production: ['contact-info', 'paywall', 'tiled-gallery', 'reelix/video'],
	beta: [],
	experimental: [],
	'no-post-editor': ['contact-info', 'tiled-gallery'],
};
