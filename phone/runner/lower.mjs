import { transformAsync } from '@babel/core';

/**
 * A script in the words that the engine knows: it has no classes and takes `let` for `var`.
 *
 * @param {string} script
 * @param {string} [map] its source map, which the result's map then leads through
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
	// The helpers that Babel adds stay out of the bundle's sight.
	return { code: `(function () {${result?.code}\n})();`, map: result?.map };
}
