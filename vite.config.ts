import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import babel, { defineRolldownBabelPreset } from '@rolldown/plugin-babel';
import react from '@vitejs/plugin-react';
import { defineConfig, type UserConfig } from 'vite';
import { uploads } from './preview/uploads.mjs';
import { workspaces } from './scripts/workspaces.mjs';

const here = (path: string) => fileURLToPath(new URL(path, import.meta.url));

/** Functions that a phone runs on its UI thread carry what they close over; the browser needs it too. */
const worklets = defineRolldownBabelPreset({
	preset: () => ({ plugins: ['react-native-worklets/plugin'] }),
	rolldown: {
		filter: {
			code: /react-native-reanimated|react-native-worklets|react-native-gesture-handler|['"]worklet['"]/,
		},
	},
});

/** Packages of the registry know browsers: they get react-native-web and none of the phone's ways. */
const browserEdition = {
	name: 'react-native-for-packages',
	resolveId: (name: string) =>
		name === 'react-native' ? here('preview/src/stand-ins/react-native.ts') : undefined,
};

/** Packages that have no browser edition, and what the preview puts in their place. */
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
 * What the workspace's packages take from the registry. Bundling all of it before the first page is
 * served keeps the browser from reloading in the middle of a test.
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

/** Lets code written for a phone run in a browser; shared by the preview and the browser tests. */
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
	// A default export means the same as on a phone, where ES modules may import CommonJS ones.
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
	// Posts name the site's pictures by their addresses, so that these must have one.
	build: {
		outDir: here('build/preview'),
		emptyOutDir: true,
		assetsInlineLimit: 0,
		// What older browsers get for light-dark() loses its colours: the scheme is set by script.
		cssTarget: ['chrome123', 'firefox120', 'safari17.5'],
	},
});
