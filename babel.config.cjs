/** How the phone's bundles are compiled; the browser's way is in vite.config.ts. */
module.exports = {
	presets: ['module:@react-native/babel-preset'],
	plugins: ['react-native-worklets/plugin'],
	overrides: [
		{
			// What a table of views (see `lazyView`), one of languages or an `on-demand.ts` imports runs at its first use.
			test: /[\\/](src[\\/](.+[\\/])?(views|on-demand)|languages[\\/].+[\\/]translations)\.ts$/,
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
