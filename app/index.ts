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

/** Adds their handlers, which run in this order at every mount. */
const setUpPlugins = once(() => {
	setUpMobile();
	setUpZephra(reelix);
	setUpLayoutGrid();
});

/** Lets the host mount the root view "tessaro"; done when this module loads. */
export default function register(): void {
	registerTessaro({ beforeInitCallback: setUpPlugins, pluginTranslations });
}

register();
