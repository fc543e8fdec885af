const { readFileSync } = require('node:fs');
const { join } = require('node:path');
const { getDefaultConfig, mergeConfig } = require('@react-native/metro-config');

/** A phone's bundle that asks for one of these fails: they are for a browser, or built before. */
const apart = [
	'preview',
	'phone/src',
	'build',
	'node_modules/react-dom',
	'node_modules/react-native-web',
].map((folder) => {
	const path = join(__dirname, folder, '/').replace(/[^\w/]/g, '\\$&');
	return new RegExp(`^${path}`);
});

/** Each package's views for a browser. */
const BROWSER_VIEWS = /^(?!.*node_modules).*[\\/]src[\\/]browser[\\/]/;

module.exports = mergeConfig(getDefaultConfig(__dirname), {
	// Metro keeps what it has compiled, and doesn't look at the settings that it was compiled by.
	cacheVersion: readFileSync(join(__dirname, 'babel.config.cjs'), 'utf8'),
	// Its messages are for a server's console; a failing bundle is reported without it.
	reporter: { update() {} },
	resolver: { blockList: [...apart, /\.test\.tsx?$/, BROWSER_VIEWS] },
	transformer: {
		// Modules run in the order of their imports, as they do in Node and in the browser: a store
		// registers itself when its module loads, also for callers that know it only by name.
		getTransformOptions: async () => ({ transform: { inlineRequires: false } }),
	},
});
