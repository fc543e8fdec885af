import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import babel, { defineRolldownBabelPreset } from '@rolldown/plugin-babel';
import react from '@vitejs/plugin-react';
import { defineConfig, type UserConfig } from 'vite';
import { uploads } from './preview/uploads.mjs';
import { workspaces } from './scripts/workspaces.mjs';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/**
 * Compiles the functions that a phone runs on its UI thread, so that each carries the variables that it uses.
 * The packages for animations and gestures need this in the browser too.
 */
const worklets = defineRolldownBabelPreset({
	preset: () => ({ plugins: ['react-native-worklets/plugin'] }),
	rolldown: {
		filter: {
			code: /react-native-reanimated|react-native-worklets|react-native-gesture-handler|['"]worklet['"]/,
		},
	},
});

/**
 * Gives third-party packages react-native-web as `react-native`. They support browsers, so they don't need
 * what the preview adds of a phone.
 */
const browserEdition = {
	name: 'react-native-for-packages',
	resolveId: (name: string) =>
		name === 'react-native' ? here('preview/src/stand-ins/react-native.ts') : undefined,
};

/** The packages that have no browser edition, and the modules of the preview that replace them. */
const standIns = {
	'@d11/react-native-fast-image': here('preview/src/stand-ins/fast-image.tsx'),
	'@react-native-community/blur': here('preview/src/stand-ins/blur.tsx'),
	'@react-native-community/slider': here('preview/src/stand-ins/slider.tsx'),
	'react-native': here('preview/src/react-native.ts'),
	'react-native-linear-gradient': here('preview/src/stand-ins/linear-gradient.tsx'),
	'react-native-video': here('preview/src/stand-ins/video.tsx'),
	'react-native-webview': here('preview/src/stand-ins/webview.tsx'),
};

/**
 * Lists the third-party packages that the project's packages depend on. Vite bundles all of them before it
 * serves the first page, because it would otherwise reload the page in the middle of a test.
 */
function registryPackages(): string[] {
	const names = ['.', ...workspaces()].flatMap((folder) => {
		const manifest = JSON.parse(readFileSync(here(`${folder}/package.json`), 'utf8'));
		return Object.keys(manifest.dependencies ?? {});
	});
	return [...new Set(names)].filter(
		(name) => !name.startsWith('@veltrane/') && !(name in standIns),
	);
}

const extensions = [
	'.web.tsx',
	'.web.ts',
	'.web.js',
	'.tsx',
	'.ts',
	'.mjs',
	'.js',
	'.jsx',
	'.json',
];
const define = {
	__DEV__: 'true',
	global: 'globalThis',
	'process.env.NODE_ENV': '"development"',
	'process.env': '{}',
};

/** The settings with which code for a phone runs in a browser. The preview and the browser tests share them. */
export const phoneInBrowser = {
	plugins: [react(), babel({ presets: [worklets] }), uploads()],
	resolve: {
		alias: Object.entries(standIns).map(([name, replacement]) => ({
			find: new RegExp(`^${name}$`),
			replacement,
		})),
		extensions,
		dedupe: ['react', 'react-dom'],
	},
	define,
	// Default imports of CommonJS modules work as they do in the phone's bundles.
	legacy: { inconsistentCjsInterop: true },
	optimizeDeps: {
		include: [
			...registryPackages(),
			'react/jsx-runtime',
			'react/jsx-dev-runtime',
			'react-dom/client',
			'react-native-gesture-handler/lib/module/web/tools/NodeManager',
			'react-native-video/lib/Video.web',
			'react-native-web/dist/modules/AccessibilityUtil',
			'react-native-web/dist/vendor/react-native/VirtualizedList/VirtualizedListContext',
		],
		rolldownOptions: { plugins: [browserEdition], resolve: { extensions }, transform: { define } },
	},
} satisfies UserConfig;

export default defineConfig({
	...phoneInBrowser,
	root: here('preview'),
	// Every picture gets a file of its own, because posts refer to the site's pictures by their addresses.
	build: {
		outDir: here('build/preview'),
		emptyOutDir: true,
		assetsInlineLimit: 0,
		// For older browsers, the build would replace `light-dark()` by code that ignores the scheme which
		// the script sets.
		cssTarget: ['chrome123', 'firefox120', 'safari17.5'],
	},
});
