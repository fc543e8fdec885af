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
	resolver: {
		blockList: [...apart, /\.test\.tsx?$/, BROWSER_VIEWS],
		resolveRequest: (context, name, platform) =>
			name === '@babel/runtime/helpers/slicedToArray'
				? { type: 'sourceFile', filePath: join(__dirname, 'app/src/sliced-to-array.ts') }
				: context.resolveRequest(context, name, platform),
	},
	transformer: {
		// A module runs when it is first used, which for most is never or long after the first screen.
		// What has to run for its effect alone is named in app/src/start-up.ts.
		getTransformOptions: async () => ({ transform: { inlineRequires: true } }),
	},
});
