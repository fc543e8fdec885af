/** The slugs of the plug-in's extensions, by release stage. */
export const extensionLists: Readonly<Record<string, readonly string[]>> = {
	production: ['contact-info', 'paywall', 'tiled-gallery', 'reelix/video'],
	beta: [],
	experimental: [],
	'no-post-editor': ['contact-info', 'tiled-gallery'],
};
