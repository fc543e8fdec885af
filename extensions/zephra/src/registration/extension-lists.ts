/** The plug-in's extensions, by how far they have come. */
export const extensionLists: Readonly<Record<string, readonly string[]>> = {
	production: ['contact-info', 'paywall', 'tiled-gallery', 'reelix/video'],
	beta: [],
	experimental: [],
	'no-post-editor': ['contact-info', 'tiled-gallery'],
};
