const { getDefaultConfig, mergeConfig } = require('@react-native/metro-config');

/** The browser's phone and what was built before: a phone's bundle that asks for them must fail. */
const apart = ['preview', 'build'].map((folder) => {
	const root = __dirname.replace(/[^\w/]/g, '\\$&');
	return new RegExp(`^${root}[/\\\\]${folder}[/\\\\]`);
});

module.exports = mergeConfig(getDefaultConfig(__dirname), {
	// Its messages are for a server's console; a failing bundle is reported without it.
	reporter: { update() {} },
	resolver: { blockList: [...apart, /\.test\.tsx?$/] },
	transformer: {
		// Modules run in the order of their imports, as they do in Node and in the browser: a store
		// registers itself when its module loads, also for callers that know it only by name.
		getTransformOptions: async () => ({ transform: { inlineRequires: false } }),
	},
});
