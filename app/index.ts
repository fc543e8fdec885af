import {
	getLayoutGridTranslation,
	getReelixTranslation,
	getZephraTranslation,
} from '@veltrane/languages';
import { registerTessaro } from './src';
import setUpMobile from './src/mobile';
import { once } from './src/once';

const pluginTranslations = [
	{ domain: 'zephra', getTranslation: getZephraTranslation },
	{ domain: 'layout-grid', getTranslation: getLayoutGridTranslation },
	{ domain: 'zephra-reelix-pkg', getTranslation: getReelixTranslation },
];

/** Lets the host mount the root view "tessaro"; done when this module loads. */
export default function register(): void {
	registerTessaro({ beforeInitCallback: once(setUpMobile), pluginTranslations });
}

register();
