import { transformAsync } from '@babel/core';

/**
 * Compiles a script to the syntax that the engine supports: it has no classes, and treats `let` as `var`.
 *
 * @param {string} script
 * @param {string} [map] the source map of `script`, which the returned map builds on
 */
export async function lower(script, map) {
	const result = await transformAsync(script, {
		filename: 'script.js',
		babelrc: false,
		configFile: false,
		sourceType: 'script',
		sourceMaps: Boolean(map),
		inputSourceMap: map && JSON.parse(map),
		presets: [
			[
				'module:@react-native/babel-preset',
				{ dev: false, disableImportExportTransform: true, enableBabelRuntime: false },
			],
		],
	});
	// The function keeps Babel's helpers out of the global scope, which the bundle shares.
	return { code: `(function () {${result?.code}\n})();`, map: result?.map };
}
