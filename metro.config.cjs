const { readFileSync } = require('node:fs');
const { join } = require('node:path');
const { getDefaultConfig, mergeConfig } = require('@react-native/metro-config');

/**
 * Matches folders that a phone's bundle must not import from, because they contain code for the browser or
 * build results. Such an import makes the build fail.
 */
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

/** Matches the views that packages have for the browser. */
const BROWSER_VIEWS = /^(?!.*node_modules).*[\\/]src[\\/]browser[\\/]/;

module.exports = mergeConfig(getDefaultConfig(__dirname), {
	// Metro caches compiled modules, but doesn't notice changes to Babel's settings. They are part of the
	// cache's version for that reason.
	cacheVersion: readFileSync(join(__dirname, 'babel.config.cjs'), 'utf8'),
	// Silences Metro's progress messages. A failing build is reported without them.
	reporter: { update() {} },
	resolver: {
		blockList: [...apart, /\.test\.tsx?$/, BROWSER_VIEWS],
		resolveRequest: (context, name, platform) =>
			name === '@babel/runtime/helpers/slicedToArray'
				? { type: 'sourceFile', filePath: join(__dirname, 'app/src/sliced-to-array.ts') }
				: context.resolveRequest(context, name, platform),
	},
	transformer: {
		// A module runs only when it is first used, which for most modules is never or long after the first
		// screen. Modules that must run for their side effects are listed in app/src/start-up.ts.
		getTransformOptions: async () => ({ transform: { inlineRequires: true } }),
	},
});
