const { join } = require('node:path');

const PACKAGES = join(__dirname, 'node_modules');

/** The project's own files, and the one package whose index would run a hundred modules for a few shapes. */
const importsLazily = (/** @type {string | undefined} */ file = '') =>
	!file.startsWith(PACKAGES) || file.startsWith(join(PACKAGES, 'react-native-svg', '/'));

/** How the phone's bundles are compiled; the browser's way is in vite.config.ts. */
module.exports = {
	presets: ['module:@react-native/babel-preset'],
	plugins: ['react-native-worklets/plugin'],
	overrides: [
		{
			// A module runs when one of its exports is first read. Metro's `inlineRequires` does the like
			// for all others, but leaves default imports out and looks the module up again at each use.
			test: importsLazily,
			// The code for a native view's spec can't be generated twice.
			exclude: /NativeComponent\.ts$/,
			// Under a name of its own: Metro adds the same preset, and its options would replace these.
			presets: [
				[
					'module:@react-native/babel-preset',
					// What runs anyway and is used all the time is spared the call.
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
