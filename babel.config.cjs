const { join } = require('node:path');

const PACKAGES = join(__dirname, 'node_modules');

/**
 * Whether a file's imports are loaded lazily. They are in the project's own files, and in the one package
 * whose index would otherwise run a hundred modules for a few shapes.
 */
const importsLazily = (/** @type {string | undefined} */ file = '') =>
	!file.startsWith(PACKAGES) || file.startsWith(join(PACKAGES, 'react-native-svg', '/'));

/** Compiles the phone's bundles. The browser's build is configured in vite.config.ts. */
module.exports = {
	presets: ['module:@react-native/babel-preset'],
	plugins: ['react-native-worklets/plugin'],
	overrides: [
		{
			// An imported module runs only when one of its exports is first read. Metro's `inlineRequires`
			// does the same for all other files, but doesn't cover default imports, and looks the module up
			// again at each use.
			test: importsLazily,
			// The preset generates code for the spec of a native view, which fails if it is done twice.
			exclude: /NativeComponent\.ts$/,
			// The preset has a name of its own, because Metro adds the same preset, and its options would
			// replace these.
			presets: [
				[
					'module:@react-native/babel-preset',
					// These modules are always needed and are used all the time, so they are imported
					// directly.
					{
						lazyImportExportTransform: (/** @type {string} */ name) =>
							!/^(react(\/|$)|@babel\/)/.test(name),
					},
					'lazy-imports',
				],
			],
		},
	],
};
