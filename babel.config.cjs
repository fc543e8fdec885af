/** How the phone's bundles are compiled; the browser's way is in vite.config.ts. */
module.exports = {
	presets: ['module:@react-native/babel-preset'],
	plugins: ['react-native-worklets/plugin'],
};
