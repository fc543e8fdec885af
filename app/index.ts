import { once } from '@veltrane/data';
import {
	getLayoutGridTranslation,
	getReelixTranslation,
	getZephraTranslation,
} from '@veltrane/languages';
import setUpLayoutGrid from '@veltrane/layout-grid';
import { reelix } from '@veltrane/reelix';
import setUpZephra from '@veltrane/zephra';
import { registerTessaro } from './src';
import setUpMobile from './src/mobile';

const pluginTranslations = [
	{ domain: 'zephra', getTranslation: getZephraTranslation },
	{ domain: 'layout-grid', getTranslation: getLayoutGridTranslation },
	{ domain: 'zephra-reelix-pkg', getTranslation: getReelixTranslation },
];

/** Registers the hooks of the plug-ins once. At every mount, the hooks run in this order. */
const setUpPlugins = once(() => {
	setUpMobile();
	setUpZephra(reelix);
	setUpLayoutGrid();
});

/** Registers the root view "tessaro", so that the host can mount it. Called when this module is loaded. */
export default function register(): void {
	registerTessaro({ beforeInitCallback: setUpPlugins, pluginTranslations });
}

register();
