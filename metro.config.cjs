const { getDefaultConfig, mergeConfig } = require('@react-native/metro-config');

module.exports = mergeConfig(getDefaultConfig(__dirname), {
	resolver: {
		// The browser's phone, tests and what was built before never belong in a phone's bundle.
		blockList: [/\/(preview|build)\/.*/, /\.test\.tsx?$/],
	},
});
