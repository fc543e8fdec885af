/** How the phone's bundles are compiled; the browser's way is in vite.config.ts. */
module.exports = {
	presets: ['module:@react-native/babel-preset'],
	plugins: ['react-native-worklets/plugin'],
	overrides: [
		{
			// What a table of views or of languages imports runs when it is first used: see `lazyView`.
			test: /[\\/](src[\\/](.+[\\/])?views|languages[\\/].+[\\/]translations)\.ts$/,
			// Under a name of its own: Metro adds the same preset, and its options would replace these.
			presets: [
				[
					'module:@react-native/babel-preset',
					{ lazyImportExportTransform: () => true },
					'lazy-views',
				],
			],
		},
	],
};
